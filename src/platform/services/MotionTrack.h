#pragma once

#include <QString>

#include <vector>

namespace plat {

// How the device is moved: motion.csv of the device folder. Its first line names the columns "seconds" since the start
// of the app, "steps" and "metres" so far, "activity", and the angles "roll", "pitch" and "yaw" in degrees. A line holds
// until the next one; a missing column is 0.
class MotionTrack
{
public:
    struct Row
    {
        double seconds = 0;
        int steps = 0;
        double metres = 0;
        QString activity;
        double angles[3] = {}; // roll, pitch, yaw in radians
    };
    MotionTrack();
    const std::vector<Row> &rows() const { return m_rows; } // empty: there is no such file
    Row at(double seconds) const;                           // before the first line: all 0

private:
    std::vector<Row> m_rows;
};

} // namespace plat
