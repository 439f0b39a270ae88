#include "platform/web/PageRequests.h"

#include <QDir>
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
        if (!allows(path))
            info.block(true);
        else if (const QString stored = storedPath(path); stored != path)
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
