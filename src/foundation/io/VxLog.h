#pragma once

#include <QString>

// The log: lines on standard error, and in Documents/log.txt when that file exists.
class VxLog
{
public:
    static void debug(const QString &text);
    static void info(const QString &text);
    static void error(const QString &text);
    static void logfile(const QString &text); // as it stands, without a line break of its own
};
