/*
 * Turns the entries of a media value into picture bytes or the address of a clip. An entry with a
 * backslash or "://" is tried as an address, any other as a file name in the app's folder. Web
 * pictures take two steps: the caller fetches what webPictures() lists, then hands the bytes to
 * pictures() under the same addresses. The object keeps just the app id, the folder and the
 * entries, so files are looked up anew at each call.
 */
#include "widgets/picture/multimedia/MediaFiles.h"

#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"

#include <QFile>
#include <QFileInfo>

#include <algorithm>

namespace {

constexpr qint64 kMostBytes = 256 * 1024 * 1024; // of all pictures of a value

QString folderOf(MediaValue::Kind kind)
{
    switch (kind) {
    case MediaValue::Pictures:
        return "image/";
    case MediaValue::Video:
        return "video/";
    case MediaValue::Audio:
        return "audio/";
    default:
        return "";
    }
}

// The backslash sends a path of the designer's computer, such as "C:\cars\a.jpg", this way too:
// addressOf() refuses it, as "c" is not one of its schemes, and findPicture() then tries the
// packaged names.
bool holdsAddress(const QString &entry)
{
    return entry.contains(u'\\') || entry.contains(QLatin1String("://"));
}

// Empty unless the entry is a whole and valid address: without a scheme it would name any file of the device.
QUrl addressOf(const QString &entry)
{
    // The player knows further schemes: some make a film of any file, some open ports.
    static const QStringList schemes{"http", "https", "file"};
    const QUrl address(entry, QUrl::StrictMode);
    return address.isValid() && schemes.contains(address.scheme()) ? address : QUrl();
}

// "photo.jpg" gives "photo.JPG".
QString withUpperEnding(const QString &name)
{
    return name.contains(u'.') ? name.section(u'.', 0, 0) + u'.' + name.section(u'.', 1, 1).toUpper() : name;
}

// What a path of the designer's computer, such as "@path:\\cars\Red van.JPG", may be called in a package.
QStringList packagedNames(const QString &entry)
{
    if (!entry.contains(u'.'))
        return {};
    const QString stem = entry.section(u'.', 0, 0).remove(QLatin1String("@path:\\"));
    const QString ending = u'.' + entry.section(u'.', 1, 1).toLower();
    // Only the last part gets percent encoding, the folders stay as they are. In the example above
    // the stem is "\cars\Red van" and nameStart is 6, which gives "\cars\Red van.jpg" and
    // "\cars\Red%20van.jpg". Without a backslash lastIndexOf() returns -1, and the whole stem is
    // the name.
    const qsizetype nameStart = stem.lastIndexOf(u'\\') + 1;
    return {stem + ending,
            stem.first(nameStart) + StringLib::stringByAddingPercentEncoding(stem.sliced(nameStart)) + ending};
}

QByteArray readFile(const QString &path, qint64 mostBytes)
{
    const QFileInfo info(path);
    QFile file(path);
    // The size is checked before the file is opened, so one that exceeds the limit is not loaded
    // at all. Callers see a missing file, a folder and an empty file alike, as empty bytes.
    if (!info.isFile() || info.size() > mostBytes || !file.open(QIODevice::ReadOnly))
        return {};
    VxLog::debug(path);
    return file.read(info.size());
}

} // namespace

MediaFiles::MediaFiles(const QString &appId, const MediaValue &value, bool isAutoSubFolder)
    : m_strAppId(appId), m_strFolder(isAutoSubFolder ? folderOf(value.kind) : QString()), m_entries(value.entries)
{}

QList<QUrl> MediaFiles::webPictures() const
{
    QList<QUrl> addresses;
    for (const QString &entry : m_entries) {
        const QUrl address = holdsAddress(entry) ? addressOf(entry) : QUrl();
        // Local files are left to pictures(), which reads them from disk, and an address that
        // occurs twice is fetched once.
        if (!address.isEmpty() && !address.isLocalFile() && !addresses.contains(address))
            addresses << address;
    }
    return addresses;
}

QByteArrayList MediaFiles::pictures(const Fetched &fetched) const
{
    QByteArrayList all;
    qint64 room = kMostBytes;
    for (const QString &entry : m_entries) {
        const QUrl address = holdsAddress(entry) ? addressOf(entry) : QUrl();
        // A plain name has an empty address here, which webPictures() never lists, so it finds
        // nothing in fetched and goes on to the search in the app's folder.
        QByteArray bytes = address.isLocalFile() ? readFile(address.toLocalFile(), room) : fetched.value(address);
        if (bytes.isEmpty())
            bytes = readFile(findPicture(entry), room);
        // Fetched bytes meet the limit only here. A picture that is too large is left out, but a
        // smaller one after it may still fit: with 10 MB of room, 12 MB are skipped and a later 3
        // MB are taken. An index into the result may therefore differ from the index of the entry.
        if (bytes.isEmpty() || bytes.size() > room)
            continue;
        room -= bytes.size();
        all << bytes;
    }
    return all;
}

QUrl MediaFiles::clip() const
{
    // The first entry that gives an address wins. If a plain name is not found as written, its
    // spelling with an upper-case ending is returned untested, so an address does not prove that
    // the file exists.
    for (const QString &entry : m_entries) {
        QUrl address;
        if (holdsAddress(entry))
            address = addressOf(entry);
        else if (const QString file = path(entry); !file.isEmpty())
            address = QUrl::fromLocalFile(QFileInfo::exists(file) ? file : path(withUpperEnding(entry)));
        if (!address.isEmpty())
            return address;
    }
    return {};
}

bool MediaFiles::holdsFileOfUser() const
{
    const QString own = AppManager::getModelRootPath(m_strAppId);
    return std::ranges::any_of(m_entries, [&own](const QString &entry) {
        // Only "file" addresses can count: toLocalFile() is empty for web addresses, and an empty
        // path does not exist.
        const QString file = holdsAddress(entry) ? addressOf(entry).toLocalFile() : QString();
        return QFileInfo::exists(file) && !FileLib::holds(own, file);
    });
}

QString MediaFiles::path(const QString &name) const
{
    if (name.startsWith(MediaValue::Gallery))
        return AppManager::getAbsolutePath(m_strAppId, name);
    const QString relative = StringLib::changeDirectorySeparator(name);
    const QString file = AppManager::getAbsolutePath(m_strAppId, "@PATH:" + m_strFolder + relative);
    // The check is made on the full path, after the separators are changed, so it judges the very
    // file that would be opened. Callers take "" as not found.
    return FileLib::holds(AppManager::getAbsolutePath(m_strAppId, m_strFolder), file) ? file : QString("");
}

QString MediaFiles::findPicture(const QString &entry) const
{
    // The entry as written comes first, so "a.jpg" is tried before "a.JPG".
    const QStringList others = holdsAddress(entry) ? packagedNames(entry) : QStringList{withUpperEnding(entry)};
    for (const QString &name : QStringList{entry} + others) {
        if (const QString file = path(name); QFileInfo(file).isFile())
            return file;
    }
    return "";
}
