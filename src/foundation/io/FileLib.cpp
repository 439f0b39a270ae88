/*
 * Moves, removes and writes files, and checks paths by their text. inside() joins and cleans a
 * path, then leaves the decision to holds().
 */
#include "foundation/io/FileLib.h"

#include "platform/core/Device.h"
#include "platform/io/SaveFile.h"

#include <QDir>
#include <QFileInfo>

#include <filesystem>

QString FileLib::getDocumentsDirectory()
{
    return plat::Device::documents();
}

bool FileLib::exists(const QString &path)
{
    return !path.isEmpty() && QFileInfo::exists(path);
}

bool FileLib::moveItemAtPath(const QString &path, const QString &toPath)
{
    // A rename may replace an existing target, so the target is looked for first.
    if (!exists(path) || toPath.isEmpty() || exists(toPath))
        return false;
    namespace fs = std::filesystem;
    const fs::path from = QFile::encodeName(path).toStdString();
    const fs::path to = QFile::encodeName(toPath).toStdString();
    std::error_code error;
    fs::rename(from, to, error);
    // Only a move to another file system goes on to copying; any other error is final.
    if (error != std::errc::cross_device_link)
        return !error;

    fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::copy_symlinks, error);
    std::error_code ignored;
    // After a failed copy the partial target goes and the source stays; after a good one the
    // source goes.
    fs::remove_all(error ? to : from, ignored);
    return !error;
}

bool FileLib::remove(const QString &path)
{
    if (path.isEmpty())
        return false;
    const QFileInfo info(path);
    // A link to a folder is removed as a link, so that the folder's contents stay.
    if (info.isDir() && !info.isSymLink())
        return QDir(path).removeRecursively();
    return QFile::remove(path);
}

bool FileLib::makeFile(const QString &path, const QByteArray &contents)
{
    if (path.isEmpty())
        return false;
    plat::SaveFile file(path);
    return file.open(QIODevice::WriteOnly) && file.write(contents) == contents.size() && file.commit();
}

QString FileLib::inside(const QString &folder, const QString &relativePath)
{
    const QString path = QDir::cleanPath(folder + '/' + relativePath);
    return holds(folder, path) ? path : QString("");
}

bool FileLib::holds(const QString &folder, const QString &path)
{
    if (folder.isEmpty() || path.isEmpty() || path.contains(QChar::Null)) // the system ends a path at a null character
        return false;
    const QString root = QDir::cleanPath(folder);
    // The closing "/" keeps "/a/bc" from counting as part of "/a/b". The root folder already ends
    // with one.
    return (QDir::cleanPath(path) + '/').startsWith(root.endsWith('/') ? root : root + '/');
}

bool FileLib::isPlainName(const QString &name)
{
    return !name.isEmpty() && name != "." && name != ".." && !name.contains('/') && !name.contains('\\') &&
           !name.contains(QChar::Null);
}
