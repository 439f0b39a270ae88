#pragma once

#include "foundation/dialogs/DialogView.h"
#include "widgets/chart/ChartBuilderDelegate.h"
#include "widgets/chart/ChartSettings.h"

namespace plat {
class Button;
class Label;
} // namespace plat

// The base of the pages on which a user changes the look of a chart.
class ChartBuilder : public DialogView
{
public:
    // What a page works on, and hands to the pages that it opens.
    struct Chart
    {
        std::shared_ptr<ChartSettings> settings;
        std::weak_ptr<ChartBuilderDelegate> delegate; // the widget may go while the page is open
    };

    // Opens a page of `ChartBuilderDelegate::Page` on the host. nullptr: there is no such page, or not for this chart.
    static ChartBuilder *makeChartBuilder(int page, const Chart &chart, plat::View &host);

    virtual void confirm(); // has the chart built anew, and closes; a page writes its choices first

protected:
    ChartBuilder(const Chart &chart, QSizeF onPhone, QSizeF onTablet, const char *titleKey,
                 const char *icon = "zorel_pop_title_icon_search");

    static double firstRowTop() { return getDialogViewTableRowHeight() + 30; }
    static QFont pageFont();
    double pageWidth() const { return m_dialogView->bounds().width(); }
    double roomAboveButtons() const; // from the first row on
    Chart withoutDelegate() const { return {m_chart.settings, {}}; }

    void addOkAndCancel();
    plat::Label *addLabel(const QRectF &frame, const QString &text, Qt::Alignment align = Qt::AlignLeft);
    // A button that shows whether it is selected, with a label to its right. `kind`: "check" or "radio".
    plat::Button *addMark(QPointF at, const QString &kind, const QString &text, double textWidth);
    plat::Button *addCheck(QPointF at, const char *textKey, double textWidth, bool checked);

    const Chart m_chart;
};
