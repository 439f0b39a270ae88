#include "foundation/io/PictureDownload.h"

#include "foundation/text/URLEncoding.h"

#include <QCryptographicHash>
#include <QRegularExpression>
#include <QUrl>

// The request waits for the next pass of the event loop: the running script may need the picture at once, by finish().
PictureDownload::PictureDownload(const QString &address, Done done) : m_strAddress(address), m_done(std::move(done))
{
    m_http.setDelegate(this);
    m_calls.after(0, [this] { m_http.getAsynchronous(m_strAddress, "", HttpLib::Bytes, 0); });
}

void PictureDownload::finish()
{
    if (!isRunning())
        return;
    m_calls.cancelAll();
    m_http.stopConnection();
    end(m_http.get(URLEncoding::escapedAddress(m_strAddress), "", HttpLib::Bytes).toByteArray());
}

// The name keeps the address's ending, which tells a moving picture from others.
QString PictureDownload::relativePath(const QString &address)
{
    static const QRegularExpression ending(R"(\.[A-Za-z0-9]{1,8}\z)");
    const QByteArray name = QCryptographicHash::hash(address.toUtf8(), QCryptographicHash::Sha256).toHex();
    return "webimage/" + QString::fromLatin1(name) + ending.match(QUrl(address).path()).captured();
}

void PictureDownload::end(const QByteArray &bytes)
{
    m_busy.reset();
    const Done done = m_done;
    done(bytes);
}
