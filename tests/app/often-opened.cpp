#include "Driver.h"
#include "SampleRun.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "host/ModelViewController.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/VideoView.h"
#include "platform/controls/WebView.h"
#include "platform/core/Program.h"
#include "support/Held.h"
#include "support/Loopback.h"

#include <QFile>
#include <QThread>

#include <set>

#include <malloc.h>
#include <unistd.h>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

// often-opened [ROUNDS [APP]]: in each round a user opens every form of a sample app, works in it and closes it. After
// the last round the program must hold no more than after the first ones. Without APP, each app gets a run of its own.
namespace {

qint64 heapBytes()
{
    if (__sanitizer_get_current_allocated_bytes)
        return qint64(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 heap = mallinfo2();
    return qint64(heap.uordblks + heap.hblkhd);
}

qint64 residentBytes()
{
    QFile pages("/proc/self/statm");
    return pages.open(QIODevice::ReadOnly) ? pages.readAll().split(' ').value(1).toLongLong() * getpagesize() : 0;
}

// Takes the steps, and keeps an eye on what they bring to life.
class User
{
public:
    // The program comes to rest after each step.
    void makeRound(const QStringList &steps)
    {
        m_driver.run("wait");
        for (const QString &step : steps) {
            if (!m_driver.run(step) || !m_driver.run("wait"))
                qFatal("%s: %s", qPrintable(step), qPrintable(m_driver.fault()));
            watch();
        }
        clearUp();
        pages += m_pages.size();
        films += m_films.size();
        m_pages.clear();
        m_films.clear();
        for (Watched *watched : {&m_screens, &m_documents, &m_apps})
            std::erase_if(*watched, [](const auto &object) { return object.expired(); });
    }

    // All that must not grow.
    Counts count() const
    {
        Counts counts = countHeld();
        counts["forms"] = qint64(m_screens.size());
        counts["documents"] = qint64(m_documents.size());
        counts["running apps"] = qint64(m_apps.size());
        return counts;
    }

    int opened = 0;
    qint64 pages = 0; // of the web engine
    qint64 films = 0;

private:
    using Watched = std::set<std::weak_ptr<const void>, std::owner_less<>>;

    void watchViews(const plat::View &view)
    {
        if (dynamic_cast<const plat::WebView *>(&view))
            m_pages << &view;
        if (dynamic_cast<const plat::VideoView *>(&view))
            m_films << &view;
        for (const plat::View *inside : view.views())
            watchViews(*inside);
    }
    void watch()
    {
        watchViews(plat::Screen::root());
        ModelViewController *form = VeltraViewController::frontForm();
        if (!form || !m_screens.insert(form->weak_from_this()).second)
            return;
        ++opened;
        m_documents.insert(form->vudirERer());
        m_apps.insert(form->vudirERer()->appSetting()->weak_from_this());
        plat::Screen::picture(); // drawing fills stores of its own
    }

    Driver m_driver;
    Watched m_screens, m_documents, m_apps;
    QSet<const plat::View *> m_pages, m_films;
};

// The smallest heap of some seconds: the web engine keeps a closed page for two, and Qt holds some hundred kB for a
// moment.
qint64 heapAtRest()
{
    qint64 least = std::numeric_limits<qint64>::max();
    for (int i = 0; i < 25; ++i) {
        QThread::msleep(100);
        clearUp();
        least = qMin(least, heapBytes());
    }
    return least;
}

bool growsIn(int rounds, User &user, SampleRun &run)
{
    const qint64 heapBefore = heapAtRest();
    const Counts before = user.count();
    user.opened = 0;
    user.pages = 0;
    user.films = 0;
    for (int i = 1; i <= rounds; ++i) {
        user.makeRound(run.steps);
        run.forgetRequests();
        if (i % qMax(1, rounds / 10) == 0)
            std::printf("%6d forms: heap %lld kB, resident %lld kB\n", user.opened, heapBytes() / 1000,
                        residentBytes() / 1000);
        std::fflush(stdout);
    }

    const qint64 growth = heapAtRest() - heapBefore;
    const QStringList stayed = grown(before, [&user] { return user.count(); });
    const Counts after = user.count();
    for (const QString &name : after.keys())
        std::printf("%6lld before, %6lld after: %s\n", before[name], after[name], qPrintable(name));
    std::printf("The heap has grown by %lld bytes, with %lld web pages and %lld films\n", growth, user.pages,
                user.films);
    // Stores fill up to a limit, ever more slowly. The web engine keeps some 4 kB of every page that it has made, and Qt
    // the 33 kB through which it has read a film.
    return !stayed.isEmpty() || growth > 200'000 + 50 * rounds + 5'000 * user.pages + 34'000 * user.films;
}

} // namespace

int main(int count, char **words)
{
    keepToLoopback();
    const plat::Program program(count, words, false);
    const int rounds = count > 1 ? atoi(words[1]) : 3;
    if (count < 3) {
        QList<QStringList> commands;
        for (const QString &id : SampleRun::ids())
            commands << QStringList{QString::number(rounds), id};
        return !SampleRun::startEach(commands);
    }
    SampleRun run(words[2]);

    User user;
    for (int i = 0; i < 2; ++i) // fonts, pictures and the network are loaded when they are first used
        user.makeRound(run.steps);
    // What is loaded later than that makes some series of rounds grow, more of them on a busy machine; what is lost, each
    // one.
    constexpr int most = 5;
    int series = 0;
    while (series < most && growsIn(rounds, user, run))
        ++series;
    return series == most;
}
