#include "host/WebViewController.h"

#include "foundation/StringLib.h"
#include "platform/WebView.h"

#include <QUrl>

namespace {

// The page may lead on to any address; files of the device and other programs are none of its business.
bool isWebAddress(const QString &address)
{
    const QString scheme = QUrl(address).scheme();
    return scheme == "http" || scheme == "https";
}

} // namespace

void WebViewController::fill(plat::View &room)
{
    plat::WebView *page = plat::WebView::make(room.bounds());
    if (!page)
        return;
    room.insert(page);
    page->mayOpen = [](const QString &next, bool) { return isWebAddress(next); };
    page->open(QUrl(StringLib::httpString(m_strAddress.trimmed())));
}
