/*
 * Plays a random user on one sample app, or starts such a run for each pair of seed and app. In a
 * single run RandomUser looks at what the screen shows, makes up a step as a line of text and
 * hands it to Driver. Its choices come from a generator seeded anew from the run's seed and the
 * step number. After the last step it must still find its way home and open the app again; failing
 * there ends in qFatal, and a step that hangs is ended by an alarm.
 */
#include "Driver.h"
#include "SampleRun.h"
#include "host/ModelViewController.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Program.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Covering.h"
#include "platform/view/Geometry.h"
#include "platform/view/HostView.h"
#include "support/HostileTexts.h"
#include "support/Loopback.h"

#include <QHashSeed>
#include <QRandomGenerator>

#include <csignal>
#include <unistd.h>

// Being weak, it is null unless a sanitizer is linked in, so it must be tested before the call.
extern "C" [[gnu::weak]] void __sanitizer_print_stack_trace();

// often-touched [SEEDS [FIRST [STEPS]]]: in the hands of a child, who touches whatever shows, each sample app must neither
// crash nor hang, and must open again at the end. A run tells its steps, and the same seed repeats them:
// often-touched APP SEED [STEPS]
namespace {

constexpr unsigned longestStep = 300; // seconds of real time, of which a busy machine needs many

// Runs as a signal handler in the middle of the hanging step. So it uses write and _exit: printf
// or exit could wait for a lock which that step holds.
void endHang(int)
{
    static constexpr char text[] = "This step never ends\n";
    [[maybe_unused]] const ssize_t written = write(STDERR_FILENO, text, sizeof text - 1);
    if (__sanitizer_print_stack_trace)
        __sanitizer_print_stack_trace();
    _exit(1);
}

// A hidden view takes all that is inside it out of the list, even views not hidden themselves.
void addShown(plat::View &view, QList<plat::View *> &shown)
{
    if (view.isHidden())
        return;
    shown << &view;
    for (plat::View *inside : view.views())
        addShown(*inside, shown);
}

class RandomUser
{
public:
    RandomUser(const SampleRun &run, quint32 seed) : m_run(run), m_nSeed(seed) {}

    void play(int steps)
    {
        take("wait");
        for (m_nStep = 1; m_nStep <= steps; ++m_nStep) {
            const quint32 seeds[] = {m_nSeed, quint32(m_nStep)}; // one step more or less does not change all others
            m_random = QRandomGenerator(seeds);
            // A run with an app soon leaves the home screen, while one without mostly stays to
            // touch the screen itself.
            if (isHome() && chance(m_run.hasApp() ? 75 : 5)) {
                openApp();
                continue;
            }
            const QString step = nextStep();
            take(step);
            if (step.startsWith("drag")) {
                // Between drag and lift only steps without a touch of their own may come, as the
                // finger is still down.
                take(nextStepWithFinger());
                take("lift");
            }
            if (!chance(25)) // else the next step meets what has just begun
                take("wait");
            plat::Screen::picture();
        }
    }

    // Whatever has happened, the user gets home and opens the app again.
    void openAgain()
    {
        int tries = 0;
        // The press is tried only at home, and an open alert does not count as home. Every fourth
        // try closes the front form, if there is one, in case going back leads nowhere.
        while (!isHome() || !take("press 설정")) {
            if (++tries > 200)
                qFatal("The app cannot be left");
            if (plat::shownAlert())
                take("answer " + QString::number(below(qMax(1, int(plat::shownAlert()->buttons.size())))));
            else
                take(tries % 4 == 3 && VeltraViewController::frontForm() ? "close" : "back");
            take("wait");
        }
        if (!openApp())
            qFatal("The library does not show the app");
        if (m_run.hasApp() && isHome())
            qFatal("The app does not open again");
    }

private:
    // The step is told before it runs, so that after a crash the last line names the culprit. The
    // alarm is set anew here, so the limit holds for one step and not for the whole run.
    bool take(const QString &step)
    {
        std::fprintf(stderr, "== %d %s\n", m_nStep, qPrintable(step));
        alarm(longestStep);
        const bool isDone = m_driver.run(step);
        alarm(0);
        return isDone;
    }

    bool openApp()
    {
        m_run.install();                    // the user may have removed it
        bool isDone = take("press 스토어"); // the library shows what it found at its opening
        // isDone stands last, so that an earlier failure is remembered but does not keep the later
        // steps from being tried.
        for (const QString &step : QStringList{"press 보관함"} + m_run.start)
            isDone = take("wait") && take(step) && isDone;
        take("wait");
        return isDone;
    }

    static bool isHome()
    {
        return dynamic_cast<VeltraViewController *>(plat::Controller::top()) && !plat::shownAlert();
    }

    // Gives 0 to count - 1, so count must be at least 1. Callers with a list that may be empty,
    // such as an alert's buttons, pass qMax(1, size).
    int below(int count) { return int(m_random.bounded(count)); }
    bool chance(int percent) { return below(100) < percent; }

