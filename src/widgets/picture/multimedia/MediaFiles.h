#pragma once

#include "widgets/picture/multimedia/MediaValue.h"

#include <QHash>
#include <QUrl>

// Finds what the entries of a value name: files in the app's folder for their kind, and addresses.
class MediaFiles
{
public:
    using Fetched = QHash<QUrl, QByteArray>;

    MediaFiles(const QString &appId, const MediaValue &value, bool isAutoSubFolder);

    QList<QUrl> webPictures() const;                       // the addresses to fetch
    QByteArrayList pictures(const Fetched &fetched) const; // without pictures that are not here
    QUrl clip() const;                                     // empty: no entry names one
    bool holdsFileOfUser() const;                          // from outside the app

private:
    QString path(const QString &name) const; // "": the name leads out of the folder
    QString findPicture(const QString &entry) const;

    QString m_strAppId;
    QString m_strFolder; // inside the model folder, with "/" at its end
    QStringList m_entries;
};
