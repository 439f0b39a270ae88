#include "engine/widget/action/PostalWebView.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/action/ActionDetails.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/PageTemplate.h"
#include "platform/io/Bundle.h"

namespace {

// The address that the settings name, else the page that the app carries, which uses a service of others.
void openPage(plat::WebView &web)
{
    const QString address = plat::Bundle::property("widget.postalPage").toString();
    if (!address.isEmpty()) {
        web.open(QUrl(address));
        return;
    }
    const QString service = plat::Bundle::property("widget.postalService").toString();
    const QString failure = PageTemplate::scriptText(plat::Bundle::text("No postal service"));
    web.openText(PageTemplate::load("PostalPage", {{"%SERVICE%", service.toHtmlEscaped()}, {"%FAILURE%", failure}}),
                 QUrl(service));
}

} // namespace

void PostalAddress::setResult(const CAtom &atom, const PostalButtonInfo &targets) const
{
    const std::pair<QString, QString> results[] = {
        {targets.PostalCode, postalCode}, {targets.Address, address}, {targets.ExtraAddress, extraAddress}};
    for (const auto &[name, text] : results) {
        CAtom *target = atomBeside(atom, name);
        if (!target)
            continue;
        target->setContentString(text, true);
        target->refresh();
    }
}

PostalWebView::PostalWebView(const QRectF &frame) : WidgetPage(Silent)
{
    setFrame(frame);
    if (!web())
        return;
    web()->onMessage = [this](const QString &name, const QVariant &body, const QUrl &) {
        VxLog::info(QStringLiteral("[PostalWebView] userContentController : %1").arg(name));
        const QVariantMap found = body.toMap();
        if (name == QLatin1String("callBackHandler") && completePostal)
            completePostal({found["zonecode"].toString(), found["address"].toString(), found["extraAddr"].toString()});
    };
    onFailed = [this] { showNote("No postal service"); };
    openPage(*web());
}
