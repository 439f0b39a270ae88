/*
 * Brackets one event with a depth counter and collects objects that are deleted after it. Only the
 * outermost Turn acts at its end: bin, frame, bin again, painting, and last the Timeline. The
 * depth stays 1 during that work, so a Turn begun by it just nests.
 */
#include "platform/core/Turn.h"

#include "platform/core/Timeline.h"
#include "platform/screen/Window.h"
#include "platform/view/Frame.h"

#include <utility>
#include <vector>

namespace plat {

namespace {

int g_depth = 0;

std::vector<std::shared_ptr<void>> &bin()
{
    static auto *bin = new std::vector<std::shared_ptr<void>>; // outlives the static objects that hold views
    return *bin;
}

bool emptyBin()
{
    const bool wasFull = !bin().empty();
    // What is destroyed here may discard more, so the bin is swapped out before it is cleared,
    // until nothing new comes.
    while (!bin().empty())
        std::exchange(bin(), {}).clear();
    return wasFull;
}

} // namespace

Turn::Turn()
{
    if (++g_depth > 1)
        return;
    Timeline::instance().turnBegins();
}

Turn::~Turn()
{
    if (g_depth == 1) {
        emptyBin();
        Frame::run();
        if (emptyBin()) // the last words of what went may have changed others
            Timeline::instance().requestTurn();
        Window::paintChanges();
    }
    if (--g_depth == 0)
        Timeline::instance().turnEnded();
}

bool Turn::isUnderWay()
{
    return g_depth > 0;
}

bool Turn::isDiscarded(const void *object)
{
    return std::any_of(bin().begin(), bin().end(), [object](const auto &other) { return other.get() == object; });
}

void Turn::discard(std::shared_ptr<void> object)
{
    bin().push_back(std::move(object));
    if (!isUnderWay())
        Timeline::instance().requestTurn();
}

} // namespace plat
