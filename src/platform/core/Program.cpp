#include "platform/core/Program.h"

#include "platform/core/Clock.h"
#include "platform/core/Turn.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QThread>

#include <cstdio>
#include <cstdlib>
#include <sys/resource.h>
#include <unistd.h>

namespace plat {

namespace {

void setWhenMissing(const char *name, const char *value)
{
    if (!qEnvironmentVariableIsSet(name))
        qputenv(name, value);
}

bool g_hasWindow = false;
QtMessageHandler g_usualMessages = nullptr;

// Qt aborts when it finds no display, and advises to install the program anew. It also warns at each start that there
// is no OpenGL, which QT_XCB_GL_INTEGRATION has switched off.
void hearOfTheDisplay(QtMsgType type, const QMessageLogContext &context, const QString &text)
{
    if (text.startsWith("QXcbIntegration: Cannot create platform OpenGL context"))
        return;
    if (type != QtFatalMsg)
        return g_usualMessages(type, context, text);
    std::fputs("No window can be opened: there is no display, or the one that DISPLAY names does not answer.\n",
               stderr);
    std::_Exit(1);
}

} // namespace

Program::Program(int &count, char **words, bool hasWindow)
{
    g_hasWindow = hasWindow;
    const rlimit stack{64 << 20, 64 << 20}; // scripts may call 1,700 functions deep
    setrlimit(RLIMIT_STACK, &stack);

    if (!hasWindow) {
        qunsetenv("DISPLAY");
        setWhenMissing("QT_QPA_PLATFORM", "offscreen");
        setWhenMissing("QT_FONT_DPI", "96"); // a window is as large as the desktop wants it
    }
    setWhenMissing("QT_QUICK_BACKEND", "software"); // else a changed web page does not reach the screen
    // Else a new page drops its first taps, and what a shared worker asks for passes by the filter of its page.
    qputenv("QTWEBENGINE_CHROMIUM_FLAGS",
            qgetenv("QTWEBENGINE_CHROMIUM_FLAGS") + " --allow-pre-commit-input --disable-shared-workers");
    setWhenMissing("QT_MEDIA_BACKEND", "ffmpeg");
    setWhenMissing("QT_XCB_GL_INTEGRATION", "none");
    if (geteuid() == 0)
        setWhenMissing("QTWEBENGINE_DISABLE_SANDBOX", "1");
    QApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // the web library, which loads late, needs it
    if (hasWindow)
        g_usualMessages = qInstallMessageHandler(hearOfTheDisplay);
    m_pApplication = std::make_unique<QApplication>(count, words);
    if (hasWindow)
        qInstallMessageHandler(g_usualMessages);
}

Program::~Program()
{
    const Turn turn; // frees what went with the last event
}

int Program::run()
{
    return QApplication::exec();
}

bool Program::hasWindow()
{
    return g_hasWindow;
}

void Program::settle(double seconds)
{
    const QDeadlineTimer end(qint64(1000 * seconds));
    do {
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
        Clock::step(0);
        QThread::msleep(1);
    } while (Clock::isBusy() && !end.hasExpired());
    Clock::step(0); // for what came in during the last pass
}

} // namespace plat
