/*
 * Shows a chart as a picture and lets fingers change it. The constructor builds the scene once and
 * gives its frames to the renderer; after that, zooming and touches change the renderer's state
 * and ask for a redraw. refresh() renders the picture and paint() just draws it. A touch first
 * tries the legend; elsewhere it picks, moves or turns the chart, depending on the mode in the
 * shared settings.
 */
#include "widgets/chart/scene/ChartGLView.h"

#include "platform/core/Device.h"
#include "platform/touch/Tap.h"
#include "widgets/chart/ChartBuilderDelegate.h"
#include "widgets/chart/ChartSettings.h"
#include "widgets/chart/scene/ChartMaker.h"

#include <QPainter>

namespace {

// Forms are scaled to fit the screen. Running animations don't count: the picture outlasts them.
double pixelsPerPoint(const plat::View *view)
{
    // On a device of scale 2, a form enlarged by 1.5 needs 3 pixels per point. The larger of the
    // two directions counts, and abs() covers mirrored views.
    double scale = plat::Device::current().scale;
    for (; view; view = view->parentView())
        scale *= std::max(std::abs(view->state().pose.scaleX), std::abs(view->state().pose.scaleY));
    return scale;
}

} // namespace

// The item for the category has no legend entry, hence the 1 less. The count must be initialised
// before m_bHasSeveralLines, whose test also guards the access to items[1].
ChartGLView::ChartGLView(const QRectF &frame, const VxDataTable &table, std::shared_ptr<ChartSettings> settings,
                         const ChartItems &items)
    : View(frame),
      m_pSettings(std::move(settings)),
      m_nLegendCount(int(items.size()) - 1),
      m_bHasSeveralLines(m_nLegendCount > 1 && items[1]->chartType == ChartType::Line)
{
    ChartScene scene = ChartMaker::make(*m_pSettings, items, table, frame.size());
    m_nodeInfo = scene.nodeInfo;
    m_pRenderer = std::make_unique<ChartRenderer>(std::move(scene.frames), m_pSettings->colorBackground,
                                                  m_pSettings->bPointLabel);
    m_pRenderer->resize(frame.size());

    auto *doubleTap = addGesture<plat::Tap>();
    doubleTap->taps = 2;
    doubleTap->onChange = [this](plat::Gesture &) {
        if (m_pBuilderDelegate)
            m_pBuilderDelegate->openChartBuilder(ChartBuilderDelegate::MenuPage);
    };
}

void ChartGLView::setZoomInOut(bool in)
{
    m_pRenderer->zoom(in);
    redraw();
}

void ChartGLView::switchTouchType()
{
    int &mode = m_pSettings->iControlType;
    // The remainder relies on the three modes being numbered 0 to 2. A number outside them stays
    // as it is.
    if (mode >= ChartSettings::Pick && mode <= ChartSettings::Rotate)
        mode = (mode + 1) % 3;
}

void ChartGLView::layout()
{
    m_pRenderer->resize(bounds().size());
    redraw();
}

void ChartGLView::refresh(const QRectF &)
{
    m_picture = m_pRenderer->render(pixelsPerPoint(this));
}

void ChartGLView::paint(QPainter &painter)
{
    if (!m_picture.isNull())
        painter.drawImage(bounds(), m_picture);
}

void ChartGLView::touchBegan(const plat::Fingers &fingers)
{
    // The surroundings must not scroll while a finger works on the chart; touchEnded() and
    // touchCancelled() both lift this.
    setScrollable(false);
    const QPointF at = m_previous = fingers.first().in(this);
    const std::vector<ChartGLFrame> &frames = m_pRenderer->glFrame();
    // The legend is the first frame, but only if there is one: without columns, front() is some
    // other frame.
    if (m_nodeInfo.xNodeCount > 0 && frames.front().rectangle.contains(at)) {
        const int series = getTouchedLegendIndex(frames.front().rectangle, at);
        // Touching the selected entry again clears the selection, and so does touching an empty
        // cell, which gives -1.
        m_pRenderer->setSelectedLegendIndex(series == m_pRenderer->selectedLegendIndex() ? -1 : series);
        redraw();
    } else if (followsFinger()) {
        m_pRenderer->pick(at);
        redraw();
    }
}

void ChartGLView::touchMoved(const plat::Fingers &fingers)
{
    if (!followsFinger())
        return;
    setScrollable(false);
    const QPointF at = fingers.first().in(this);
    // The step since the last touch: from (10, 10) to (14, 9) it is (4, -1). The exchange stores
    // the new position for the next step.
    const QPointF by = at - std::exchange(m_previous, at);
    switch (m_pSettings->iControlType) {
    case ChartSettings::Pick:
        m_pRenderer->pick(at);
        break;
    case ChartSettings::Move:
        m_pRenderer->move(by);
        break;
    case ChartSettings::Rotate:
        m_pRenderer->rotate(by);
        break;
    }
    redraw();
}

void ChartGLView::touchEnded(const plat::Fingers &)
{
    setScrollable(true);
}

void ChartGLView::touchCancelled(const plat::Fingers &)
{
    setScrollable(true);
}

int ChartGLView::getTouchedLegendIndex(const QRectF &legend, QPointF at) const
{
    const auto [columns, rows] = m_nodeInfo;
    // In a legend 90 wide with 3 columns, a touch 50 from the left gives 1.67, so column 1. In row
    // 1 that is entry 1 + 1 * 3 = 4.
    const int column = int((at.x() - legend.x()) / legend.width() * columns);
    const int row = int((at.y() - legend.y()) / legend.height() * rows);
    const int index = column + row * columns;
    // A touch exactly on the right or bottom edge computes one column or row too many, and the
    // last row may have cells without an entry.
    return column < columns && row < rows && index < m_nLegendCount ? index : -1;
}

bool ChartGLView::followsFinger() const
{
    // While a legend entry is selected, or with several series led by a line, touches on the plot
    // change nothing.
    return m_pRenderer->selectedLegendIndex() < 0 && !m_bHasSeveralLines;
}

void ChartGLView::setScrollable(bool scrollable)
{
    if (m_pGlViewDelegate)
        m_pGlViewDelegate->setScrollable(scrollable);
}
