#include "widgets/chart/builder/ChartDataSelectDialog.h"

#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/chart/builder/ChartAxisSelectDialog.h"

namespace {

const char *const kXAxis = "X 축 :";
constexpr char kYAxis[] = "Y%d 축 :";
constexpr double kRowStep = 40;

} // namespace

ChartDataSelectDialog::ChartDataSelectDialog(const Chart &chart)
    : ChartBuilder(chart, {300, 300}, {384, 502}, "Chart Axis Setting Dialog")
{
    // Many series would run under the buttons.
    auto *rows = m_dialogView->add<plat::ScrollView>(QRectF(0, firstRowTop(), pageWidth() - 12, roomAboveButtons()));
    const auto delegate = chart.delegate.lock();
    const QStringList functions = ChartAxisSelectDialog::functionNames();
    int axis = 0, yAxes = 0;
    for (const auto &item : delegate ? delegate->getChartItem() : ChartItems()) {
        const double top = axis * kRowStep;
        const bool isX = item->isCategory();
        rows->insert(addLabel({15, top, 60, 30}, isX ? kXAxis : QString::asprintf(kYAxis, ++yAxes), Qt::AlignRight));
        rows->insert(addLabel({80, top, 150, 30},
                              isX ? item->itemName : item->itemName + ", " + functions.value(item->chartFunction)));
        addTextButton(*rows, {235, top, 50, 30}, "Setting")->onTap = [this, axis](plat::Button &) { setAxis(axis); };
        ++axis;
    }
    addTextButton(*rows, {15, axis * kRowStep, 60, 30}, "Add")->onTap = [](plat::Button &) {
        VxLog::debug("add axis");
    };
    rows->setContent({rows->bounds().width(), axis * kRowStep + 30});
    addOkAndCancel();
}

plat::Button *ChartDataSelectDialog::addTextButton(plat::View &rows, const QRectF &frame, const char *titleKey)
{
    auto *button = rows.add<plat::Button>(frame, plat::Bundle::text(titleKey));
    button->label().setFont(pageFont());
    button->setTitleColour(plat::Colours::accent);
    return button;
}

void ChartDataSelectDialog::setAxis(int axis)
{
    const auto delegate = m_chart.delegate.lock();
    if (!delegate || !parentView() || size_t(axis) >= delegate->getChartItem().size())
        return;
    auto *page = parentView()->add<ChartAxisSelectDialog>(withoutDelegate(), delegate->getChartItemOrigin(),
                                                          *delegate->getChartItem()[axis]);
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
    if (!delegate || axis > 1 || size_t(axis) >= delegate->getChartItem().size() ||
        size_t(originIndex) >= delegate->getChartItemOrigin().size())
        return;
    const auto &item = delegate->getChartItem()[axis] = delegate->getChartItemOrigin()[originIndex];
    item->chartCategory = QString::number(axis);
    item->chartFunction = function;
}
