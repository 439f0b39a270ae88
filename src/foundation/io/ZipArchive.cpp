#include "foundation/io/ZipArchive.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/TextEncoding.h"
#include "platform/core/Device.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>
#include <climits>
#include <cstdio>
#include <memory>

#include <zip.h>

namespace {

constexpr quint64 mostBytes = quint64(4) << 30; // more than any app unpacks to

struct CloseEntry
{
    void operator()(zip_file_t *file) const { zip_fclose(file); }
};

QString errorText(int code)
{
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const QString text = QString::fromLocal8Bit(zip_error_strerror(&error));
    zip_error_fini(&error);
    return text;
}

bool leavesFolder(const QString &name)
{
    return name.startsWith('/') || name.contains(QChar(0)) || name.split('/').contains("..");
}

// A Korean letter takes nine bytes when escaped, so 29 of them are more than a file's name can have. Readers look for
// both forms of a name.
QString nameOnDisk(const QString &name)
{
    const QString escaped = StringLib::stringByAddingPercentEncoding(name);
    const QStringList parts = escaped.split('/');
    const bool fits = std::ranges::all_of(parts, [](const QString &part) { return part.size() <= NAME_MAX; });
    return fits ? escaped : name;
}

} // namespace

bool ZipArchive::UnzipOpenFile(const QString &path)
{
    UnzipCloseFile();
    int error = 0;
    m_unzFile = zip_open(QFile::encodeName(path).constData(), ZIP_RDONLY, &error);
    if (!m_unzFile) {
        VxLog::error(QString("Cannot open %1: %2").arg(path, errorText(error)));
        return false;
    }
    VxLog::info(QString("%1 entries in the zip file").arg(zip_get_num_entries(m_unzFile, 0)));
    return true;
}

QStringList ZipArchive::unpackedNames() const
{
    QStringList names;
    for (qint64 index = 0; m_unzFile && index < zip_get_num_entries(m_unzFile, 0); ++index)
        names << nameOnDisk(nameOf(index));
    return names;
}

void ZipArchive::UnzipCloseFile()
{
    if (m_unzFile)
        zip_discard(std::exchange(m_unzFile, nullptr));
}

bool ZipArchive::UnzipFileTo(const QString &folder, bool overWrite)
{
    if (!m_unzFile || zip_get_num_entries(m_unzFile, 0) == 0) {
        OutputErrorMessage("Failed");
        return false;
    }
    if (isTooLarge()) {
        VxLog::error("The archive would unpack to more than this program takes");
        return false;
    }
    bool isWhole = true;
    for (qint64 index = 0; index < zip_get_num_entries(m_unzFile, 0); ++index) {
        const QString name = nameOf(index);
        if (name.isEmpty()) {
            VxLog::error("UnzipFileTo - 파일명 인코딩 (복사 실패)");
            continue;
        }
        if (leavesFolder(name)) {
            VxLog::error("An entry of the archive leads out of its folder: " + name);
            continue;
        }
        const QString path = folder + '/' + nameOnDisk(name);
        if (name.endsWith('/')) {
            isWhole &= QDir().mkpath(path);
            continue;
        }
        if (!overWrite && QFileInfo::exists(path) && onOverWrite && !onOverWrite(path))
            continue;
        isWhole &= QDir().mkpath(QFileInfo(path).path()) && unpack(index, path);
    }
    return isWhole;
}

void ZipArchive::OutputErrorMessage(const QString &text) const
{
    if (onErrorMessage)
        onErrorMessage(text);
    VxLog::error("OutputErrorMessage:" + text);
}

bool ZipArchive::isTooLarge() const
{
    quint64 sum = 0;
    for (qint64 index = 0; index < zip_get_num_entries(m_unzFile, 0); ++index) {
        zip_stat_t facts;
        if (zip_stat_index(m_unzFile, quint64(index), 0, &facts) == 0 && facts.valid & ZIP_STAT_SIZE)
            sum += qMin(facts.size, mostBytes);
        if (sum > mostBytes)
            return true;
    }
    return false;
}

// Old packers write names in the code page of their country, newer ones mark them as UTF-8.
QString ZipArchive::nameOf(qint64 index) const
{
    const QByteArray raw = zip_get_name(m_unzFile, quint64(index), ZIP_FL_ENC_RAW);
    const QByteArray told = zip_get_name(m_unzFile, quint64(index), ZIP_FL_ENC_STRICT);
    const bool isMarked = raw == told; // as UTF-8, or plain ASCII
    const auto country = plat::Device::current().language == "ja" ? TextEncoding::MacJapanese : TextEncoding::MacKorean;
    return TextEncoding::decode(raw, isMarked ? TextEncoding::Utf8 : country).replace('\\', '/');
}

// The file is whole or not there at all. Writing does not wait for the disk: large packages would take seconds.
bool ZipArchive::unpack(qint64 index, const QString &path) const
{
    QFile file(QFileInfo(path).path() + "/being unpacked"); // no escaped name has a blank
    const auto failed = [&](const QString &text) {
        OutputErrorMessage(text);
        file.remove();
        return false;
    };
    zip_stat_t facts;
    if (zip_stat_index(m_unzFile, quint64(index), 0, &facts) != 0 || !(facts.valid & ZIP_STAT_SIZE))
        return failed("Error occurs while getting file info");
    const std::unique_ptr<zip_file_t, CloseEntry> entry(zip_fopen_index(m_unzFile, quint64(index), 0));
    if (!entry || !file.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) // a late write would set the date anew
        return failed("Error occurs");
    char block[65536];
    zip_int64_t length = 0;
    while ((length = zip_fread(entry.get(), block, sizeof block)) > 0) {
        if (quint64(file.pos() + length) > facts.size) // isTooLarge() has believed that size
            return failed("An entry holds more than the archive tells: " + path);
        if (file.write(block, length) != length)
            return failed("Failed to writing " + path);
    }
    if (length < 0)
        return failed("Failed to reading zip file");
    if (!(facts.valid & ZIP_STAT_MTIME) ||
        !file.setFileTime(QDateTime::fromSecsSinceEpoch(facts.mtime), QFileDevice::FileModificationTime))
        VxLog::error("Failed to set attributes");
    file.close();
    return (file.error() == QFileDevice::NoError &&
            std::rename(QFile::encodeName(file.fileName()).constData(), QFile::encodeName(path).constData()) == 0) ||
           failed("Failed to writing " + path);
}
