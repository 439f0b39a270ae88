/*
 * Shows a payment page above a toolbar and waits for its result. The result comes either from the
 * page, as an address with a mark that mayOpen() stops and hands to calledByJavascrip(), or from
 * outside through didRecievedZorelResult(). Both ways of success meet in onSuccessForPayment(),
 * which reports before it closes. The address must be set before the view loads, because addPage()
 * reads it once.
 */
#include "store/market/PaymentViewController.h"

#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxAlertView.h"
#include "platform/controls/Label.h"
#include "platform/controls/Toolbar.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/screen/Alert.h"

namespace {

constexpr double kBarHeight = 44;
const QString g_resultMark = "ZorelResult=";

} // namespace

PaymentViewController::~PaymentViewController()
{
    // The handlers of the page hold a plain pointer to this object, so they are taken off before
    // it goes.
    stopListening();
}

void PaymentViewController::onActionClose()
{
    stopListening();
    m_busy.reset();
    dismiss(true);
}

void PaymentViewController::onSuccessForPayment()
{
    if (m_onPaid)
        m_onPaid();
    onActionClose();
}

void PaymentViewController::calledByJavascrip(const QString &escapedResult)
{
    const QString result = QUrl::fromPercentEncoding(escapedResult.toUtf8());
    // Whatever begins with "Y" is a success and exactly "Cancel" closes; any other result leaves
    // the page open.
    if (result.startsWith('Y'))
        onSuccessForPayment();
    else if (result == "Cancel")
        onActionClose();
}

void PaymentViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::black);
    const QSizeF size = view()->bounds().size();
    const double top = !SystemLib::checkFixScreenSize() && SystemLib::checkNotchDevice() ? 44 : 20;
    // With a height of 800 and a home indicator of 34 the bar starts at 722; below a notch the
    // page then runs from 44 and is 678 high.
    const double barTop = size.height() - SystemLib::getHomeIndicatorBottomHeight() - kBarHeight;
    addPage({0, top, size.width(), barTop - top});
    auto *bar = view()->add<plat::Toolbar>(QRectF(0, barTop, size.width(), kBarHeight), true);
    bar->setItems({{}, {.title = plat::Bundle::text("Close"), .onTap = [this] { onActionClose(); }}});
}

void PaymentViewController::didRecievedZorelResult(const QString &result)
{
    const QString ok = plat::Bundle::text("OK");
    if (result.startsWith('Y')) {
        if (result.endsWith("charge"))
            VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Cash charged"), ok);
        onSuccessForPayment();
        return;
    }
    // The screen stays until the member confirms. It may be gone by then, so the answer holds it
    // weakly and locks it for the call.
    plat::show({.text = plat::Bundle::text("Purchase failed"),
                .buttons = {ok},
                .answered = [this, self = weak_from_this()](int, const QString &) {
                    if (const auto alive = self.lock())
                        onActionClose();
                }});
}

void PaymentViewController::addPage(const QRectF &frame)
{
    auto *note = view()->add<plat::Label>(frame); // shows in place of a page that does not come
    note->setBackground(Qt::white);
    note->setAlign(Qt::AlignCenter);
    const plat::Net::AppScope launcher(""); // an app could else read the member's session
    m_pPage = m_strUrl.isEmpty() ? nullptr : plat::WebView::make(frame);
    const auto showNote = [this, note] {
        note->setText(plat::Bundle::text("No Page"));
        note->toFront();
        m_busy.reset();
    };
    if (!m_pPage) {
        showNote();
        return;
    }
    view()->insert(m_pPage);
    m_pPage->setBackground(Qt::white);
    m_pPage->mayOpen = [this](const QString &address, bool) { return mayOpen(address); };
    m_pPage->onBegin = [this] {
        m_busy.emplace();
        m_pPage->toFront();
    };
    m_pPage->onFail = [showNote](const QString &) { showNote(); };
    // Until a first page has ended, a failure brings up the note; later ones only remove the
    // indicator.
    m_pPage->onEnd = [this] {
        m_busy.reset();
        m_pPage->onFail = [this](const QString &) { m_busy.reset(); }; // from now on there is a page to stay on
    };
    m_pPage->skipCache();
    m_pPage->open(QUrl(m_strUrl));
}

bool PaymentViewController::mayOpen(const QString &address)
{
    // Only the part after the last slash is searched: "shop/done?ZorelResult=Y" gives the result
    // "Y". All that follows the mark belongs to the result.
    const QString last = address.section('/', -1, -1, QString::SectionSkipEmpty); // with the query
    const qsizetype mark = last.indexOf(g_resultMark);
    if (mark < 0)
        return true;
    m_busy.reset(); // a page that is stopped while it loads reports no end
    // The result can close the screen, and stopListening() replaces this very handler. So it is
    // dealt with after the handler has returned.
    m_calls.after(0, [this, result = last.mid(mark + g_resultMark.size())] { calledByJavascrip(result); });
    return false;
}

void PaymentViewController::stopListening()
{
    // Also drops a result that mayOpen() has queued but that has not been dealt with yet.
    m_calls.cancelAll();
    if (!m_pPage)
        return;
    m_pPage->mayOpen = [](const QString &, bool) { return false; };
    m_pPage->onBegin = m_pPage->onEnd = {};
    m_pPage->onFail = {};
}
