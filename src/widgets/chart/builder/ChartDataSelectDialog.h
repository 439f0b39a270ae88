#pragma once

#include "widgets/chart/builder/ChartBuilder.h"

// The page that lists the axes of a list's chart, each with its item and function.
class ChartDataSelectDialog : public ChartBuilder
{
public:
    explicit ChartDataSelectDialog(const Chart &chart);

    void confirm() override;

private:
    plat::Button *addTextButton(plat::View &rows, const QRectF &frame, const char *titleKey);
    void showSubject(int axis); // the axis's item and function
    void setAxis(int axis);
    void confirmAxis(int axis, int originIndex, int function);

    ChartItems m_chartItem;          // the chart gets them when the user confirms
    QList<plat::Label *> m_subjects; // one for each axis; they belong to the page's box
};
