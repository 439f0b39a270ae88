/*
 * Opens the chart's pages by number and gives them a common frame of size, title, font and
 * controls. Pages share one settings object and hold the widget weakly. A page's own confirm
 * writes its choices and then calls the one here, which has the chart built anew from them and
 * removes the page.
 */
#include "widgets/chart/builder/ChartBuilder.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/chart/builder/ChartDataSelectDialog.h"
#include "widgets/chart/builder/ChartDisplayAdvSelectDialog.h"
#include "widgets/chart/builder/ChartDisplaySelectDialog.h"
#include "widgets/chart/builder/ChartMenuDialog.h"
#include "widgets/chart/builder/ChartTypeSelectDialog.h"

// Not every number leads to a page: SaveSettings is a command that runs at once and returns
// nullptr, so callers must not take nullptr for a failure.
ChartBuilder *ChartBuilder::makeChartBuilder(int page, const Chart &chart, plat::View &host)
{
    switch (page) {
    case ChartBuilderDelegate::TypePage:
        return host.add<ChartTypeSelectDialog>(chart);
    case ChartBuilderDelegate::DisplayPage:
        return host.add<ChartDisplaySelectDialog>(chart);
    case ChartBuilderDelegate::AdvancedPage:
        return host.add<ChartDisplayAdvSelectDialog>(chart);
    case ChartBuilderDelegate::DataPage:
        // The data page is for a chart that shows another widget's table, which takes both type 1
        // and that widget's name.
        if (chart.settings->refVarName.isEmpty() || chart.settings->chartDataType != 1)
            return nullptr;
        return host.add<ChartDataSelectDialog>(chart);
    case ChartBuilderDelegate::SaveSettings:
        if (const auto delegate = chart.delegate.lock())
            delegate->saveChartProperty();
        return nullptr;
    case ChartBuilderDelegate::MenuPage:
        return host.add<ChartMenuDialog>(chart);
    default:
        return nullptr;
    }
}

// The lock keeps the widget alive during the call. If it has gone already, the page just closes.
void ChartBuilder::confirm()
{
    if (const auto delegate = m_chart.delegate.lock())
        delegate->chartBuilderConfirm();
    remove();
}

ChartBuilder::ChartBuilder(const Chart &chart, QSizeF onPhone, QSizeF onTablet, const char *titleKey, const char *icon)
    : DialogView({{}, SystemLib::getUIUserInterfaceIdiom() == 1 ? onTablet : onPhone}), m_chart(chart)
{
    setIconImageName(icon);
    setDialogTitle(plat::Bundle::text(titleKey));
    DialogView::modifyLayout();
}

QFont ChartBuilder::pageFont()
{
    return plat::fontNamed("Arial", getFontSize());
}

// Takes the height of firstRowTop off twice, once above the rows and once for the buttons below.
// With a box 340 high and table rows of 40, 340 - 80 - 60 leaves 200.
double ChartBuilder::roomAboveButtons() const
{
    return m_dialogView->bounds().height() - 2 * getDialogViewTableRowHeight() - 60;
}

void ChartBuilder::addOkAndCancel()
{
    addConfirmCancelButton([this] { confirm(); });
}

plat::Label *ChartBuilder::addLabel(const QRectF &frame, const QString &text, Qt::Alignment align)
{
    auto *label = m_dialogView->add<plat::Label>(frame, text);
    label->setFont(pageFont());
    label->setAlign(align | Qt::AlignVCenter);
    return label;
}

// The icon is 38 wide and the label starts at 40, which leaves a gap of 2. The kind goes into the
// image names, as in "button_check_on". The button gets no tap action here; that is up to the
// caller.
plat::Button *ChartBuilder::addMark(QPointF at, const QString &kind, const QString &text, double textWidth)
{
    const double side = 38;
    auto *button = m_dialogView->add<plat::Button>(QRectF(at, QSizeF(side, side)));
    button->setIcon(plat::Bundle::image("button_" + kind + "_off"));
    button->setIcon(plat::Bundle::image("button_" + kind + "_on"), plat::Button::Selected);
    addLabel({at.x() + 40, at.y(), textWidth, side}, text);
    return button;
}

// A tap flips the button's own state and nothing else. The page reads it with isSelected when the
// user confirms.
plat::Button *ChartBuilder::addCheck(QPointF at, const char *textKey, double textWidth, bool checked)
{
    plat::Button *button = addMark(at, "check", plat::Bundle::text(textKey), textWidth);
    button->setSelected(checked);
    button->onTap = [](plat::Button &tapped) { tapped.setSelected(!tapped.isSelected()); };
    return button;
}
