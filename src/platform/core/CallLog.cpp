/*
 * Appends one line per call and closes the file again each time.
 */
#include "platform/core/CallLog.h"

#include "platform/core/Device.h"

#include <QFile>

namespace plat {

void CallLog::add(const QString &kind, const QString &text)
{
    if (Device::folder().isEmpty())
        return;
    QString line = text.isEmpty() ? kind : kind + ' ' + text;
    QFile file(Device::folder() + "/calls.txt");
    // Line breaks inside the text are written as a backslash and n, keeping one call on one line.
    if (file.open(QIODevice::Append))
        file.write(line.replace("\r\n", "\n").replace("\n", "\\n").toUtf8() + '\n');
}

} // namespace plat
