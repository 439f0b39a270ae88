/*
 * Logs each call; now() answers 0, isBusy() false, post() drops its function without running it,
 * and sleep() returns at once.
 */
#include "platform/Clock.h"

#include "platform/NotBuilt.h"

namespace plat {

double Clock::now()
{
    notBuilt("Clock::now");
    return {};
}

void Clock::stop()
{
    notBuilt("Clock::stop");
}

void Clock::step(double)
{
    notBuilt("Clock::step");
}

bool Clock::isBusy()
{
    notBuilt("Clock::isBusy");
    return {};
}

void Clock::post(std::function<void()>)
{
    notBuilt("Clock::post");
}

void Clock::sleep(double)
{
    notBuilt("Clock::sleep");
}

} // namespace plat
