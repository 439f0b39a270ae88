#include "platform/core/Turn.h"

#include "platform/core/Timeline.h"
#include "platform/screen/Window.h"
#include "platform/view/Frame.h"

#include <QElapsedTimer>

#include <utility>
#include <vector>

namespace plat {

namespace {

constexpr qint64 kStall = 400; // milliseconds after which the user sees that the program is waiting

int g_depth = 0;
QElapsedTimer g_sinceBegin; // of the outermost turn

std::vector<std::shared_ptr<void>> &bin()
{
    static auto *bin = new std::vector<std::shared_ptr<void>>; // outlives the static objects that hold views
    return *bin;
}

bool emptyBin()
{
    const bool wasFull = !bin().empty();
    while (!bin().empty())
        std::exchange(bin(), {}).clear();
    return wasFull;
}

} // namespace

Turn::Turn()
{
    if (++g_depth > 1)
        return;
    g_sinceBegin.start();
    Timeline::instance().turnBegins();
}

Turn::~Turn()
{
    if (g_depth == 1) {
        emptyBin();
        Frame::run();
        if (emptyBin()) // the last words of what went may have changed others
            Timeline::instance().requestTurn();
        if (g_sinceBegin.hasExpired(kStall))
            Window::dropWaitingClicks();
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
