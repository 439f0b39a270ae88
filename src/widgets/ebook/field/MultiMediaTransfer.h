#pragma once

#include "platform/services/Cameras.h"

#include <QMap>

class CAtom;
struct MultiMediaContent;

// The files of a multimedia field: on the device, picked and waiting for the server, or on the server. Requests block.
class MultiMediaTransfer
{
public:
    explicit MultiMediaTransfer(const CAtom &field) : m_field(field) {}

    bool usesServer() const; // the record asks for it, and the data source is not on this device

    QString keepInGallery(const plat::Cameras::Taken &taken) const; // answers the copy's path; "": it failed
    QString takeAsContent(const plat::Cameras::Taken &taken, const QString &folder); // the copy's path or upload name
    // What fails is tried again at the next call. False: the server lacks one of the files.
    [[nodiscard]] bool uploadServer(const QStringList &savedPaths);

    QByteArray fileBytes(const QString &path) const;                       // of a file of the app
    QByteArray picture(const MultiMediaContent &content, int index) const; // as far as this device has it
    QByteArray pictureOrDownload(const MultiMediaContent &content, int index) const;
    QString clip(const MultiMediaContent &content) const; // a path of the app, or an address on the server

private:
    struct Upload
    {
        QString folder, galleryPath;
        QByteArray bytes;
        bool isSaved = false; // a saved record names it
    };

    QString fullPath(const QString &path) const;
    QString localPath(const MultiMediaContent &content, int index) const;
    QString serverUri() const;
    QString getDownloadServerURL(const MultiMediaContent &content, int index) const; // "": there is none

    const CAtom &m_field;
    QMap<QString, Upload> m_uploads; // by their names
};
