#pragma once

#include "foundation/io/FileLib.h"
#include "samples/writer/Package.h"
#include "support/Bench.h"

#include <QCoreApplication>
#include <QProcess>

inline QString builtProgram(const QString &name)
{
    return QCoreApplication::applicationDirPath() + "/../bin/" + name;
}

// Runs the whole program on the bench's Documents, with these words on its command line and these steps for a user.
// Answers what it printed; it must end well, so that each step could be done.
inline QStringList driveWith(const QStringList &words, const QStringList &steps)
{
    QProcess program;
    program.start(builtProgram("veltra-drive"), words + QStringList{"--documents", FileLib::getDocumentsDirectory()});
    program.write(steps.join('\n').toUtf8() + '\n');
    program.closeWriteChannel();
    const bool isDone = program.waitForFinished(240000);
    const QString output = QString::fromUtf8(program.readAllStandardOutput());
    if (!isDone || program.exitStatus() != QProcess::NormalExit || program.exitCode() != 0) {
        qWarning().noquote() << output << program.readAllStandardError().right(6000);
        return {"failed"};
    }
    return output.split('\n').mid(0, output.count('\n')); // values may be empty
}

// Runs the program as driveWith() does, with the app's package as the first of the words.
inline QStringList drive(const sample::Package &package, const QStringList &steps, const QStringList &words = {})
{
    const QString path = plat::Device::temporary() + '/' + package.id + ".apk";
    FileLib::makeFile(path, package.file());
    return driveWith(QStringList{path} + words, steps);
}
