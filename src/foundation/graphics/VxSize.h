/*
 * Pairs a width with a height; no setter checks a range.
 */
#pragma once

// The size of something in a form.
class VxSize
{
public:
    VxSize() = default;
    // Takes the width first, although the height is the first field.
    VxSize(int width, int height) : m_nHeight(height), m_nWidth(width) {}

    int Width() const { return m_nWidth; }
    void setWidth(int width) { m_nWidth = width; }
    int Height() const { return m_nHeight; }
    void setHeight(int height) { m_nHeight = height; }

    bool operator==(const VxSize &) const = default;

private:
    int m_nHeight = 0;
    int m_nWidth = 0;
};
