#pragma once

#include <QtGlobal>

#include <memory>

namespace plat {

// One event or later call. Nothing else begins before it has ended; then what it threw away is deleted, and a frame
// follows. Whoever hears of something from Qt, by a signal or an event, begins one.
class Turn
{
public:
    Turn();
    ~Turn();
    Q_DISABLE_COPY(Turn)
    static bool isUnderWay();
    static void discard(std::shared_ptr<void> object); // deleted after the present event
    static bool isDiscarded(const void *object);
};

} // namespace plat
