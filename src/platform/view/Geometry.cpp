/*
 * Works out where views lie and what they cover, with running animations taken into account.
 * toParent gives one step up the tree, and toWindow chains these steps. Extents grow from the
 * inside out: a view's box takes in the places of its inner views unless it clips, then its
 * shadow. placeInParent keeps its result under the number in g_arrangement, so placesChanged must
 * follow each change that can alter a place or an extent.
 */
#include "platform/view/Geometry.h"

#include "platform/screen/Screen.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

quint64 g_arrangement = 1; // of all views; another number after each change

// The view and its shadow cover this, when it covers `box` without one.
QRectF withShadow(const View &view, const QRectF &box)
{
    const View::Data &data = view.data();
    if (data.shadowAlpha <= 0)
        return box;
    const double reach = shadowReach(view);
    // With a box of 100 by 100 at 0, 0, an offset of 0, 4 and a blur of 3, the reach is 7 and the
    // result runs from -7, -3 to 107, 111.
    return box | box.translated(data.shadowOffset).adjusted(-reach, -reach, reach, reach);
}

} // namespace

QTransform toParent(const View &view)
{
    const View::Data &data = view.data();
    return data.runs.empty() ? toParent(view, data.state) : toParent(view, view.shown());
}

QTransform toParent(const View &view, const State &state)
{
    const View *parent = view.parentView();
    const QTransform plane = state.plane();
    const double eye = parent ? parent->data().eyeDistance : 0;
    if (!eye)
        return plane;

    // The eye looks at the middle of the parent; what has come nearer looks larger.
    const Pose &pose = state.pose;
    // How far z changes for one unit along the view's own x and y. The turn about z comes last and
    // leaves z alone, so it is missing here.
    const double acrossZ = -std::sin(pose.turnY) * pose.scaleX;
    const double downZ = std::cos(pose.turnY) * std::sin(pose.turnX) * pose.scaleY;
    const QPointF middle = parent->bounds().center();
    const QPointF pivot(state.bounds.x() + state.anchor.x() * state.bounds.width(),
                        state.bounds.y() + state.anchor.y() * state.bounds.height());
    const QPointF side = state.position + QPointF(pose.x, pose.y) - middle;
    // The third column makes the divisor of the perspective. Without turns, an eye at 500 and a z
    // of 100 give 1 - 100 / 500 = 0.8, so the view looks 1.25 times as large.
    const QTransform seen(plane.m11(), plane.m12(), -acrossZ / eye, plane.m21(), plane.m22(), -downZ / eye, side.x(),
                          side.y(), 1 - (state.depth + pose.z) / eye);
    return QTransform::fromTranslate(-pivot.x(), -pivot.y()) * seen * QTransform::fromTranslate(middle.x(), middle.y());
}

QTransform toWindow(const View &view)
{
    QTransform transform;
    // QTransform applies the left factor first, so the steps must be multiplied from the view
    // upwards.
    for (const View *v = &view; v; v = v->data().above())
        transform *= toParent(*v);
    return transform;
}

double shadowReach(const View &view)
{
    return std::ceil(2 * view.data().shadowBlur) + 1;
}

QRectF contentExtent(const View &view)
{
    const View::Data &data = view.data();
    QRectF box = data.runs.empty() ? data.state.bounds : view.shown().bounds;
    if (!data.clips)
        for (const View *inner : data.views)
            if (!inner->isHidden())
                box |= placeInParent(*inner);
    return box;
}

QRectF extent(const View &view)
{
    return withShadow(view, contentExtent(view));
}

QRectF placeInParent(const View &view)
{
    View::Data &data = view.data();
    const quint64 now = g_arrangement;
    if (data.placeSought == now)
        return data.place;
    data.place = toParent(view).mapRect(extent(view));
    // A place may be kept only if nothing it rests on is moving. An animated view never gets the
    // current number, so the views around it are worked out anew too, up to one that clips, whose
    // extent ignores its inner views.
    const auto isStill = [now](const View *inner) { return inner->isHidden() || inner->data().placeSought == now; };
    if (data.runs.empty() && (data.clips || std::all_of(data.views.begin(), data.views.end(), isStill)))
        data.placeSought = now;
    return data.place;
}

void placesChanged()
{
    ++g_arrangement;
}

QRectF placeInWindow(const View &view, QRectF part)
{
    for (const View *v = &view; v; v = v->data().above()) {
        const View::Data &data = v->data();
        if (data.hidden)
            return {};
        if (data.maskOf)
            part = extent(*data.maskOf); // a mask may uncover any part
        else
            part = toParent(*v).mapRect(part);
        if (const View *parent = data.parent) {
            if (parent->data().clips)
                part &= parent->shown().bounds;
            // Tested first, since withShadow would make a box even out of an empty part.
            if (!part.isEmpty())
                part = withShadow(*parent, part); // the parent's shadow has another shape too
        }
        if (part.isEmpty())
            return {};
    }
    return part;
}

std::vector<View *> inDrawingOrder(const View &view)
{
    std::vector<View *> order = view.views();
    const auto depthOf = [](const View *v) {
        const View::Data &data = v->data();
        const State state = data.runs.empty() ? data.state : v->shown();
        return state.depth + state.pose.z;
    };
    // Depths 0, 1, 0 draw the first, the third, then the second: equal depths keep the order of
    // adding.
    if (std::any_of(order.begin(), order.end(), [&](const View *v) { return depthOf(v) != 0; }))
        std::stable_sort(order.begin(), order.end(),
                         [&](const View *a, const View *b) { return depthOf(a) < depthOf(b); });
    return order;
}

bool isOnScreen(const View &view)
{
    const View *top = &view;
    while (const View *above = top->data().above())
        top = above;
    return top == &Screen::root();
}

bool isHiddenSomewhere(const View &view)
{
    for (const View *v = &view; v; v = v->data().above())
        if (v->isHidden())
            return true;
    return false;
}

} // namespace plat
