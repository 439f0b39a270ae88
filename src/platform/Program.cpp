#include "platform/Program.h"

#include <QApplication>

#include <sys/resource.h>
#include <unistd.h>

namespace plat {

namespace {

void setWhenMissing(const char *name, const char *value)
{
    if (!qEnvironmentVariableIsSet(name))
        qputenv(name, value);
}

} // namespace

Program::Program(int &count, char **words, bool hasWindow)
{
    const rlimit stack{64 << 20, 64 << 20}; // scripts may call 1,700 functions deep
    setrlimit(RLIMIT_STACK, &stack);

    if (!hasWindow) {
        qunsetenv("DISPLAY");
        setWhenMissing("QT_QPA_PLATFORM", "offscreen");
    }
    setWhenMissing("QT_QUICK_BACKEND", "software"); // else a changed web page does not reach the screen
    setWhenMissing("QT_MEDIA_BACKEND", "ffmpeg");
    setWhenMissing("QT_XCB_GL_INTEGRATION", "none");
    setWhenMissing("QT_FONT_DPI", "96");
    if (geteuid() == 0)
        setWhenMissing("QTWEBENGINE_DISABLE_SANDBOX", "1");
    QApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // the web library, which loads late, needs it
    m_pApplication = std::make_unique<QApplication>(count, words);
}

Program::~Program() = default;

int Program::run()
{
    return QApplication::exec();
}

} // namespace plat
