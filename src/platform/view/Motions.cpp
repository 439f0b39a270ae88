/*
 * Keeps the list of views that have runs, finds the moment at which the next run starts or ends,
 * and calls its handler then. The runs themselves lie in the data of their view, and next() keeps
 * the time it found until runNext() or timesChanged() drops it. runBlock() sets the present block;
 * while its changes are made, View::change() reports to changed(), which turns a new value into a
 * run that the block counts. The block reports to `done` when its own time and its runs are over,
 * unless forget() has cleared `done`.
 */
#include "platform/view/Motions.h"

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Timeline.h"
#include "platform/view/Damage.h"
#include "platform/view/Geometry.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <optional>

namespace plat {

// What the changes inside one animate() have in common.
struct BlockRun
{
    Block times;
    std::function<void(bool)> done;
    int left = 1; // runs that have not ended, and the time of the block itself
    bool isWhole = true;
};

namespace {

std::vector<View *> g_views; // views that have runs
std::optional<qint64> g_next;
quint64 g_serial = 0;
std::shared_ptr<BlockRun> g_block; // while its changes are made
bool g_isStill = false;

// A view's own time runs behind the clock by all pauses above it.
qint64 localTimeAt(const View &view, qint64 now)
{
    const View::Data &data = view.data();
    if (const View *above = data.above())
        now = localTimeAt(*above, now);
    // pausedAt is in the view's own time already, so in a pause the time from above does not
    // count. Without one, at clock time 1000, after pauses of 200 above and 300 here, the view
    // above is at 800 and this one at 500.
    return data.isPaused ? data.pausedAt : now - data.pausedTime;
}

bool isPaused(const View &view)
{
    for (const View *v = &view; v; v = v->data().above())
        if (v->data().isPaused)
            return true;
    return false;
}

QString blockName(Key key)
{
    // One name for each key, so that a second change of the same key replaces the run of the
    // first.
    return "=" + QString::number(int(key));
}

void leave(const std::shared_ptr<BlockRun> &block, bool isWhole)
{
    if (!block)
        return;
    // One run that was stopped early is enough to make the block report false.
    block->isWhole &= isWhole;
    // `done` is taken out before it is called, so it cannot be called twice.
    if (--block->left == 0 && block->done)
        std::exchange(block->done, {})(block->isWhole);
}

} // namespace

// The start or the end of one run.
struct Motions::Event
{
    qint64 time = Run::never;
    View *view = nullptr;
    quint64 serial = 0;
};

Motions::Event Motions::nextEvent()
{
    Event first;
    for (View *view : g_views) {
        if (isPaused(*view))
            continue;
        // Paused views are skipped above, so this is the sum of the pauses so far. With 300 of
        // them, a run that begins at 1000 in the view's time is due at clock time 1300.
        const qint64 behind = -localTimeAt(*view, 0);
        for (const Run &run : view->data().runs) {
            const qint64 local = run.started ? run.end() : run.begin;
            // Run::never is the largest qint64, and adding `behind` to it could overflow.
            if (run.ended || local == Run::never)
                continue;
            const qint64 time = local + behind;
            if (time < first.time || (time == first.time && run.serial < first.serial))
                first = {time, view, run.serial};
        }
    }
    return first;
}

qint64 Motions::next()
{
    if (!g_next)
        g_next = nextEvent().time;
    return *g_next;
}

void Motions::runNext()
{
    const Event event = nextEvent();
    g_next.reset();
    if (!event.view)
        return;
    std::vector<Run> &runs = event.view->data().runs;
    const auto run =
        std::find_if(runs.begin(), runs.end(), [&](const Run &candidate) { return candidate.serial == event.serial; });
    Damage::placed(*event.view);
    Damage::drawn(*event.view);
    if (!run->started) {
        run->started = true;
        if (const auto tell = run->animation.onStart)
            tell();
        return;
    }
    run->ended = true;
    // Both are copied, because the run may be erased below and the handler, which comes last, may
    // change the list of runs itself.
    const auto tell = run->animation.onEnd;
    const auto block = run->block;
    // The run of a block can go at its end, as the view's own state has held the final value since
    // the change. Another run with a `keep` stays in the list, marked as ended.
    if (run->animation.keep == Keep::Nothing || block) {
        runs.erase(run);
        if (runs.empty())
            std::erase(g_views, event.view);
    }
    leave(block, true);
    if (tell)
        tell();
}

bool Motions::anyMoves()
{
    return std::any_of(g_views.begin(), g_views.end(), [](const View *view) {
        return isMoving(*view) && isOnScreen(*view) && !isHiddenSomewhere(*view);
    });
}

const std::vector<View *> &Motions::views()
{
    return g_views;
}

qint64 Motions::localTime(const View &view)
{
    return localTimeAt(view, Timeline::instance().frameTime());
}

bool Motions::isMoving(const View &view)
{
    const std::vector<Run> &runs = view.data().runs;
    return std::any_of(runs.begin(), runs.end(), [](const Run &run) { return run.isMoving(); }) && !isPaused(view);
}

bool Motions::isMovingInside(const View &view)
{
    const View::Data &data = view.data();
    const auto moves = [](const View *inner) { return isMoving(*inner) || isMovingInside(*inner); };
    return data.isAlive || (data.mask && moves(data.mask.get())) ||
           std::any_of(data.views.begin(), data.views.end(), moves);
}

void Motions::add(View &view, Run run)
{
    // Keeps at most one run per name. This may empty the list and take the view out of g_views, so
    // the check for an empty list has to follow it.
    stop(view, run.name);
    Damage::placed(view);
    if (view.data().runs.empty())
        g_views.push_back(&view);
    run.begin = localTimeAt(view, Timeline::instance().now()) + Timeline::micros(run.animation.delay);
    run.serial = ++g_serial;
    view.data().runs.push_back(std::move(run));
    timesChanged();
}

void Motions::stop(View &view, const QString &name)
{
    std::vector<Run> &runs = view.data().runs;
    const auto run = std::find_if(runs.begin(), runs.end(), [&](const Run &r) { return r.name == name; });
    if (run == runs.end())
        return;
    Damage::placed(view);
    Damage::drawn(view);
    const auto block = run->block;
    runs.erase(run);
    if (runs.empty())
        std::erase(g_views, &view);
    timesChanged();
    // The block still counts the run that was just erased. If it is the last thing counted,
    // leave() would call `done` in the middle of the caller's change, so that call is put off.
    if (!block)
        return;
    if (block == g_block)
        --block->left; // a second change in the same block takes over nothing
    else if (block->left > 1)
        leave(block, false);
    else // the block's time is over, but a pause had held this change back
        Clock::post([block] { leave(block, false); });
}

void Motions::forget(View &view)
{
    if (view.data().runs.empty())
        return;
    for (const Run &run : view.data().runs)
        if (run.block)
            run.block->done = {};
    std::erase(g_views, &view);
    timesChanged();
}

void Motions::timesChanged()
{
    g_next.reset();
    placesChanged();
    Timeline::instance().wake();
}

void Motions::runBlock(const Block &block, const std::function<void()> &changes, std::function<void(bool)> done)
{
    const auto run = std::make_shared<BlockRun>(BlockRun{block, std::move(done)});
    if (g_isStill)
        run->times = {0, 0};
    // The outer block comes back after the changes, so blocks can be nested.
    const auto outer = std::exchange(g_block, run);
    changes();
    g_block = outer;
    static Calls calls;
    calls.after(run->times.delay + run->times.duration, [run] { leave(run, true); });
}

void Motions::runStill(const std::function<void()> &changes)
{
    const bool before = std::exchange(g_isStill, true);
    changes();
    g_isStill = before;
}

void Motions::changed(View &view, Key key, const Value &shownBefore)
{
    // Here the new value shows at once. A run that an earlier block made for this key has to go,
    // or it would still cover that value.
    if (!g_block || g_isStill) {
        if (!view.data().runs.empty())
            stop(view, blockName(key));
        return;
    }
    Run run;
    run.name = blockName(key);
    // Starting from the value that was shown avoids a jump when an earlier run was still under
    // way. The state holds the new value already, so StartAndEnd is needed to show the old one
    // during the delay.
    run.animation = {.key = key,
                     .from = shownBefore,
                     .to = valueOf(view.state(), key),
                     .duration = g_block->times.duration,
                     .delay = g_block->times.delay,
                     .curve = g_block->times.curve,
                     .keep = Keep::StartAndEnd};
    run.block = g_block;
    add(view, std::move(run));
    ++g_block->left;
}

} // namespace plat