    QString nextStep()
    {
        if (const plat::Alert *alert = plat::shownAlert(); alert && chance(60))
            return "answer " + QString::number(below(qMax(1, int(alert->buttons.size()))));
        if ((plat::TextBox::focused() || plat::HostView::keyReceiver()) && chance(50))
            return "keys " + text();
        // The bounds add up: 60 in 100 are taps, 6 holds, 14 swipes, 4 drags, and the other 16
        // need no finger. A 63, for example, holds.
        const int kind = below(100);
        if (kind < 60)
            return "tap " + place();
        if (kind < 66)
            return "hold " + place();
        if (kind < 80)
            return "swipe " + way();
        if (kind < 84)
            return "drag " + way();
        return nextStepWithFinger();
    }

    // What can be done while a finger stays on the screen.
    QString nextStepWithFinger()
    {
        // wifi stands twice, so that half of the changes lead to it.
        static const QStringList networks{"none", "mobile", "wifi", "wifi"};
        const int kind = below(100);
        if (kind < 35)
            return "back";
        if (kind < 55)
            return "turn";
        if (kind < 70)
            return "away " + QString::number(below(5000));
        if (kind < 95)
            return "advance " + QString::number(below(3000));
        return "network " + networks[below(int(networks.size()))];
    }

    QString text()
    {
        static const QStringList texts = hostileTexts() + QStringList{"12",         "-3.5",
                                                                      "0",          "99999999999999999999",
                                                                      "2024-02-30", "23:59",
                                                                      "김철수",     "👩‍👩‍👧‍👦é",
                                                                      "Ann",        "\\n",
                                                                      "\\n",        "\\t",
                                                                      "\b",         "\b\b\b\b\b\b\b\b",
                                                                      " ",          QString("long ").repeated(50)};
        return texts[below(int(texts.size()))];
    }

    // Mostly the middle of something that shows, so that menus, buttons and fields are met.
    QPointF point()
    {
        const QRectF screen = plat::Screen::root().bounds();
        const QPointF any(below(int(screen.width())), below(int(screen.height())));
        if (chance(10))
            return any;
        QList<plat::View *> shown;
        addShown(plat::Screen::root(), shown);
        // Views of a third of the screen or more are passed over, as they are mostly background.
        // On 300 by 600 the limit is 60000: a bar of 300 by 100 counts, a page of 300 by 400 does
        // not. After 30 misses any point will do.
        for (int i = 0; i < 30; ++i) {
            const plat::View &view = *shown[below(int(shown.size()))];
            const QSizeF size = view.bounds().size();
            if (!size.isEmpty() && size.width() * size.height() < screen.width() * screen.height() / 3 &&
                isInSight(view))
                return view.map(view.shown().bounds.center(), nullptr);
        }
        return any;
    }

    QString place()
    {
        const QPointF at = point();
        return QString("%1 %2").arg(at.x()).arg(at.y());
    }

    QString way()
    {
        const QPointF from = point();
        // The way is not cut off at the edge: from 100 200, a draw of 50 gives a shift of -250 and
        // ends at 100 -50.
        const QPointF straight = chance(50) ? QPointF(0, below(600) - 300) : QPointF(below(500) - 250, 0);
        const QPointF to = chance(20) ? point() : from + straight;
        return QString("%1 %2 %3 %4").arg(from.x()).arg(from.y()).arg(to.x()).arg(to.y());
    }

    const SampleRun &m_run;
    const quint32 m_nSeed;
    int m_nStep = 0;
    QRandomGenerator m_random;
    Driver m_driver;
};

} // namespace

int main(int count, char **words)
{
    keepToLoopback();
    // Otherwise the order of hashed containers would differ between processes, and the same seed
    // might not repeat its run.
    QHashSeed::setDeterministicGlobalSeed();
    const plat::Program program(count, words, false);
    const QString app = QString::fromLocal8Bit(count > 1 ? words[1] : "1");
    const int seed = count > 2 ? atoi(words[2]) : 1;
    bool isNumber = false;
    // A number as first word asks for many runs: "2 5 100" plays seeds 5 and 6 on each app, with
    // 100 steps each.
    const int seeds = app.toInt(&isNumber);
    const int steps = count > 3 ? atoi(words[3]) : 150;
    if (isNumber) {
        QList<QStringList> commands;
        const QStringList ids = SampleRun::ids();
        for (int i = seed; i < seed + seeds; ++i) {
            for (const QString &id : ids)
                commands << QStringList{id, QString::number(i), QString::number(steps)};
        }
        return !SampleRun::startEach(commands);
    }
    // Must come before the first step sets its alarm, since by default SIGALRM ends the process
    // without this message.
    std::signal(SIGALRM, endHang);
    const SampleRun run(app);
    RandomUser user(run, quint32(seed));
    user.play(steps);
    user.openAgain();
    return 0;
}
