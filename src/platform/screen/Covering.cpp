#include "platform/screen/Covering.h"

#include "platform/screen/Screen.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

#include <algorithm>

namespace plat {

namespace {

constexpr double kLeastAlpha = 0.01; // of what can be seen and touched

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

// `point` is one of the parent; `alpha` is that of the views above, `getsFinger` whether a touch ends among them.
bool coversPoint(const View &view, QPointF point, double alpha, bool getsFinger)
{
    const State shown = view.shown();
    const QTransform transform = toParent(view, shown);
    alpha *= shown.alpha;
    if (view.isHidden() || view.mask() || alpha < kLeastAlpha || !transform.isInvertible())
        return false;
    point = transform.inverted().map(point);
    const bool isInside = shown.bounds.contains(point);
    if (!isInside && view.data().clips)
        return false;
    const double tint = isInside ? alpha * shown.background.alphaF() : 0;
    return tint >= (getsFinger ? kLeastAlpha : 1) || std::ranges::any_of(view.views(), [&](const View *inner) {
               return coversPoint(*inner, point, alpha, getsFinger);
           });
}

} // namespace

QSet<const View *> coveredViews(const View *spared)
{
    Search search(spared);
    Layer screen;
    search.visit(Screen::root(), {}, screen);
    return search.covered;
}

bool isInSight(const View &view)
{
    QPointF point = view.shown().bounds.center();
    const View *inner = &view;
    for (; const View *parent = inner->parentView(); inner = parent) {
        if (inner->isHidden() || inner->shown().alpha < kLeastAlpha)
            return false;
        point = toParent(*inner).map(point);
        if (parent->data().clips && !parent->shown().bounds.contains(point))
            return false;
        const std::vector<View *> order = inDrawingOrder(*parent);
        const auto covers = [point](View *front) { return coversPoint(*front, point, 1, front->hit(point)); };
        if (std::any_of(std::ranges::find(order, inner) + 1, order.end(), covers))
            return false;
    }
    return inner == &Screen::root() && inner->bounds().contains(point);
}

} // namespace plat
