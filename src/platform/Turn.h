#pragma once

#include <QtGlobal>

#include <memory>

namespace plat {

// One event or later call. Nothing else begins before it has ended; then a frame follows, and what it threw away
// is deleted.
class Turn
{
public:
    Turn();
    ~Turn();
    Q_DISABLE_COPY(Turn)
    static bool isUnderWay();
    static void discard(std::shared_ptr<void> object); // deleted after the present event
};

} // namespace plat
