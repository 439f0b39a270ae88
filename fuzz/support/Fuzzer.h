#pragma once

#include <QByteArrayList>

#include <functional>

// What all fuzzers share.
class Fuzzer
{
public:
    // Starts the program's parts. An empty folder for inputs gets the seeds to begin with.
    static void start(int argc, char **argv, const std::function<QByteArrayList()> &seeds);
    static void limited(const std::function<void()> &work); // ends scripts that would never end
};
