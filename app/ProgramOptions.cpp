#include "ProgramOptions.h"

#include "engine/app/AppManager.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

#include <QDir>
#include <QFileInfo>

#include <cstdio>
#include <cstdlib>

namespace {

constexpr const char *usage = "veltra [PACKAGE] [--documents DIR] [--form NAME] [--device DIR]\n"
                              "       [--reason user|location|notification] [--setting NAME=VALUE]...\n";

[[noreturn]] void end(const QString &fault)
{
    std::fprintf(stderr, "%s\n%s", qPrintable(fault), usage);
    std::exit(1);
}

void needFolder(const QString &folder)
{
    if (QFileInfo(folder).isDir() && QFileInfo(folder).isWritable())
        return;
    std::fprintf(stderr, "This folder cannot be made or written to: %s\n",
                 qPrintable(folder.isEmpty() ? QDir::tempPath() : folder));
    std::exit(1);
}

} // namespace

ProgramOptions ProgramOptions::read(int count, char **words)
{
    ProgramOptions options;
    for (int i = 1; i < count; ++i) {
        const QString word = QString::fromLocal8Bit(words[i]);
        if (word == "--help") {
            std::fputs(usage, stdout);
            std::exit(0);
        }
        if (!word.startsWith("--")) {
            if (!options.package.isEmpty())
                end("One package at a time: " + word);
            options.package = QFileInfo(word).absoluteFilePath();
            if (!QFileInfo(options.package).isFile())
                end("There is no such package: " + word);
            continue;
        }
        if (++i >= count)
            end("A value is missing: " + word);
        const QString value = QString::fromLocal8Bit(words[i]);
        if (word == "--documents")
            options.documents = QDir::cleanPath(QFileInfo(value).absoluteFilePath());
        else if (word == "--form")
            options.form = value;
        else if (word == "--reason" && QStringList{"user", "location", "notification"}.contains(value))
            options.reason = value;
        else if (word == "--setting" && value.indexOf('=') > 0)
            options.settings.insert(value.section('=', 0, 0), value.section('=', 1));
        else if (word == "--setting")
            end("A setting is given as NAME=VALUE");
        else if (word == "--device")
            qputenv("PLAT_DEVICE", words[i]);
        else
            end("Unknown word: " + word + ' ' + value);
    }
    return options;
}

void ProgramOptions::apply() const
{
    if (!documents.isEmpty())
        plat::Device::setFolders(documents, documents + ".library");
    needFolder(plat::Device::temporary());
    needFolder(plat::Device::documents());
    needFolder(plat::Device::library());
    needFolder(AppManager::getAppsPath());
    for (const auto &[name, value] : settings.asKeyValueRange())
        plat::Bundle::setProperty(name, value);
}

QString ProgramOptions::packageName() const
{
    return package.isEmpty() ? plat::Bundle::property("app.AppFileName").toString() : package;
}

QString ProgramOptions::formName() const
{
    return form.isEmpty() ? plat::Bundle::property("app.AppName").toString() : form;
}
