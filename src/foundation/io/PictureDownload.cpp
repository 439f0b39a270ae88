#include "foundation/io/PictureDownload.h"

#include <QCryptographicHash>
#include <QRegularExpression>
#include <QUrl>

PictureDownload::PictureDownload(const QString &address, Done done) : m_done(std::move(done))
{
    m_http.setDelegate(this);
    m_http.getAsynchronous(address, "", HttpLib::Bytes, 0);
}

// The ending stays, since it tells a moving picture from others.
QString PictureDownload::relativePath(const QString &address)
{
    static const QRegularExpression ending(R"(\.[A-Za-z0-9]{1,8}\z)");
    const QByteArray name = QCryptographicHash::hash(address.toUtf8(), QCryptographicHash::Sha256).toHex();
    return "webimage/" + QString::fromLatin1(name) + ending.match(QUrl(address).path()).captured();
}

void PictureDownload::didReceiveResponse(const QVariant &result, int)
{
    m_busy.reset();
    if (const QByteArray bytes = result.toByteArray(); !bytes.isEmpty())
        m_done(bytes);
}
