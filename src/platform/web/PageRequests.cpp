#include "platform/web/PageRequests.h"

#include <QDir>
#include <QFile>
#include <QWebEngineUrlRequestInfo>

#include <algorithm>

namespace plat {

namespace {

// An app's files may lie in its folder under the escaped forms of their names, by which its pages do not know them.
QString storedPath(const QString &path)
{
    QString stored;
    for (const QString &name : path.split(u'/', Qt::SkipEmptyParts)) {
        const QString plain = stored + u'/' + name;
        const QString escaped = stored + u'/' + QUrl::toPercentEncoding(name, "!$&'()*+,;=:@?");
        stored = !QFileInfo::exists(plain) && QFileInfo::exists(escaped) ? escaped : plain;
    }
    return stored;
}

// Another user may have made the page, such as a web archive that lies beside the app's records.
bool isDatabase(const QString &path)
{
    const QByteArray start = "SQLite format 3";
    QFile file(path);
    return file.open(QFile::ReadOnly) && file.read(start.size()) == start;
}

} // namespace

QString originOf(const QUrl &url)
{
    const int port = url.port(url.scheme() == "https" ? 443 : 80);
    return QString("%1://%2:%3").arg(url.scheme(), url.host()).arg(port);
}

void PageRequests::interceptRequest(QWebEngineUrlRequestInfo &info)
{
    if (refuses && refuses(info)) {
        info.block(true);
        return;
    }
    if (info.requestUrl().isLocalFile()) {
        const QString path = QDir::cleanPath(info.requestUrl().toLocalFile());
        const QString stored = storedPath(path);
        if (!allows(path) || isDatabase(stored))
            info.block(true);
        else if (stored != path)
            info.redirect(QUrl::fromLocalFile(stored));
        return;
    }
    if (!agent.isEmpty())
        info.setHttpHeader("User-Agent", agent);
    // Another server would have to allow this header first.
    if (skipsCache && originOf(info.requestUrl()) == originOf(info.firstPartyUrl()))
        info.setHttpHeader("Cache-Control", "no-cache");
}

bool PageRequests::allows(const QString &path) const
{
    return !files || std::ranges::any_of(*files, [&](const QString &allowed) {
        return !allowed.isEmpty() && (path + u'/').startsWith(QDir::cleanPath(allowed) + u'/');
    });
}

} // namespace plat
