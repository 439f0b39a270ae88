#include "Row.h"

#include "foundation/archive/RuntimeClasses.h"
#include "platform/core/Program.h"
#include "support/Loopback.h"

#include <QApplication>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <limits>
#include <string_view>
#include <vector>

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

constexpr double s_longest = 500; // milliseconds for all runs of one work that takes less

double timed(const std::function<void()> &work)
{
    const auto now = [] {
        timespec time;
        clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
        return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

} // namespace

Row::Row(const char *name, double allowed, std::function<double()> measure, const char *unit)
{
    lines().push_back({name, allowed, std::move(measure), unit});
}

double milliseconds(const std::function<void()> &work)
{
    double best = std::numeric_limits<double>::max(), all = 0;
    work(); // what is made once, such as fonts, doesn't count
    for (int run = 0; run < 5 || all < s_longest; ++run) {
        const double taken = timed(work);
        best = std::min(best, taken);
        all += taken;
    }
    return best;
}

double compare(const std::function<void()> &own, const std::function<void()> &other,
               const std::function<void()> &prepare)
{
    double best[] = {std::numeric_limits<double>::max(), std::numeric_limits<double>::max()}, all = 0;
    for (int run = 0; run < 20 || all < 2 * s_longest; ++run) {
        prepare();
        const double taken = timed(run % 2 ? own : other);
        best[run % 2] = std::min(best[run % 2], taken);
        all += taken;
    }
    return best[1] / best[0];
}

// Prints the table; with a text only the rows whose names hold it. The status is 1 when something is too slow.
int main(int argc, char **argv)
{
    keepToLoopback();
    const plat::Program program(argc, argv, false);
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
