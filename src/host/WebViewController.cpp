#include "host/WebViewController.h"

#include "foundation/text/StringLib.h"
#include "platform/controls/Label.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"

#include <QRegularExpression>
#include <QUrl>

namespace {

// The page may lead on to any address; files of the device and other programs are none of its business.
bool isWebAddress(const QString &address)
{
    const QUrl url(address);
    return (url.scheme() == "http" || url.scheme() == "https") && url.isValid() && !url.host().isEmpty();
}

QString withScheme(const QString &address)
{
    static const QRegularExpression scheme("^[A-Za-z][A-Za-z0-9+.-]*:(?![0-9])"); // digits are the port of a host
    return address.contains(scheme) ? address : StringLib::httpString(address);
}

} // namespace

void WebViewController::fill(plat::View &room)
{
    auto *note = room.add<plat::Label>(room.bounds());
    note->setText(plat::Bundle::text("No Page"));
    note->setAlign(Qt::AlignCenter);
    const QString address = withScheme(m_strAddress.trimmed());
    plat::WebView *page = isWebAddress(address) ? plat::WebView::make(room.bounds()) : nullptr;
    if (!page)
        return;
    room.insert(page, 0);
    note->setHidden(true);
    page->onBegin = [note] { note->setHidden(true); };
    page->onFail = [note](const QString &) { note->setHidden(false); };
    page->onEnd = [page] { page->onFail = {}; }; // a link that fails leaves the page in its place
    page->mayOpen = [](const QString &next, bool) { return isWebAddress(next); };
    page->open(QUrl(address));
}
