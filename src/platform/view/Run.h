#pragma once

#include "platform/view/Motion.h"

#include <QString>

#include <limits>
#include <memory>

namespace plat {

struct BlockRun;

// One animation of a view on its way. Times are microseconds of the view's own time, which stands still in a pause.
struct Run
{
    static constexpr qint64 never = std::numeric_limits<qint64>::max();

    QString name;
    Animation animation;
    qint64 begin = 0;
    quint64 serial = 0;              // order of adding
    bool started = false;            // onStart() has been called
    bool ended = false;              // only its last value is kept
    std::shared_ptr<BlockRun> block; // of animate()

    qint64 end() const; // never: endless
    bool isMoving() const { return started && !ended && animation.key != Key::Nothing; }
    void apply(State &shown, const State &own, qint64 now) const;

private:
    double share(qint64 now) const; // of the way from the first value to the last
};

Value valueOf(const State &state, Key key);

} // namespace plat
