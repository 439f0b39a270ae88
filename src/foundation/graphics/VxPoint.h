/*
 * Holds a pair of whole coordinates that changes only when another point is assigned.
 */
#pragma once

// A point in a form.
class VxPoint
{
public:
    VxPoint() = default;
    VxPoint(int x, int y) : m_nX(x), m_nY(y) {}

    int X() const { return m_nX; }
    int Y() const { return m_nY; }

    bool operator==(const VxPoint &) const = default;

private:
    int m_nX = 0;
    int m_nY = 0;
};
