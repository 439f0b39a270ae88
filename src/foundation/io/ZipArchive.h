#pragma once

#include <QByteArray>
#include <QStringList>

#include <functional>

struct zip;

// Unpacks zip archives. Files get the percent-escaped form of their names, unless that is too long. Nothing is written
// outside the folder, and no more than 4 GB.
class ZipArchive
{
public:
    ZipArchive() = default;
    ~ZipArchive() { UnzipCloseFile(); }
    Q_DISABLE_COPY(ZipArchive)

    [[nodiscard]] bool UnzipOpenFile(const QString &path);
    // False when there is no entry, or one could not be read or written; the others stay. Files that are there already
    // are replaced, without `overWrite` only if `onOverWrite` agrees or is not set.
    [[nodiscard]] bool UnzipFileTo(const QString &folder, bool overWrite);
    QStringList unpackedNames() const; // the files' paths below the folder into which they are unpacked
    void UnzipCloseFile();

    std::function<bool(const QString &path)> onOverWrite;
    std::function<void(const QString &text)> onErrorMessage;

private:
    void OutputErrorMessage(const QString &text) const;
    bool isTooLarge() const;
    QString nameOf(qint64 index) const;
    bool unpack(qint64 index, const QString &path) const;

    zip *m_unzFile = nullptr;
};
