/*
 * Counts how deeply turns are nested and keeps discarded objects alive until the outermost one
 * ends. That end deletes them, runs a frame, deletes what the frame discarded, and then has the
 * windows paint. Depth and bin are plain globals without a lock, so turns and discards belong on
 * one thread.
 */
#include "platform/Turn.h"

#include "platform/Frame.h"
#include "platform/Timeline.h"
#include "platform/Window.h"

#include <utility>
#include <vector>

namespace plat {

namespace {

int g_depth = 0;
std::vector<std::shared_ptr<void>> g_bin;

void emptyBin()
{
    // A destructor may discard further objects. The exchange moves the full vector out first, so
    // these land in the new g_bin instead of the one being cleared, and the loop goes on until
    // nothing is added.
    while (!g_bin.empty())
        std::exchange(g_bin, {}).clear();
}

} // namespace

Turn::Turn()
{
    ++g_depth;
}

Turn::~Turn()
{
    // The depth stays at 1 throughout, so isUnderWay() holds during the frame and a Turn begun in
    // it only goes to 2 and back, without starting another frame.
    if (g_depth == 1) {
        emptyBin();
        Frame::run();
        emptyBin();
        Window::paintChanges();
    }
    if (--g_depth == 0)
        Timeline::instance().turnEnded();
}

bool Turn::isUnderWay()
{
    return g_depth > 0;
}

void Turn::discard(std::shared_ptr<void> object)
{
    g_bin.push_back(std::move(object));
    // With no turn under way, nothing would come to empty the bin, so one is requested.
    if (!isUnderWay())
        Timeline::instance().requestTurn();
}

} // namespace plat
