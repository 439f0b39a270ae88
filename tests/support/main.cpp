#include "support/TestCase.h"

#include "foundation/RuntimeClasses.h"

#include <QApplication>
#include <QTest>

#include <vector>

#include <sys/resource.h>

namespace {

std::vector<std::function<std::unique_ptr<QObject>()>> &cases()
{
    static std::vector<std::function<std::unique_ptr<QObject>()>> all;
    return all;
}

void setWhenMissing(const char *name, const char *value)
{
    if (!qEnvironmentVariableIsSet(name))
        qputenv(name, value);
}

} // namespace

// The web engine stumbles over these checks itself.
extern "C" const char *__asan_default_options()
{
    return "new_delete_type_mismatch=0";
}

extern "C" const char *__lsan_default_suppressions()
{
    return "leak:libQt6WebEngineCore\n";
}

TestCase::TestCase(std::function<std::unique_ptr<QObject>()> make)
{
    cases().push_back(std::move(make));
}

int main(int argc, char **argv)
{
    // Scripts may call 1,700 functions deep.
    const rlimit stack{64 << 20, 64 << 20};
    setrlimit(RLIMIT_STACK, &stack);

    qunsetenv("DISPLAY");
    setWhenMissing("QT_QPA_PLATFORM", "offscreen");
    setWhenMissing("QT_QUICK_BACKEND", "software");
    setWhenMissing("QT_MEDIA_BACKEND", "ffmpeg");
    setWhenMissing("QT_XCB_GL_INTEGRATION", "none");
    setWhenMissing("QT_FONT_DPI", "96");
    setWhenMissing("QTWEBENGINE_DISABLE_SANDBOX", "1");
    QApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    QApplication application(argc, argv);
    registerFoundationClasses();

    int failed = cases().empty();
    for (const auto &make : cases())
        failed += QTest::qExec(make().get(), argc, argv);
    return failed != 0;
}
