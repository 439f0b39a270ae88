#pragma once

#include <QByteArray>
#include <QString>

// Packs and unpacks the gzip form in which forms, scripts and recordings are stored. A null answer is a failure.
class GZipArchive
{
public:
    static QByteArray gzipInflate(const QString &path);
    static QByteArray gzipInflateWithData(const QByteArray &bytes); // gzip and zlib data
    static QByteArray gzipDeflateWithData(const QByteArray &bytes); // null for no bytes too
};
