#pragma once

#include "widgets/chart/builder/ChartBuilder.h"

// The page that picks the item of an axis, and its function.
class ChartAxisSelectDialog : public ChartBuilder
{
public:
    ChartAxisSelectDialog(const Chart &chart, const ChartItems &origin, const ChartItemAttrib &current);

    static QStringList functionNames(); // by `ChartFunction`
    void confirm() override;

    std::function<void(int originIndex, int function)> onConfirm;

private:
    class CheckList;

    CheckList *m_pAxisList, *m_pFunctionList; // they belong to the page's box
};
