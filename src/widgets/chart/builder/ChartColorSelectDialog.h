#pragma once

#include "widgets/chart/builder/ChartBuilder.h"
#include "widgets/chart/builder/SwatchButton.h"

// The page that offers all series palettes, or all colour templates.
class ChartColorSelectDialog : public ChartBuilder
{
public:
    ChartColorSelectDialog(const Chart &chart, SwatchButton::Kind kind);

    std::function<void(int number)> onChosen;
};
