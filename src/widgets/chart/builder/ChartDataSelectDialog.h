#pragma once

#include "widgets/chart/builder/ChartBuilder.h"

// The page that lists the axes of a list's chart, each with its item and function.
class ChartDataSelectDialog : public ChartBuilder
{
public:
    explicit ChartDataSelectDialog(const Chart &chart);

private:
    plat::Button *addTextButton(plat::View &rows, const QRectF &frame, const char *titleKey);
    void setAxis(int axis);
    void confirmAxis(int axis, int originIndex, int function);
};
