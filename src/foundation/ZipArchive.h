#pragma once

#include <QByteArray>
#include <QString>

struct zip;

// Unpacks zip archives. Files get the percent-escaped form of their names, and nothing is written outside the folder.
class ZipArchive
{
public:
    ZipArchive() = default;
    ~ZipArchive() { UnzipCloseFile(); }
    Q_DISABLE_COPY(ZipArchive)

    [[nodiscard]] bool UnzipOpenFile(const QString &path);
    // False when an entry could not be read or written; what was unpacked before stays.
    [[nodiscard]] bool UnzipFileTo(const QString &folder, bool overWrite);
    void UnzipCloseFile();

private:
    bool isTooLarge() const;
    QString nameOf(qint64 index) const;
    bool unpack(qint64 index, const QString &path) const;

    zip *m_unzFile = nullptr;
};
