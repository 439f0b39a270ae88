#include "platform/screen/Covering.h"

#include "platform/screen/Screen.h"
#include "platform/view/Geometry.h"
#include "platform/view/ViewData.h"

#include <algorithm>

namespace plat {

namespace {

constexpr double kLeastAlpha = 0.01; // of what can be seen and touched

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
