#pragma once

#include <QtGlobal>

#include <functional>

namespace plat {

// The only source of time and of later calls. In the app it follows real time.
class Clock
{
public:
    static double now();                          // seconds since the start
    static void stop();                           // from now on the clock moves by step() alone
    static void step(double seconds);             // runs all that falls due on the way, in order of time
    static bool isBusy();                         // a request, a web page or work of another thread is under way
    static bool isWaiting();                      // a later call is due once; repeating ones don't count
    static void post(std::function<void()> call); // from any thread: runs on the main thread at the next pass
    static void sleep(double seconds);            // blocks; nothing else runs meanwhile

    // Held by each request, web page or thread while its answer is awaited: isBusy() is true meanwhile.
    class Work
    {
    public:
        Work();
        ~Work();
        Q_DISABLE_COPY(Work)
    };

    // Held by a scroll view while a finger drags it: calls that don't run during drags wait for its end.
    class Drag
    {
    public:
        Drag();
        ~Drag();
        Q_DISABLE_COPY(Drag)
    };
};

} // namespace plat
