#include "Row.h"

#include "foundation/RuntimeClasses.h"

#include <QApplication>

#include <algorithm>
#include <cstdio>
#include <limits>
#include <string_view>
#include <vector>

#include <ctime>
#include <sys/resource.h>

namespace {

struct Line
{
    const char *name;
    double allowed;
    std::function<double()> measure;
    const char *unit;
};

std::vector<Line> &lines()
{
    static std::vector<Line> all;
    return all;
}

// Of this program: what others do at the same time doesn't count.
double busyMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

} // namespace

Row::Row(const char *name, double allowed, std::function<double()> measure, const char *unit)
{
    lines().push_back({name, allowed, std::move(measure), unit});
}

double milliseconds(const std::function<void()> &work)
{
    const int fewest = 5;
    const double longest = 300; // for all runs
    double best = std::numeric_limits<double>::max(), all = 0;
    work(); // what is made once, such as fonts, doesn't count
    for (int run = 0; run < fewest || all < longest; ++run) {
        const double start = busyMilliseconds();
        work();
        const double taken = busyMilliseconds() - start;
        best = std::min(best, taken);
        all += taken;
    }
    return best;
}

// Prints the table; with a text only the rows whose names hold it. The status is 1 when something is too slow.
int main(int argc, char **argv)
{
    const rlimit stack{64 << 20, 64 << 20}; // scripts may call 1,700 functions deep
    setrlimit(RLIMIT_STACK, &stack);
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_FONT_DPI", "96");
    const QApplication application(argc, argv);
    registerFoundationClasses();

    const std::string_view wanted = argc > 1 ? argv[1] : "";
    bool isQuick = true;
    std::printf("%-60s %12s %12s\n", "", "measured", "allowed");
    for (const Line &line : lines()) {
        if (std::string_view(line.name).find(wanted) == std::string_view::npos)
            continue;
        const double measured = line.measure();
        const bool isOk = measured <= line.allowed;
        isQuick &= isOk;
        std::printf("%-60s %9.3f %-2s %9.3f %-2s  %s\n", line.name, measured, line.unit, line.allowed, line.unit,
                    isOk ? "ok" : "TOO SLOW");
        std::fflush(stdout);
    }
    return isQuick ? 0 : 1;
}
