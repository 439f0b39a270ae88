#include "engine/widget/AtomView.h"

#include "platform/NotBuilt.h"

AtomView::AtomView(const QRectF &) {}

void AtomView::refresh(const QRectF &)
{
    notBuilt("AtomView::refresh");
}

void AtomView::touchBegan(const plat::Fingers &)
{
    notBuilt("AtomView::touchBegan");
}

void AtomView::touchMoved(const plat::Fingers &)
{
    notBuilt("AtomView::touchMoved");
}

void AtomView::touchEnded(const plat::Fingers &)
{
    notBuilt("AtomView::touchEnded");
}

void AtomView::touchCancelled(const plat::Fingers &)
{
    notBuilt("AtomView::touchCancelled");
}
