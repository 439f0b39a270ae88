#pragma once

#include <QColor>

// A colour as forms store it: alpha, red, green and blue in one 32-bit number.
class Color
{
public:
    Color() = default;
    explicit Color(int argb) : m_nValue(argb) {}
    Color(int r, int g, int b, int a = 255)
        : m_nValue(int(unsigned(a & 255) << 24 | unsigned(r & 255) << 16 | unsigned(g & 255) << 8 | unsigned(b & 255)))
    {}

    int getAlpha() const { return m_nValue >> 24 & 255; }
    int getRed() const { return m_nValue >> 16 & 255; }
    int getGreen() const { return m_nValue >> 8 & 255; }
    int getBlue() const { return m_nValue & 255; }
    float getfRed() const { return getRed() / 255.0F; }
    float getfGreen() const { return getGreen() / 255.0F; }
    float getfBlue() const { return getBlue() / 255.0F; }
    QColor getColor() const { return QColor(getRed(), getGreen(), getBlue(), getAlpha()); }
    int toArgb() const { return m_nValue; } // -1, opaque white, often stands for "not set"

    bool operator==(const Color &) const = default;

private:
    int m_nValue = 0;
};
