/*
 * Turns an office document into a PDF by running soffice inside a bwrap sandbox, without blocking
 * the caller. convert() first writes the settings into a profile beside the document, then starts
 * the process with the arguments from sandbox(), which mounts the document's folder as /document.
 * That folder carries everything both ways: document and profile in, PDF out. A normal end, a
 * failed start and the time limit all lead to the same callback, which gets just the expected
 * path, so the caller has to look whether the file exists.
 */
#include "platform/web/OfficeDocument.h"

#include <QDir>
#include <QFileInfo>
#include <QProcess>
#include <QStandardPaths>
#include <QTimer>

namespace plat {

namespace {

constexpr int kTimeLimit = 60'000; // milliseconds

// The settings of the suite: no macros, and nothing fetched from elsewhere.
constexpr char kSettings[] = R"(<?xml version="1.0" encoding="UTF-8"?>
<oor:items xmlns:oor="http://openoffice.org/2001/registry">
<item oor:path="/org.openoffice.Office.Common/Security/Scripting"><prop oor:name="DisableMacrosExecution"><value>true</value></prop></item>
<item oor:path="/org.openoffice.Office.Common/Security/Scripting"><prop oor:name="MacroSecurityLevel"><value>3</value></prop></item>
<item oor:path="/org.openoffice.Office.Common/Security/Scripting"><prop oor:name="BlockUntrustedRefererLinks"><value>true</value></prop></item>
</oor:items>)";

// The document's folder is all that the suite sees beside the installed programs.
QStringList sandbox(const QString &folder)
{
    QStringList words{"--unshare-all", "--die-with-parent", "--new-session", "--clearenv"};
    // The "-try" form skips a path that this system lacks, where the plain one would make bwrap
    // give up.
    for (const char *path : {"/usr", "/bin", "/lib", "/lib64", "/etc/alternatives", "/etc/fonts", "/etc/ld.so.cache",
                             "/etc/libreoffice", "/var/cache/fontconfig", "/var/lib/libreoffice"})
        words << "--ro-bind-try" << path << path;
    // The document's folder is the one writable mount from outside, so the PDF outlasts the
    // sandbox, while /tmp vanishes with it.
    return words << "--proc"
                 << "/proc"
                 << "--dev"
                 << "/dev"
                 << "--tmpfs"
                 << "/tmp"
                 << "--bind" << folder << "/document"
                 << "--chdir"
                 << "/document"
                 << "--setenv"
                 << "HOME"
                 << "/document"
                 << "--setenv"
                 << "PATH"
                 << "/usr/bin"
                 << "--setenv"
                 << "LANG"
                 << "C.UTF-8";
}

} // namespace

const QStringList &OfficeDocument::endings()
{
    static const QStringList endings{"doc", "docx", "xls", "xlsx", "ppt", "pptx", "rtf", "csv"};
    return endings;
}

// An empty list means that both programs were found.
QStringList OfficeDocument::missingPrograms()
{
    QStringList names;
    for (const auto &[program, name] : {std::pair("soffice", "LibreOffice"), std::pair("bwrap", "Bubblewrap")}) {
        if (QStandardPaths::findExecutable(program).isEmpty())
            names << name;
    }
    return names;
}

void OfficeDocument::convert(const QString &path, QObject *owner, std::function<void(const QString &pdf)> done)
{
    const QFileInfo document(path);
    const QDir folder = document.dir();
    folder.mkpath("profile/user");
    // The file closes with this if, so the settings are written out before the suite starts.
    if (QFile settings(folder.filePath("profile/user/registrymodifications.xcu")); settings.open(QFile::WriteOnly))
        settings.write(kSettings);

    auto *suite = new QProcess;
    suite->setWorkingDirectory(folder.path());
    suite->setStandardOutputFile(QProcess::nullDevice());
    suite->setStandardErrorFile(QProcess::nullDevice());
    // Drops the last ending alone: report.v2.docx gives report.v2.pdf.
    const QString pdf = folder.filePath(document.completeBaseName() + ".pdf");
    const auto ended = [=] {
        suite->deleteLater();
        done(pdf);
    };
    QObject::connect(suite, &QProcess::finished, owner, ended);
    // A process that fails to start sends no finished(). A crash or kill() sends both signals, so
    // without the test `done` would run twice.
    QObject::connect(suite, &QProcess::errorOccurred, owner, [ended](QProcess::ProcessError error) {
        if (error == QProcess::FailedToStart)
            ended();
    });
    // The connections that delete the process go with the owner, so it gets one of its own, made
    // before kill() so that its end is not missed.
    QObject::connect(owner, &QObject::destroyed, suite, [suite] {
        QObject::connect(suite, &QProcess::finished, suite, &QObject::deleteLater);
        suite->kill();
    });
    // The timer is dropped if the process object goes first. Otherwise the kill leads to
    // finished(), and so to `done`.
    QTimer::singleShot(kTimeLimit, suite, &QProcess::kill);
    suite->start("bwrap", sandbox(folder.path()) << "soffice"
                                                 << "-env:UserInstallation=file:///document/profile"
                                                 << "--headless"
                                                 << "--convert-to"
                                                 << "pdf" << document.fileName());
}

} // namespace plat
