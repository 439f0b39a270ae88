/*
 * Lists the axes of a chart and lets the user give them another item and function. The page works
 * on its own list of items, taken from the widget when it opens; Setting opens a second page whose
 * answer comes back through confirmAxis, and confirm hands the list to the widget. Leaving without
 * confirm therefore drops the changes. The widget may go at any time, so each step locks the
 * delegate first.
 */
#include "widgets/chart/builder/ChartDataSelectDialog.h"

#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/chart/builder/ChartAxisSelectDialog.h"

namespace {

constexpr double kRowStep = 40;

} // namespace

ChartDataSelectDialog::ChartDataSelectDialog(const Chart &chart)
    : ChartBuilder(chart, {300, 300}, {384, 502}, "Chart Axis Setting Dialog")
{
    // Many series would run under the buttons.
    auto *rows = m_dialogView->add<plat::ScrollView>(QRectF(0, firstRowTop(), pageWidth() - 12, roomAboveButtons()));
    if (const auto delegate = chart.delegate.lock())
        m_chartItem = delegate->getChartItem();
    int axis = 0, yAxes = 0;
    for (const auto &item : m_chartItem) {
        const double top = axis * kRowStep;
        // The counter moves on for series alone, so the item after the category is titled as Y
        // axis 1.
        const QString title =
            item->isCategory() ? plat::Bundle::text("X Axis") : plat::Bundle::text("Y Axis").arg(++yAxes);
        rows->insert(addLabel({15, top, 60, 30}, title, Qt::AlignRight));
        m_subjects.append(addLabel({80, top, 150, 30}, ""));
        rows->insert(m_subjects.last());
        showSubject(axis);
        // The axis is captured by value, since the counter moves on before a tap comes.
        addTextButton(*rows, {235, top, 50, 30}, "Setting")->onTap = [this, axis](plat::Button &) { setAxis(axis); };
        ++axis;
    }
    addTextButton(*rows, {15, axis * kRowStep, 60, 30}, "Add")->onTap = [](plat::Button &) {
        VxLog::debug("add axis");
    };
    // Ends the content below the Add button: with three axes that button starts at 120, and the
    // content is 150 high.
    rows->setContent({rows->bounds().width(), axis * kRowStep + 30});
    addOkAndCancel();
}

// The items must be in the widget before the base class asks it to build the chart.
void ChartDataSelectDialog::confirm()
{
    if (const auto delegate = m_chart.delegate.lock())
        delegate->getChartItem() = m_chartItem;
    ChartBuilder::confirm();
}

plat::Button *ChartDataSelectDialog::addTextButton(plat::View &rows, const QRectF &frame, const char *titleKey)
{
    auto *button = rows.add<plat::Button>(frame, plat::Bundle::text(titleKey));
    button->label().setFont(pageFont());
    button->setTitleColour(plat::Colours::accent);
    return button;
}

void ChartDataSelectDialog::showSubject(int axis)
{
    const ChartItemAttrib &item = *m_chartItem[axis];
    const QString function = ChartAxisSelectDialog::functionNames().value(item.chartFunction);
    m_subjects[axis]->setText(item.isCategory() ? item.itemName : item.itemName + ", " + function);
}

void ChartDataSelectDialog::setAxis(int axis)
{
    const auto delegate = m_chart.delegate.lock();
    if (!delegate || !parentView())
        return;
    // Without a delegate the second page's confirm just closes it; the chart waits until this page
    // is confirmed.
    auto *page =
        parentView()->add<ChartAxisSelectDialog>(withoutDelegate(), delegate->getChartItemOrigin(), *m_chartItem[axis]);
    // This page may be gone by the time the other one answers, hence the QPointer.
    page->onConfirm = [self = QPointer(this), axis](int originIndex, int function) {
        if (self)
            self->confirmAxis(axis, originIndex, function);
    };
    VxLog::debug(QString::asprintf("set axis : %d", axis));
}

// Only the categories and the first series can be exchanged.
void ChartDataSelectDialog::confirmAxis(int axis, int originIndex, int function)
{
    const auto delegate = m_chart.delegate.lock();
    // As size_t a negative index becomes huge, so this one comparison refuses both ends.
    if (!delegate || axis > 1 || size_t(originIndex) >= delegate->getChartItemOrigin().size())
        return;
    // A copy, since the list of original items must stay as it is for later choices. The copy
    // replaces the pointer in this page's list, and so the widget's present item is not touched
    // either.
    const auto item = std::make_shared<ChartItemAttrib>(*delegate->getChartItemOrigin()[originIndex]);
    item->chartCategory = QString::number(axis);
    item->chartFunction = function;
    item->chartType = m_chartItem[axis]->chartType; // a bar among lines would not show
    m_chartItem[axis] = item;
    showSubject(axis);
}
