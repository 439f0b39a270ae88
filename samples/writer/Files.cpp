/*
 * Reads a file compiled in as a Qt resource; a missing one ends the program.
 */
#include "samples/writer/Files.h"

#include <QFile>

namespace sample {

QByteArray readFile(const QString &name)
{
    QFile file(":/samples/" + name);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("No file %s", qPrintable(name));
    return file.readAll();
}

} // namespace sample
