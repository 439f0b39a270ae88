#include "widgets/payment/PaymentPage.h"

#include "engine/roles/PaymentScreen.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"

namespace {

const QString g_noPageCall = "noPage";

bool isWeb(const QUrl &address)
{
    return address.scheme() == "http" || address.scheme() == "https";
}

} // namespace

void PaymentPage::start(const QString &address)
{
    m_first = QUrl(address);
    if (!load(m_first))
        showNoPage(plat::Bundle::text(m_pPage ? "No payment service" : "No web pages"));
}

plat::WebView *PaymentPage::addPage(double top)
{
    m_pPage = plat::WebView::makeForLogin(view()->bounds().adjusted(0, top, 0, 0));
    if (!m_pPage)
        return nullptr;
    view()->insert(m_pPage);
    // The view may outlive this screen by a moment.
    const auto isOpen = [this, self = weak_from_this()] { return !self.expired() && !m_bFinished; };
    m_pPage->mayOpen = [=, this](const QString &address, bool) {
        if (!isOpen())
            return false;
        m_bHasPage |= !isWeb(QUrl(address)); // a page is there to ask for an app
        return mayOpen(address);
    };
    m_pPage->onBegin = [=, this] {
        if (!isOpen())
            return;
        m_calls.cancel(g_noPageCall);
        pageBegan();
    };
    m_pPage->onEnd = [=, this] {
        if (!isOpen())
            return;
        m_bHasPage = true;
        pageEnded(true);
    };
    m_pPage->onFail = [=, this](const QString &) {
        if (!isOpen())
            return;
        pageEnded(false);
        // A page that hands on to another one before it has ended counts as failed too.
        if (!m_bHasPage)
            m_calls.after(
                0.5, [this] { showNoPage(plat::Bundle::text("No payment service")); }, g_noPageCall);
    };
    m_pPage->isMessage = [=, this](const QString &address) { return isOpen() && isResult(address); };
    m_pPage->onMessage = [=, this](const QString &name, const QVariant &body, const QUrl &origin) {
        if (!isOpen())
            return;
        const bool isFirstHost = !m_first.host().isEmpty() && origin.host() == m_first.host();
        // After https only https counts: for a page without it any router on the way may answer.
        const bool isSafe = origin.scheme() == "https" || m_first.scheme() != "https";
        if (isSafe && (isFirstHost || PaymentScreen::isPaymentHost(origin)))
            takeMessage(name, body);
        else
            VxLog::error("A payment ignores the message of a page from " + origin.host());
    };
    return m_pPage;
}

bool PaymentPage::load(const QUrl &address)
{
    if (!m_pPage || !isWeb(address))
        return false;
    m_pPage->open(address, {}, true);
    return true;
}

bool PaymentPage::finish()
{
    return !std::exchange(m_bFinished, true);
}
