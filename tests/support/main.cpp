/*
 * Runs the registered test cases one after another: TestCase objects add their makers to a list
 * before main() starts, and main() builds and runs each.
 */
#include "support/TestCase.h"

#include "foundation/archive/RuntimeClasses.h"
#include "platform/core/Program.h"
#include "support/Loopback.h"

#include <QTest>

#include <vector>

namespace {

std::vector<std::function<std::unique_ptr<QObject>()>> &cases()
{
    // Inside the function, so that it exists whichever file's static objects are set up first.
    static std::vector<std::function<std::unique_ptr<QObject>()>> all;
    return all;
}

} // namespace

TestCase::TestCase(std::function<std::unique_ptr<QObject>()> make)
{
    cases().push_back(std::move(make));
}

int main(int argc, char **argv)
{
    keepToLoopback();
    const plat::Program program(argc, argv, false);
    registerFoundationClasses();

    // A program without cases counts as failed.
    int failed = cases().empty();
    for (const auto &make : cases())
        failed += QTest::qExec(make().get(), argc, argv);
    return failed != 0;
}
