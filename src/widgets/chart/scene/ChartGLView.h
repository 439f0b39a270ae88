#pragma once

#include "platform/view/View.h"
#include "widgets/chart/ChartItemAttrib.h"
#include "widgets/chart/scene/ChartRenderer.h"

class ChartBuilderDelegate;
class VxDataTable;
struct ChartSettings;

// Keeps the form from scrolling while a finger is on the chart.
class ChartGLViewDelegate
{
public:
    virtual void setScrollable(bool scrollable) = 0;

protected:
    ~ChartGLViewDelegate() = default;
};

// Shows a chart, and lets the user pick its points, move it and turn it. It shows table, items and settings as they
// were when it was made; only the touch mode is read anew. Without OpenGL it stays transparent.
class ChartGLView : public plat::View
{
public:
    ChartGLView(const QRectF &frame, const VxDataTable &table, std::shared_ptr<ChartSettings> settings,
                const ChartItems &items);

    // A delegate that goes before the view must take itself out.
    void setGlViewDelegate(ChartGLViewDelegate *delegate) { m_pGlViewDelegate = delegate; }
    void setBuilderDelegate(ChartBuilderDelegate *delegate) { m_pBuilderDelegate = delegate; }
    const ChartRenderer &renderer() const { return *m_pRenderer; }

    void setZoomInOut(bool in);
    void switchTouchType();

    void layout() override;
    void refresh(const QRectF &part) override;
    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &fingers) override;

private:
    int getTouchedLegendIndex(const QRectF &legend, QPointF at) const; // -1: no series
    bool followsFinger() const;
    void setScrollable(bool scrollable);

    std::shared_ptr<ChartSettings> m_pSettings;
    std::unique_ptr<ChartRenderer> m_pRenderer;
    ChartNodeInfo m_nodeInfo;
    int m_nLegendCount;
    bool m_bHasSeveralLines; // lines that are too close to each other to be picked
    ChartGLViewDelegate *m_pGlViewDelegate = nullptr;
    ChartBuilderDelegate *m_pBuilderDelegate = nullptr;
    QImage m_picture;
    QPointF m_previous; // where the finger was last
};
