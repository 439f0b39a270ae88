#pragma once

#include <QString>

#include <optional>

// Logs the time between two events.
class SpeedBenchmark
{
public:
    static SpeedBenchmark &shared();

    void startWithTag(const QString &tag); // stops a measurement that is running
    void stop();

private:
    std::optional<double> m_start; // seconds
    QString m_strTag;
};
