#include "support/Held.h"

#include "foundation/dialogs/VxWaitView.h"
#include "platform/core/Clock.h"
#include "platform/core/Timeline.h"
#include "platform/screen/Screen.h"
#include "platform/view/View.h"

#include <QCoreApplication>
#include <QDir>
#include <QThread>
#include <QThreadPool>

#include <atomic>

extern quintptr qtHookData[]; // where Qt lets tools hear of each object that comes and goes

namespace {

std::atomic<qint64> g_objects = 0;

[[maybe_unused]] const bool g_isCounting = [] {
    static constexpr int added = 3, removed = 4;
    qtHookData[added] = reinterpret_cast<quintptr>(+[](QObject *) { ++g_objects; });
    qtHookData[removed] = reinterpret_cast<quintptr>(+[](QObject *) { --g_objects; });
    return true;
}();

// The connections that the network keeps to one server, also when that has refused them. They come and go in their own
// time.
constexpr int g_connections = 6;

const QString g_qtObjects = "objects of Qt, all views and replies among them", g_openFiles = "open files";

// Counts views by class, so that a failure tells which ones stay.
void countViews(const plat::View &view, Counts &counts)
{
    ++counts[QStringLiteral("views on the screen: ") + typeid(view).name()];
    for (const plat::View *inside : view.views())
        countViews(*inside, counts);
}

qint64 openFiles()
{
    return QDir("/proc/self/fd").entryList(QDir::AllEntries | QDir::System | QDir::NoDotAndDotDot).size();
}

// The web engine keeps a changing number of objects and files of its own. There only a long run shows a small loss.
qint64 playOf(const QString &name)
{
    QFile loaded("/proc/self/maps");
    const bool hasWebEngine = loaded.open(QIODevice::ReadOnly) && loaded.readAll().contains("WebEngineCore");
    return hasWebEngine && (name == g_qtObjects || name == g_openFiles) ? 40 : 0;
}

QStringList difference(const Counts &before, const Counts &after)
{
    QStringList names;
    for (const auto &[name, count] : after.asKeyValueRange()) {
        if (count > before[name] && count > before[name] + playOf(name))
            names << QStringLiteral("%1: %2 before, %3 after").arg(name).arg(before[name]).arg(count);
    }
    return names;
}

} // namespace

Counts countHeld()
{
    const int busy = VxWaitView::sharedInstance()->count(); // first, since asking makes its views
    Counts counts{{g_qtObjects, g_objects},
                  {"timers", qint64(plat::Timeline::instance().callCount())},
                  {"requests", plat::Clock::isBusy()},
                  {"busy indicators", busy},
                  {g_openFiles, openFiles()}};
    countViews(plat::Screen::root(), counts);
    return counts;
}

void clearUp()
{
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QThreadPool::globalInstance()->waitForDone(); // ends its idle threads
}

QStringList grown(const Counts &before, const std::function<Counts()> &count)
{
    QStringList names = difference(before, count());
    for (int i = 0; i < 50 && !names.isEmpty(); ++i) {
        QThread::msleep(100);
        clearUp();
        names = difference(before, count());
    }
    return names;
}

QStringList leftBehind(const std::function<void()> &work)
{
    const auto workAndClearUp = [&work] {
        work();
        clearUp();
    };
    clearUp();
    Counts before = countHeld();
    workAndClearUp();
    QStringList left = difference(before, countHeld());
    for (int i = 0; i <= g_connections && !left.isEmpty(); ++i) {
        before = countHeld();
        workAndClearUp();
        left = grown(before);
    }
    return left;
}
