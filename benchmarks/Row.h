#pragma once

#include <functional>

// One line of the table. A row stands as a static object in the file of its subject:
// `static const Row s_tap("A tap is found among 300 views", 0.1, [] { return milliseconds(findOne); });`
struct Row
{
    Row(const char *name, double allowed, std::function<double()> measure, const char *unit = "ms");
};

// What one run of the work takes. It is the best of many runs: other programs take their share of the machine.
double milliseconds(const std::function<void()> &work);
