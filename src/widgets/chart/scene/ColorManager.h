#pragma once

#include <QColor>

#include <array>

// The fixed colours of charts. A number that names no palette or template stands for the first.
class ColorManager
{
public:
    static constexpr int paletteCount = 6;
    static constexpr int templateCount = 8;
    using Palette = std::array<QColor, 10>;
    using Template = std::array<QColor, 6>; // background, titles, axis labels, legend text, axes, grid

    static const Palette &palette(int number);
    static QColor seriesColour(int palette, int index); // after the last colour the first one comes again
    static const Template &chartTemplate(int number);
};
