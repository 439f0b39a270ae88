#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

#include <functional>
#include <memory>

// The client of the file service of an app server that speaks JSON.
class JsonServerImage
{
public:
    JsonServerImage() = default;
    Q_DISABLE_COPY(JsonServerImage)

    // The uploads block, and are true when the server has confirmed. Of `serverFileName` only the last part counts.
    // The first one sends the file `realFileName`, the second one only tells that name.
    [[nodiscard]] static bool fileUpload(const QString &server, const QString &serverFolder,
                                         const QString &serverFileName, const QString &realFileName);
    [[nodiscard]] static bool fileUpload(const QString &server, const QString &serverFolder,
                                         const QString &serverFileName, const QString &realFileName,
                                         const QByteArray &imageData);
    static QString getFileDownLoadUrl(const QString &server, const QString &fileName);

    // Fetches a file in the background, until the next fetch begins or this object ends.
    void imageDownloadToUri(const QString &server, const QString &fileName);
    void stop();
    std::function<void(const QByteArray &bytes, const QString &fileName)> setPictureData; // not called after a failure

private:
    std::shared_ptr<void> m_connection;
    QUrl m_address; // of the file that is being fetched
};
