#include "support/TestCase.h"

#include "foundation/RuntimeClasses.h"
#include "platform/Program.h"

#include <QTest>

#include <vector>

namespace {

std::vector<std::function<std::unique_ptr<QObject>()>> &cases()
{
    static std::vector<std::function<std::unique_ptr<QObject>()>> all;
    return all;
}

} // namespace

// The web engine stumbles over these checks itself.
extern "C" const char *__asan_default_options()
{
    return "new_delete_type_mismatch=0";
}

extern "C" const char *__lsan_default_suppressions()
{
    return "leak:libQt6WebEngineCore\nleak:libfontconfig\nleak:libavutil\n";
}

TestCase::TestCase(std::function<std::unique_ptr<QObject>()> make)
{
    cases().push_back(std::move(make));
}

int main(int argc, char **argv)
{
    const plat::Program program(argc, argv, false);
    registerFoundationClasses();

    int failed = cases().empty();
    for (const auto &make : cases())
        failed += QTest::qExec(make().get(), argc, argv);
    return failed != 0;
}
