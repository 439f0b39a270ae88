#include "platform/view/Frame.h"

#include "platform/core/Calls.h"
#include "platform/core/Timeline.h"
#include "platform/core/Turn.h"
#include "platform/screen/Covering.h"
#include "platform/screen/Screen.h"
#include "platform/view/Damage.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <functional>

namespace plat {

namespace {

using Views = std::vector<QPointer<View>>;

Views g_listed;                   // those with something due
Views g_layouts;                  // those whose layout has become due in the running frame
QSet<const View *> g_covered;     // those whose refresh waits for that reason
const View *g_pictured = nullptr; // it shows in a picture, whatever covers it on the screen
quint64 g_frame = 0;
quint64 g_arrangement = 1;
bool g_isRunning = false;

int levelOf(const View &view)
{
    int level = 0;
    for (const View *v = view.data().above(); v; v = v->data().above())
        ++level;
    return level;
}

bool canLayOut(const View &view)
{
    return view.data().layoutDue && view.data().layoutFrame != g_frame;
}

// Only its first refresh tells what a view holds and how far it reaches, so that one waits behind no cover.
bool isMarkedAgain(const QPointer<View> &view)
{
    return view && view->data().refreshDue && view->data().refreshFrame > 0 && !isHiddenSomewhere(*view);
}

// What a clipping view cuts off changes with each frame of such an animation.
bool isBeingResized(const View *view)
{
    const std::vector<Run> &runs = view->data().runs;
    return std::any_of(runs.begin(), runs.end(),
                       [](const Run &run) { return run.isMoving() && run.animation.key == Key::Bounds; });
}

// The search walks through all views, so one that is marked again and again, such as a clock, is sought once for each
// arrangement.
void findCovered()
{
    Views marked;
    std::copy_if(g_listed.begin(), g_listed.end(), std::back_inserter(marked), isMarkedAgain);
    if (marked.empty())
        g_covered.clear();
    else if (std::any_of(Motions::views().begin(), Motions::views().end(), isBeingResized))
        ++g_arrangement;
    if (std::all_of(marked.begin(), marked.end(),
                    [](const QPointer<View> &view) { return view->data().coverSought == g_arrangement; }))
        return;
    g_covered = coveredViews(g_pictured);
    for (const QPointer<View> &view : marked)
        view->data().coverSought = g_arrangement;
}

bool wantsRefresh(const View &view)
{
    const View::Data &data = view.data();
    return data.refreshDue && !isHiddenSomewhere(view) && (data.refreshFrame == 0 || !g_covered.contains(&view));
}

bool canRefresh(const View &view)
{
    return view.data().refreshFrame != g_frame && wantsRefresh(view);
}

// Parents first, else in the order of marking.
Views dueOf(const Views &views, bool (*isDue)(const View &))
{
    std::vector<std::pair<int, QPointer<View>>> due;
    for (const QPointer<View> &view : views)
        if (view && isDue(*view))
            due.emplace_back(levelOf(*view), view);
    std::stable_sort(due.begin(), due.end(), [](const auto &a, const auto &b) { return a.first < b.first; });
    Views sorted;
    for (const auto &[level, view] : due)
        sorted.push_back(view);
    return sorted;
}

void runLayouts()
{
    while (!g_layouts.empty()) {
        for (const QPointer<View> &view : dueOf(std::exchange(g_layouts, {}), canLayOut)) {
            if (!view || !canLayOut(*view))
                continue;
            view->data().layoutDue = false;
            view->data().layoutFrame = g_frame;
            view->layout();
        }
    }
}

void refresh(const QPointer<View> &view)
{
    View::Data &data = view->data();
    const QRectF part = data.refreshAll ? view->bounds() : data.refreshPart;
    data.refreshDue = data.refreshAll = false;
    data.refreshPart = {};
    data.refreshFrame = g_frame;
    data.isRefreshing = true;
    Damage::drawn(*view, part); // one that had to wait was painted meanwhile
    view->refresh(part);
    if (view)
        view->data().isRefreshing = false;
}

void runAll()
{
    ++g_frame;
    g_layouts = g_listed;
    runLayouts();
    for (;;) {
        findCovered(); // anew, since a refresh may take a cover away
        const Views due = dueOf(g_listed, canRefresh);
        if (due.empty())
            return;
        for (const QPointer<View> &view : due) {
            if (view && canRefresh(*view))
                refresh(view);
            runLayouts();
        }
    }
}

// Views that left the screen keep what is due until they come back.
void dropGone()
{
    std::erase_if(g_listed, [](const QPointer<View> &view) {
        const bool isGone = !view || !isOnScreen(*view);
        if (view && isGone)
            view->data().isListed = false;
        return isGone;
    });
}

} // namespace

void Frame::run()
{
    if (g_isRunning || g_listed.empty())
        return;
    dropGone();
    g_isRunning = true;
    runAll();
    g_isRunning = false;

    bool isMoreVisible = false;
    std::erase_if(g_listed, [&](const QPointer<View> &view) {
        if (!view)
            return true;
        View::Data &data = view->data();
        data.isListed = data.layoutDue || data.refreshDue;
        isMoreVisible |= data.layoutDue || wantsRefresh(*view);
        return !data.isListed;
    });
    // What was marked again waits for the next frame.
    static Calls calls;
    calls.cancel("frame");
    if (isMoreVisible)
        calls.every(
            1 / 60., [] { calls.cancel("frame"); }, "frame");
}

void Frame::runInside(View &top)
{
    if (g_isRunning)
        return;
    if (isOnScreen(top)) {
        if (&top != &Screen::root() && !g_covered.isEmpty()) {
            g_pictured = &top;
            rearranged();
            run();
            g_pictured = nullptr;
            rearranged();
        }
        return;
    }
    dropGone();
    const Views others = std::exchange(g_listed, {});
    addAll(top);
    g_isRunning = true;
    runAll();
    g_isRunning = false;
    for (const QPointer<View> &view : std::exchange(g_listed, others))
        if (view)
            view->data().isListed = false;
}

void Frame::add(View &view)
{
    if (g_isRunning && view.data().layoutDue)
        g_layouts.emplace_back(&view);
    if (view.data().isListed)
        return;
    view.data().isListed = true;
    g_listed.emplace_back(&view);
    if (!Turn::isUnderWay())
        Timeline::instance().requestTurn();
}

void Frame::rearranged()
{
    ++g_arrangement;
}

quint64 Frame::arrangement()
{
    return g_arrangement;
}

void Frame::addAll(View &top)
{
    const View::Data &data = top.data();
    if (data.layoutDue || data.refreshDue)
        add(top);
    if (data.mask)
        addAll(*data.mask);
    for (View *view : data.views)
        addAll(*view);
}

} // namespace plat
