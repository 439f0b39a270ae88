#pragma once

#include <QList>
#include <QPair>
#include <QString>

#include <optional>

// The client of the classic file service of an app server. Its uploads block.
class ServerImage
{
public:
    using Query = QList<QPair<QString, QString>>; // names and values, not yet escaped

    static QString downloadServerImageUrl(const QString &server, const QString &fileName);

    // The uploads answer the reply's text, and nothing when they fail. The name of a picture may begin with its folder.
    static std::optional<QString> uploadServerImage(const QString &server, const QString &fileName,
                                                    const QByteArray &fileData);
    static std::optional<QString> uploadSimple(const QString &server, const Query &query, const QString &partName,
                                               const QString &fileName, const QByteArray &fileData);

    static QString address(const QString &server, const QString &service, const Query &query); // below "/ups/"
};
