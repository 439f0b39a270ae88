#include "platform/view/Damage.h"

#include "platform/core/Timeline.h"
#include "platform/core/Turn.h"
#include "platform/screen/Screen.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

namespace plat {

namespace {

bool g_isWatched = false;
QList<QRect> g_parts;
std::vector<QPointer<View>> g_moved;
qint64 g_lastFrame = -1;

void add(const QRectF &part)
{
    if (!g_isWatched)
        return;
    const QRect whole = (part & Screen::root().bounds()).toAlignedRect();
    if (whole.isEmpty())
        return;
    if (g_parts.isEmpty() && !Turn::isUnderWay())
        Timeline::instance().requestTurn();
    g_parts << whole;
}

// What a view shows, before and after, is covered by a view above that has moved.
bool isCovered(const View &view)
{
    for (const View *v = &view; v; v = v->data().above())
        if (v->data().hasMoved)
            return true;
    return false;
}

void dropPictures(View *view)
{
    for (; view; view = view->data().above()) {
        view->data().picture.forget();
        view->data().isShadowRight = false;
    }
}

} // namespace

void Damage::placed(View &view)
{
    View::Data &data = view.data();
    dropPictures(data.above());
    add(std::exchange(data.animatedPlace, {}));
    if (g_isWatched && !isCovered(view) && isOnScreen(view)) {
        data.hasMoved = true;
        g_moved.emplace_back(&view);
        add(placeInWindow(view, extent(view)));
    }
    placesChanged(); // last, since the view is still at its old place
}

void Damage::drawn(View &view, const QRectF &part)
{
    dropPictures(&view);
    if (g_isWatched && !isCovered(view) && isOnScreen(view))
        add(placeInWindow(view, part.isEmpty() ? extent(view) : part));
}

void Damage::watch()
{
    g_isWatched = true;
    add(Screen::root().bounds());
}

QRegion Damage::take()
{
    for (const QPointer<View> &view : std::exchange(g_moved, {})) {
        if (!view)
            continue;
        view->data().hasMoved = false;
        if (isOnScreen(*view))
            add(placeInWindow(*view, extent(*view)));
    }
    const qint64 frame = Timeline::instance().frameTime();
    const bool isNewFrame = std::exchange(g_lastFrame, frame) != frame;
    for (View *view : Motions::views()) {
        if (!isOnScreen(*view))
            continue;
        // Also of one that is about to move: after a long piece of work its first frame is far from its old place.
        const QRectF place = placeInWindow(*view, extent(*view));
        const QRectF before = std::exchange(view->data().animatedPlace, place);
        if (place != before || (isNewFrame && Motions::isMoving(*view))) {
            add(before);
            add(place);
        }
    }
    QRegion region;
    const QList<QRect> parts = std::exchange(g_parts, {});
    const int most = 50; // from here on one large part is quicker
    if (parts.size() > most) {
        QRect all;
        for (const QRect &part : parts)
            all |= part;
        return all;
    }
    for (const QRect &part : parts)
        region += part;
    return region;
}

} // namespace plat
