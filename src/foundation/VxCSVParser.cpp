/*
 * The three functions report their names to notBuilt() and return a list without rows. File, URL,
 * text and flag are all left unread.
 */
#include "foundation/VxCSVParser.h"

#include "platform/NotBuilt.h"

QList<QStringList> VxCSVParser::arrayWithCSVFile(const QString &, bool)
{
    notBuilt("VxCSVParser::arrayWithCSVFile");
    return {};
}

QList<QStringList> VxCSVParser::arrayWithCSVFileURL(const QUrl &, bool)
{
    notBuilt("VxCSVParser::arrayWithCSVFileURL");
    return {};
}

QList<QStringList> VxCSVParser::getCSVArrayData(const QString &, bool)
{
    notBuilt("VxCSVParser::getCSVArrayData");
    return {};
}
