/*
 * Translates between the seconds of its callers and the microseconds of the one Timeline, which
 * does the work. Only the count of Work objects is kept here.
 */
#include "platform/core/Clock.h"

#include "platform/core/Timeline.h"

#include <atomic>

namespace plat {

namespace {

// Atomic, so that Work may begin and end on different threads.
std::atomic<int> g_works = 0;

} // namespace

double Clock::now()
{
    return Timeline::instance().now() / 1e6;
}

void Clock::stop()
{
    Timeline::instance().stop();
}

void Clock::step(double seconds)
{
    // Even step(0) moves the time on, as the Timeline steps by at least one microsecond.
    Timeline::instance().step(Timeline::micros(seconds));
}

bool Clock::isBusy()
{
    return g_works > 0 || Timeline::instance().hasPosted();
}

bool Clock::isWaiting()
{
    return Timeline::instance().hasSingleCall();
}

void Clock::post(std::function<void()> call)
{
    Timeline::instance().post(std::move(call));
}

void Clock::sleep(double seconds)
{
    Timeline::instance().sleep(Timeline::micros(seconds));
}

Clock::Work::Work()
{
    ++g_works;
}

Clock::Work::~Work()
{
    --g_works;
}

Clock::Drag::Drag()
{
    Timeline::instance().dragBegins();
}

Clock::Drag::~Drag()
{
    Timeline::instance().dragEnds();
}

} // namespace plat
