#pragma once

#include "platform/drawing/Drawing.h"

#include <optional>

// The client of the classic file service of an app server. Its requests block.
class ServerImage
{
public:
    struct Download
    {
        QByteArray bytes;    // as they came
        QImage image;        // of a moving picture the first one
        plat::Frames frames; // empty unless the bytes are a GIF
    };
    using Query = QList<QPair<QString, QString>>; // names and values, not yet escaped

    static QString downloadServerImageUrl(const QString &server, const QString &fileName);
    // Nothing: the request failed, or what came is no picture.
    static std::optional<Download> downloadServerImage(const QString &server, const QString &fileName);

    // Both answer the reply's text, and nothing when they fail. The name of a picture may begin with its folder.
    static std::optional<QString> uploadServerImage(const QString &server, const QString &fileName,
                                                    const QByteArray &fileData);
    static std::optional<QString> uploadSimple(const QString &server, const Query &query, const QString &partName,
                                               const QString &fileName, const QByteArray &fileData);

    static QString address(const QString &server, const QString &service, const Query &query); // below "/ups/"
};
