#pragma once

#include <functional>

// One line of the table. A row stands as a static object in the file of its subject:
// `static const Row s_tap("A tap is found among 300 views", 0.1, [] { return milliseconds(findOne); });`
struct Row
{
    Row(const char *name, double allowed, std::function<double()> measure, const char *unit = "ms");
};

// All times are those of the processor, which other programs on the machine hardly change. Of many runs the best counts.

// What one run of the work takes.
double milliseconds(const std::function<void()> &work);

// The time of `own` divided by that of `other`. Both work in turn; `prepare` runs before each and is not measured.
double compare(
    const std::function<void()> &own, const std::function<void()> &other, const std::function<void()> &prepare = [] {});
