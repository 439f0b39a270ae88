#pragma once

#include <QStringList>

#include <functional>

// Runs a program and stops it before each system call that changes a file, so that a test can kill it between any two.
class Tracer
{
public:
    enum End { Killed, InputRead, Failed }; // Failed: it could not be traced, or it ended by itself

    // The files take the place of its standard input, output and error output.
    Tracer(const QStringList &command, const QString &input, const QString &output, const QString &log);

    // `mayChange` gets the path of the file or folder; false kills the program. It is killed at the end of its input too.
    End run(const std::function<bool(const QString &path)> &mayChange) const;

private:
    int start() const; // the id of the process, which waits at its first instruction

    QStringList m_command;
    QStringList m_streams;
};
