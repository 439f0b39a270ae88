#include "platform/screen/Covering.h"

#include "platform/screen/Screen.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

#include <algorithm>

namespace plat {

namespace {

// Opaque rectangles in the coordinates of one view, and the part of these that can be seen at all.
struct Layer
{
    std::vector<QRectF> covers;
    std::optional<QRectF> clip;

    QRectF seen(const QRectF &box) const { return clip ? box & *clip : box; }
    bool hides(const QRectF &box) const
    {
        const QRectF part = seen(box);
        return std::any_of(covers.begin(), covers.end(), [&](const QRectF &cover) { return cover.contains(part); });
    }
};

// Walks the tree from the front to the back.
class Search
{
public:
    explicit Search(const View *spared) : m_pSpared(spared) {}
    void visit(const View &view, const QTransform &outer, Layer &layer);
    QSet<const View *> covered;

private:
    void visitInside(const View &view, const State &shown, const QTransform &transform, Layer &layer);
    void coverAll(const View &view);

    const View *m_pSpared;
};

void Search::visit(const View &view, const QTransform &outer, Layer &layer)
{
    const View::Data &data = view.data();
    if (data.hidden || &view == m_pSpared)
        return;
    const State shown = view.shown();
    const QTransform transform = toParent(view, shown) * outer;
    const bool isMoving = Motions::isMoving(view);
    // What is inside such a view covers only others inside it.
    const bool isApart = isMoving || transform.type() > QTransform::TxScale || shown.alpha < 1 || data.mask ||
                         data.guarded || data.shadowAlpha > 0;
    if ((data.refreshDue || isApart) && !isMoving && !Motions::isMovingInside(view) &&
        layer.hides(transform.mapRect(extent(view)))) {
        coverAll(view);
    } else if (isApart) {
        Layer own;
        visitInside(view, shown, {}, own);
    } else {
        visitInside(view, shown, transform, layer);
    }
}

void Search::visitInside(const View &view, const State &shown, const QTransform &transform, Layer &layer)
{
    const View::Data &data = view.data();
    const size_t before = layer.covers.size();
    const std::optional<QRectF> clip = layer.clip;
    if (data.clips || &view == &Screen::root())
        layer.clip = layer.seen(transform.mapRect(shown.bounds));
    const std::vector<View *> order = inDrawingOrder(view);
    for (auto inner = order.rbegin(); inner != order.rend(); ++inner)
        visit(**inner, transform, layer);
    layer.clip = clip;

    const bool isOpaque = shown.background.alpha() == 255;
    const double corner = data.corner; // what lies behind shows there
    if (data.clips && corner > 0)
        layer.covers.resize(before);
    if (isOpaque && shown.bounds.width() > 2 * corner)
        layer.covers.push_back(layer.seen(transform.mapRect(shown.bounds.adjusted(corner, 0, -corner, 0))));
}

void Search::coverAll(const View &view)
{
    if (&view == m_pSpared)
        return;
    if (view.data().refreshDue)
        covered.insert(&view);
    for (const View *inner : view.views())
        coverAll(*inner);
}

} // namespace

QSet<const View *> coveredViews(const View *spared)
{
    Search search(spared);
    Layer screen;
    search.visit(Screen::root(), {}, screen);
    return search.covered;
}

} // namespace plat
