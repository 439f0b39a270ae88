#include "foundation/io/VxLog.h"

#include "platform/core/Device.h"

#include <QFile>

#include <cstdio>

namespace {

void write(const char *level, const QString &text)
{
    const QString line = QLatin1Char('[') + QLatin1String(level) + QLatin1String("] ") + text + QLatin1Char('\n');
    const QByteArray bytes = line.toUtf8();
    static const bool isQuiet = qEnvironmentVariableIsSet("VELTRA_QUIET"); // the file alone gets the lines
    if (!isQuiet)
        std::fwrite(bytes.constData(), 1, size_t(bytes.size()), stderr);
    VxLog::logfile(line);
}

} // namespace

void VxLog::debug(const QString &text)
{
    write("DEBUG", text);
}

void VxLog::info(const QString &text)
{
    write("INFO", text);
}

void VxLog::error(const QString &text)
{
    write("ERROR", text);
}

void VxLog::logfile(const QString &text)
{
    const QString folder = plat::Device::documents();
    if (folder.isEmpty())
        return;
    QFile file(folder + "/log.txt");
    if (file.open(QIODevice::Append | QIODevice::ExistingOnly))
        file.write(text.toUtf8());
}
