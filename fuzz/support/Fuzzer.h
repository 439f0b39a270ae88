#pragma once

#include <QByteArrayList>

namespace plat {
class Bench;
}

// What all fuzzers share: the start of the program, and the calls that libFuzzer makes.
// libFuzzer ends by exit(). What must go before Qt's own static objects, such as a form, is kept `thread_local`.
class Fuzzer
{
public:
    // Each fuzzer writes these two, or has them from Reader.cpp.
    static QByteArrayList seeds(); // good inputs, the same ones every time
    static void take(const QByteArray &input);

    static plat::Bench &bench();
    static void closeAlerts();
};
