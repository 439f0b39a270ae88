#pragma once

#include <QColor>

#include <algorithm>

// The numbers from a minimum to a maximum. Forms and scripts may give a range that is empty or reversed.
struct Scale
{
    double minValue = 0;
    double maxValue = 100;

    double length() const { return std::max(0.0, maxValue - minValue); }
    double clamp(double value) const { return std::max(minValue, std::min(value, maxValue)); }
    bool contains(double value) const { return minValue <= value && value <= maxValue; }
    double share(double value) const { return length() > 0 ? (clamp(value) - minValue) / length() : 0; } // 0 to 1
};

// The colour of the part of a track that is not chosen.
inline QColor trackColour(QColor colour)
{
    colour.setAlphaF(0.25);
    return colour;
}
