#include "platform/controls/WebView.h"

#include "platform/core/Device.h"
#include "platform/core/LateLibrary.h"
#include "platform/io/Net.h"

#include <QDir>
#include <QFile>

namespace plat {

namespace {

// Under this name the login pages of an app keep their data. No app's id begins with a point.
QString loginsOf(const QString &app)
{
    return '.' + app;
}

} // namespace

WebView *WebView::make(const QRectF &frame)
{
    using Make = WebView *(*)(const QRectF &);
    const auto make = reinterpret_cast<Make>(lateFunction("webpages", "makeWebView"));
    return make ? make(frame) : nullptr;
}

WebView *WebView::makeForLogin(const QRectF &frame)
{
    const Net::AppScope logins(loginsOf(Net::app()));
    return make(frame);
}

QString WebView::dataFolder(const QString &app)
{
    return Device::library() + "/web" + (app.isEmpty() ? "" : '-' + app);
}

// An engine that has the folder open would write there again. The file in its place prevents that.
void WebView::removeData(const QString &app)
{
    for (const QString &folder : {dataFolder(app), dataFolder(loginsOf(app))}) {
        if (QDir(folder).exists() && QDir(folder).removeRecursively())
            std::ignore = QFile(folder).open(QFile::WriteOnly);
    }
}

} // namespace plat
