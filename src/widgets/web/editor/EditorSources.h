#pragma once

#include <QMap>
#include <QStringList>

#include <climits>
#include <functional>

// The pictures and films that the HTML of an editor names. Records hold their addresses relative to the app server, the
// page needs them whole. Only files that the user has picked are ever uploaded, whatever a source says.
class EditorSources
{
public:
    struct Limits // older forms have none
    {
        int fileSize = INT_MAX; // KB
        int fileCount = INT_MAX;
        int totalSize = INT_MAX; // MB
    };
    using Upload = std::function<bool(const QString &serverName, const QByteArray &bytes)>;

    QString add(const QString &path, const QByteArray &bytes); // a picked file; answers its source
    void clear() { m_picked.clear(); }

    static QString forPage(QString html, const QString &server);
    QString forRecord(QString html, const QString &server, const Upload &upload); // each file is uploaded once
    bool hasUnsent(const QString &html) const; // whether the HTML names a picked file that the server doesn't have
    // Why a further file of that many bytes cannot be inserted; "": it can.
    QString refusal(const QString &html, qint64 size, const Limits &limits) const;

private:
    struct File
    {
        QByteArray bytes;
        QString serverName; // empty: not uploaded yet
    };
    QMap<QString, File> m_picked; // by source
};
