/*
 * Applies a numbered template by sharing out its colours 0 to 5 over background, texts and lines.
 * The legend's border in colorLegend keeps its colour.
 */
#include "widgets/chart/ChartSettings.h"

#include "widgets/chart/scene/ColorManager.h"

void ChartSettings::setChartTemplateColor(int number)
{
    const ColorManager::Template &colours = ColorManager::chartTemplate(number);
    backgroundPalette = number;
    colorBackground = colours[0];
    colorFontTitle = colorFontXAxisTitle = colorFontYAxisTitle = colours[1];
    colorFontXAxis = colorFontYAxis = colours[2];
    colorFontLegend = colours[3];
    colorXAxis = colorYAxis = colours[4];
    yAxisGridLineColor = colours[5];
}
