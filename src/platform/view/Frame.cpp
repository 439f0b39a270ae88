/*
 * Works off what is due in views: add lists a view, and run lays out and refreshes the listed
 * ones. The first layouts come before the refreshes, and layouts that a refresh causes run before
 * the next view is refreshed. The number in g_frame, stamped into a view as it is served, keeps it
 * from a second turn in the same pass; what is marked again stays listed. runInside does the same
 * for a tree off the screen, with the other listed views set aside.
 */
#include "platform/view/Frame.h"

#include "platform/core/Calls.h"
#include "platform/core/Timeline.h"
#include "platform/core/Turn.h"
#include "platform/view/Damage.h"
#include "platform/view/Geometry.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <functional>

namespace plat {

namespace {

using Views = std::vector<QPointer<View>>;

Views g_listed;  // views with something due
Views g_layouts; // views whose layout has become due in the running frame
quint64 g_frame = 0;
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

// A hidden view keeps its refresh due and stays listed until it is shown.
bool wantsRefresh(const View &view)
{
    return view.data().refreshDue && !isHiddenSomewhere(view);
}

bool canRefresh(const View &view)
{
    return view.data().refreshFrame != g_frame && wantsRefresh(view);
}

// Parents first, else in the order of marking.
Views dueOf(const Views &views, bool (*isDue)(const View &))
{
    // Levels are taken before any handler can change the tree. Levels 2, 0, 2 become 0, 2, 2, the
    // earlier marked 2 still ahead.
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
        // The list is emptied first, since a layout may lead to Frame::add, which appends to it;
        // the next round takes those.
        for (const QPointer<View> &view : dueOf(std::exchange(g_layouts, {}), canLayOut)) {
            // Checked again: an earlier layout may have deleted the view, and one listed twice
            // already bears this frame's number.
            if (!view || !canLayOut(*view))
                continue;
            // Cleared before the call, so that a mark set during layout() survives for the next
            // frame.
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
    Damage::drawn(*view, part); // a view that had to wait was painted meanwhile
    view->refresh(part);
    // The handler may have deleted the view, so `data` must not be used from here on.
    if (view)
        view->data().isRefreshing = false;
}

void runAll()
{
    ++g_frame;
    g_layouts = g_listed;
    runLayouts();
    for (;;) {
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
        // Else add would take the view for listed when it comes back.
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
    // This call does nothing but cancel itself when it first runs; a refresh due in a hidden view
    // does not start it.
    if (isMoreVisible)
        calls.every(
            1 / 60., [] { calls.cancel("frame"); }, "frame");
}

void Frame::runInside(View &top)
{
    if (g_isRunning || isOnScreen(top))
        return;
    // Also unmarks listed views below `top`, which add would otherwise skip.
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
    // Stands before the check of isListed, since a view already listed may come to need a layout
    // while the frame runs.
    if (g_isRunning && view.data().layoutDue)
        g_layouts.emplace_back(&view);
    if (view.data().isListed)
        return;
    view.data().isListed = true;
    g_listed.emplace_back(&view);
    if (!Turn::isUnderWay())
        Timeline::instance().requestTurn();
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
