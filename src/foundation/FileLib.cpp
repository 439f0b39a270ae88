/*
 * File operations that pass their name to notBuilt and then return false, or a null path. The disk
 * is not touched.
 */
#include "foundation/FileLib.h"

#include "platform/NotBuilt.h"

QString FileLib::getDocumentsDirectory()
{
    notBuilt("FileLib::getDocumentsDirectory");
    return {};
}

bool FileLib::exists(const QString &)
{
    notBuilt("FileLib::exists");
    // False whether or not there is such a file.
    return {};
}

bool FileLib::moveItemAtPath(const QString &, const QString &, bool)
{
    notBuilt("FileLib::moveItemAtPath");
    return {};
}

bool FileLib::remove(const QString &)
{
    notBuilt("FileLib::remove");
    return {};
}

bool FileLib::makeFile(const QString &, const QByteArray &)
{
    notBuilt("FileLib::makeFile");
    return {};
}
