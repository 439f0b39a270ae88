/*
 * Reads the command line in two stages. read() needs no application: it checks each word by
 * itself, collects the values and ends the program on the first that makes no sense. apply() then
 * puts settings and folders into effect and checks what needs the device, such as writable folders
 * and the form's name. packageName() and formName() finally give what to start.
 */
#include "ProgramOptions.h"

#include "engine/app/AppInstaller.h"
#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/UnzipAPK.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

#include <QDir>
#include <QFileInfo>
#include <QUrl>

#include <cstdio>
#include <cstdlib>

namespace {

// This is a printf format whose one %s takes the program's name, so a literal percent sign has to
// be doubled here. The further help goes through fputs and needs no such care.
constexpr const char *usage =
    "Usage: %s [PACKAGE] [OPTION]...\n"
    "Runs the app of that package. Without one it runs the app that it carries, else it shows the library.\n\n"
    "  --form NAME           open this form of the package first\n"
    "  --documents DIR       keep the apps and their data in this folder\n"
    "  --setting NAME=VALUE  change a setting for this run\n"
    "  --device DIR          take camera, place and so on from the files in this folder\n"
    "  --reason WORD         say who starts the program: user, location or notification\n"
    "  --help, --version     print this text, or the version\n";

[[noreturn]] void end(const QString &fault)
{
    std::fprintf(stderr, "%s\nThe option --help lists what can be given.\n", qPrintable(fault));
    std::exit(1);
}

// Only checks; it makes no folder. For an empty path the message names the system's temporary
// folder instead, so that the user sees a place to look at.
void needFolder(const QString &folder)
{
    if (QFileInfo(folder).isDir() && QFileInfo(folder).isWritable())
        return;
    std::fprintf(stderr, "This folder cannot be made or written to: %s\n",
                 qPrintable(folder.isEmpty() ? QDir::tempPath() : folder));
    std::exit(1);
}

// Unpacks the package into a temporary folder just to list its forms, so that a wrong name can be
// answered with the right ones.
void needForm(const QString &package, const QString &form)
{
    const QString folder = plat::Device::temporary() + "/package";
    const bool isPackage = UnzipAPK::unzip(package, folder);
    QStringList forms;
    for (const QString &name : QDir(AppInstaller::modelFolderIn(folder)).entryList({"*.QPM"}, QDir::Files))
        forms << QFileInfo(QUrl::fromPercentEncoding(name.toUtf8())).completeBaseName();
    // Removed before the check below, because end() does not return.
    FileLib::remove(folder);
    if (isPackage && !forms.contains(form)) // the program itself tells of a damaged package
        end(QString("There is no form %1 in %2, which has: %3").arg(form, package, forms.join(", ")));
}

} // namespace

ProgramOptions ProgramOptions::read(int count, char **words, const char *furtherHelp)
{
    ProgramOptions options;
    for (int i = 1; i < count; ++i) {
        const QString word = QString::fromLocal8Bit(words[i]);
        if (word == "--help") {
            std::printf(usage, qPrintable(QFileInfo(words[0]).fileName()));
            std::fputs(furtherHelp, stdout);
            std::exit(0);
        }
        if (word == "--version") {
            std::puts("veltra " VELTRA_VERSION);
            std::exit(0);
        }
        if (!word.startsWith('-')) {
            if (!options.package.isEmpty())
                end("One package at a time: " + word);
            options.package = QFileInfo(word).absoluteFilePath();
            if (!QFileInfo(options.package).isFile())
                end("There is no such package: " + word);
            continue;
        }
        if (!QStringList{"--documents", "--form", "--reason", "--setting", "--device"}.contains(word))
            end("There is no such option: " + word);
        // Moves on to the option's value, so the loop does not take that for a word of its own.
        if (++i >= count)
            end("A value is missing: " + word);
        const QString value = QString::fromLocal8Bit(words[i]);
        if (word == "--documents") {
            // Cleaning also drops a slash at the end, which matters in apply(), where ".library"
            // is appended to this path.
            options.documents = QDir::cleanPath(QFileInfo(value).absoluteFilePath());
        } else if (word == "--form") {
            options.form = value;
        } else if (word == "--reason") {
            if (!QStringList{"user", "location", "notification"}.contains(value))
                end("There is no such reason: " + value);
            options.reason = value;
        } else if (word == "--setting") {
            // The name needs at least one letter: "=x" and "x" are refused, "x=" sets an empty
            // value.
            if (value.indexOf('=') < 1)
                end("A setting is given as NAME=VALUE: " + value);
            // Split at the first '=' only: "a=b=c" sets a to "b=c". When a name is given twice,
            // the later value wins.
            options.settings.insert(value.section('=', 0, 0), value.section('=', 1));
        } else {
            if (!QFileInfo(value).isDir())
                end("There is no such folder: " + value);
            qputenv("PLAT_DEVICE", words[i]);
        }
    }
    // Checked after the loop, since --form may stand before the package.
    if (!options.form.isEmpty() && options.package.isEmpty())
        end("A form is opened in a package, and none is given: " + options.form);
    return options;
}

// Settings and folders come first, as the checks below ask the device for its paths. The temporary
// folder is proved writable before needForm() unpacks into it.
void ProgramOptions::apply() const
{
    for (const auto &[name, value] : settings.asKeyValueRange()) {
        if (!plat::Bundle::property(name).isValid())
            end("There is no such setting: " + name);
        plat::Bundle::setProperty(name, value);
    }
    if (!documents.isEmpty())
        plat::Device::setFolders(documents, documents + ".library");
    needFolder(plat::Device::temporary());
    for (const QString &folder : {plat::Device::documents(), plat::Device::library()}) {
        needFolder(folder);
        QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner); // others read no records
    }
    needFolder(AppManager::getAppsPath());
    if (!form.isEmpty())
        needForm(package, form);
}

QString ProgramOptions::packageName() const
{
    return package.isEmpty() ? plat::Bundle::property("app.AppFileName").toString() : package;
}

// Depends on the package, not on the form, so that a given package is never paired with the form
// from the settings. A package without --form gives "".
QString ProgramOptions::formName() const
{
    return package.isEmpty() ? plat::Bundle::property("app.AppName").toString() : form;
}
