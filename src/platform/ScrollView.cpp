/*
 * Each method passes its qualified name to notBuilt(), and the return that follows in those with a
 * result gives a default value.
 */
#include "platform/ScrollView.h"

#include "platform/NotBuilt.h"

namespace plat {

ScrollView::ScrollView(const QRectF &) {}

ScrollView::~ScrollView() {}

void ScrollView::setOffset(QPointF, bool)
{
    notBuilt("ScrollView::setOffset");
}

QSizeF ScrollView::content() const
{
    notBuilt("ScrollView::content");
    return {};
}

void ScrollView::setContent(QSizeF)
{
    notBuilt("ScrollView::setContent");
}

void ScrollView::setInset(const QMarginsF &)
{
    notBuilt("ScrollView::setInset");
}

void ScrollView::setZoom(double)
{
    notBuilt("ScrollView::setZoom");
}

double ScrollView::zoom() const
{
    notBuilt("ScrollView::zoom");
    return {};
}

Pan &ScrollView::pan() const
{
    notBuilt("ScrollView::pan");
    // The result is a reference, so it needs an object that outlives the call. This one is shared
    // by all scroll views.
    static Pan nothing;
    return nothing;
}

bool ScrollView::isDragged() const
{
    notBuilt("ScrollView::isDragged");
    return {};
}

// The header only declares this type. Deleting m_pRoll needs the full definition, so it belongs in
// the same file as the destructor.
struct ScrollView::Roll
{};

} // namespace plat
