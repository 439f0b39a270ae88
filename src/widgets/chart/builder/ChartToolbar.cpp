/*
 * Offers a chart's most used commands as a row of seven picture buttons. The grid reports the tag
 * of a tapped button to selectedButton(), which turns it into a call to the chart's delegate. The
 * flat or 3D choice lives in the shared settings, and the first button's picture is derived from
 * it whenever showDimensions() is called.
 */
#include "widgets/chart/builder/ChartToolbar.h"

#include "platform/controls/Button.h"
#include "platform/io/Bundle.h"
#include "widgets/chart/ChartBuilderDelegate.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/builder/VxButtonGridView.h"

namespace {

constexpr QSizeF kPanel(285, 45);

} // namespace

ChartToolbar::ChartToolbar(std::shared_ptr<ChartSettings> settings, std::weak_ptr<ChartBuilderDelegate> delegate)
    : View({{}, kPanel}),
      m_pSettings(std::move(settings)),
      m_builderDelegate(std::move(delegate)),
      m_pToolbarPanel(add<VxButtonGridView>(bounds(), kPanel, 35, 7, VxButtonGridView::Plain))
{
    m_pToolbarPanel->addButtonWithImage(dimensionsImage(), Dimensions);
    // The names follow the order of Tag from Type on: "type" gets 1, "move" gets 6. Both lists
    // have to change together.
    int button = Type;
    for (const char *name : {"type", "color", "point", "plus", "minus", "move"})
        m_pToolbarPanel->addButtonWithImage(QStringLiteral("chart_e_") + name, button++);
    m_pToolbarPanel->onSelected = [this](int tapped) { selectedButton(tapped); };
}

void ChartToolbar::placeAbove(const QRectF &chart)
{
    // The bottom edge lies on the chart's top edge. Above a chart 200 wide the bar is 200 wide
    // too, while the grid's panel keeps its 285 and scrolls.
    const QRectF place(chart.x(), chart.y() - kPanel.height(), std::min(chart.width(), kPanel.width()),
                       kPanel.height());
    if (place == frame())
        return;
    setFrame(place);
    m_pToolbarPanel->setFrame(bounds());
}

void ChartToolbar::showDimensions()
{
    m_pToolbarPanel->getButtonWithTag(Dimensions)->setBack(plat::Bundle::image(dimensionsImage()));
}

QString ChartToolbar::dimensionsImage() const
{
    return m_pSettings->b3D ? "chart_e_3d" : "chart_e_2d";
}

void ChartToolbar::selectedButton(int button)
{
    // Flipped first, so that the settings already hold the new value when the delegate is told to
    // confirm.
    if (button == Dimensions)
        m_pSettings->b3D = !m_pSettings->b3D;
    const auto chart = m_builderDelegate.lock();
    if (!chart)
        return;
    switch (button) {
    case Dimensions:
        return chart->chartBuilderConfirm();
    case Type:
        return chart->openChartBuilder(ChartBuilderDelegate::TypePage);
    case Colours:
        return chart->openChartBuilder(ChartBuilderDelegate::DisplayPage);
    case Labels:
        return chart->openChartBuilder(ChartBuilderDelegate::AdvancedPage);
    case ZoomIn:
    case ZoomOut:
        return chart->setZoomInOut(button == ZoomIn);
    case TouchMode:
        return chart->switchTouchType();
    }
}
