/*
 * Shows the web pages of a payment and tells the widget how it ended. PaymentNavigation sorts the
 * addresses that a page wants to open, and mayOpen acts on the kind it finds. The payment ends in
 * completePayment, which raises success or failure, or in didRecievedZorelResult, which has the
 * widget open a result page; both stop if finish() refuses. pageBegan, pageEnded and showNoPage
 * keep the busy mark, the note and the close button in step with loading.
 */
#include "widgets/payment/PGWebViewController.h"

#include "foundation/dialogs/TitleBar.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/WebView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/OtherApps.h"
#include "widgets/payment/PaymentNavigation.h"

namespace {

const QString g_cancelQuestion = "진행중인 결제가 취소됩니다."; // of the payment page

void callSchemesorAppStore(const QString &address, const QString &storePage)
{
    auto &apps = plat::service<plat::OtherApps>();
    // An app that can take the address is preferred. Failing that, the store page is offered, and
    // with no store page known the user is only told.
    if (apps.canOpen(address)) {
        apps.open(address);
    } else if (storePage.isEmpty()) {
        VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("Notice"), plat::Bundle::text("No payment app"),
                                                  plat::Bundle::text("OK"));
    } else {
        const auto goToStore = [storePage](int, const QString &) { plat::service<plat::OtherApps>().open(storePage); };
        plat::show({.title = plat::Bundle::text("Notice"),
                    .text = plat::Bundle::text("Payment app in store"),
                    .buttons = {plat::Bundle::text("Go to store")},
                    .answered = goToStore});
    }
}

bool isGatewayPage(const QString &address) // the gateway's pages have their own way to cancel
{
    for (const char *key : {"payment.inicis", "payment.kcp"}) {
        const QString domain = plat::Bundle::property(key).toString();
        // An unset domain has to be skipped: contains() is true for an empty text, so every
        // address would count as a gateway page.
        if (!domain.isEmpty() && address.contains(domain))
            return true;
    }
    return address.contains("do?iamport");
}

} // namespace

PGWebViewController::PGWebViewController(PaymentButton *widget, bool hasBar, bool isHorizontal)
    : m_pWidget(widget), m_bHasBar(hasBar), m_bHorizontal(isHorizontal)
{}

void PGWebViewController::completePayment(bool isApproved)
{
    if (!finish())
        return;
    m_busy.reset();
    // The events are raised once the screen has closed, so a handler can open something of its
    // own. The weak pointer covers a widget that has gone in the meantime.
    dismiss(true, [weak = m_pWidget, isApproved] {
        PaymentButton *widget = weak;
        if (widget && isApproved)
            widget->paymentSuccessedEvent();
        else if (widget)
            widget->paymentFailedEvent();
    });
}

void PGWebViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::black);
    double top = plat::Device::current().statusBar;
    if (m_bHasBar) {
        auto *bar = view()->add<TitleBar>(view()->bounds().width(), m_bHorizontal, plat::Bundle::text("Payment"));
        m_pClose = &bar->closeButton();
        m_pClose->setHidden(true);
        m_pClose->onTap = [this](plat::Button &) { completePayment(false); };
        top = bar->frame().bottom();
    }
    if (plat::WebView *page = addPage(top)) {
        page->onAlert = [](const QString &text) {
            VxAlertView::showSimpleAlertViewWithTitle("", text, plat::Bundle::text("OK"));
        };
        // Only the question about cancelling gets a yes, and it must match g_cancelQuestion letter
        // for letter. The user sees none of these questions; the others are answered no.
        page->onConfirm = [](const QString &text, const std::function<void(bool)> &answer) {
            answer(text == g_cancelQuestion);
        };
        // A prompt gets its own preset back without being shown.
        page->onPrompt = [](const QString &, const QString &preset) { return preset; };
    }
    // Covers the same area as the page and is added after it, so that it can hide a page that has
    // failed.
    m_pNote = view()->add<plat::Label>(view()->bounds().adjusted(0, top, 0, 0));
    m_pNote->setBackground(Qt::white);
    m_pNote->setAlign(Qt::AlignCenter);
    m_pNote->setHidden(true);
}

void PGWebViewController::reloadWebpageURL(const QString &address)
{
    // An address that is not loaded is only logged; the payment stays open.
    if (!load(QUrl(address)))
        VxLog::error("A payment ignores a way back that is no web address");
}

void PGWebViewController::didRecievedZorelResult(const QString &result)
{
    // A bank app may come back without naming a form: then the page still has to tell the outcome.
    if (!result.contains("?C=") || !finish())
        return;
    m_busy.reset();
    // The widget opens the result page before this screen closes, and no success or failure event
    // is raised here.
    if (PaymentButton *widget = m_pWidget)
        widget->openPage(result);
    dismiss(false);
}

bool PGWebViewController::mayOpen(const QString &address)
{
    // The address may lead to another app, with no page end to follow; pageBegan sets the mark
    // again if a page does load.
    m_busy.reset();
    const PaymentNavigation navigation = PaymentNavigation::of(address);
    switch (navigation.kind) {
    case PaymentNavigation::Return:
        // Put off until this method has answered, because it loads another address into the same
        // page.
        m_calls.after(0, [this, navigation] { reloadWebpageURL(navigation.text); });
        return false;
    case PaymentNavigation::Store:
        plat::service<plat::OtherApps>().open(address);
        break;
    case PaymentNavigation::CardApp:
        m_calls.after(0, [address, navigation] { callSchemesorAppStore(address, navigation.text); });
        break;
    case PaymentNavigation::Result: // the result has been heard already
    case PaymentNavigation::Allow:
        break;
    }
    // Only a way back is refused above, since its target is loaded instead. Store and card app
    // addresses are handed to other apps and still answered with true.
    return true;
}

bool PGWebViewController::isResult(const QString &address) const
{
    return PaymentNavigation::of(address).kind == PaymentNavigation::Result;
}

void PGWebViewController::takeMessage(const QString &name, const QVariant &body)
{
    // A message without a name carries the result itself, whose text PaymentNavigation takes out.
    if (name.isEmpty())
        didRecievedZorelResult(PaymentNavigation::of(body.toString()).text);
    else if (name == "approval" || name == "fail")
        completePayment(name == "approval");
}

void PGWebViewController::showNoPage(const QString &reason)
{
    if (!m_pClose) { // without a close button the user would have no way out
        completePayment(false);
        return;
    }
    m_pClose->setHidden(false);
    m_pNote->setText(reason);
    m_pNote->setHidden(false);
}

void PGWebViewController::pageBegan()
{
    m_pNote->setHidden(true);
    // A mark that is already there is kept, so a second start before the page ends does not make
    // it anew.
    if (!m_busy)
        m_busy.emplace();
}

void PGWebViewController::pageEnded(bool isLoaded)
{
    m_busy.reset();
    // A gateway page that has loaded hides the button. The same page shows it after a failed load,
    // and so does a loaded page from elsewhere.
    if (m_pClose) // a page that has failed offers no way to cancel
        m_pClose->setHidden(isLoaded && isGatewayPage(m_pPage->address().toString()));
}
