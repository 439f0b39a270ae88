#pragma once

#include <QStringList>
#include <QWebEngineUrlRequestInterceptor>

#include <functional>
#include <optional>

namespace plat {

QString originOf(const QUrl &url); // scheme, host and port: what browsers call one site

// Sees all requests of one page: gives the browser another name, passes the cache by, and keeps the page from the files
// of the device.
class PageRequests : public QWebEngineUrlRequestInterceptor
{
public:
    using QWebEngineUrlRequestInterceptor::QWebEngineUrlRequestInterceptor;
    void interceptRequest(QWebEngineUrlRequestInfo &info) override;

    QByteArray agent;
    bool skipsCache = false;
    std::optional<QStringList> files; // nothing: all
    std::function<bool(const QWebEngineUrlRequestInfo &)> refuses;

private:
    bool allows(const QString &path) const;
};

} // namespace plat
