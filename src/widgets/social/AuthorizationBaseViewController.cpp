#include "widgets/social/AuthorizationBaseViewController.h"

#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/WebView.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "widgets/social/BaseOpenAuth.h"

namespace {

using plat::Bundle;

constexpr double BarHeight = 44;
// Google shows its login page to browsers only.
constexpr char BrowserAgent[] =
    "Mozilla/5.0 (Macintosh; Intel Mac OS X 12_3_1) AppleWebKit/605.1.15 (KHTML, like Gecko) "
    "Version/15.3 Safari/605.1.15";

// An address as pages report it: escaped, with scheme and host in small letters.
QString comparable(const QString &address)
{
    const QUrl url(address);
    return url.isValid() ? QString::fromLatin1(url.toEncoded()) : address;
}

} // namespace

std::optional<AuthorizationRedirect> AuthorizationRedirect::read(const QString &address, const QString &redirectURL)
{
    if (redirectURL.isEmpty() || !comparable(address).startsWith(comparable(redirectURL)))
        return std::nullopt;
    AuthorizationRedirect redirect;
    const QString query = address.section(u'#', 0, 0).section(u'?', 1, 1); // Facebook appends "#_=_"
    for (const QString &part : query.split(u'&')) {
        if (!part.contains(u'='))
            continue;
        const QString name = part.section(u'=', 0, 0);
        const QString value = part.section(u'=', 1);
        if (name == "code")
            redirect.code = QUrl::fromPercentEncoding(value.toUtf8());
        else if (name == "state")
            redirect.state = QUrl::fromPercentEncoding(value.toUtf8());
        else if (name == "error_description")
            redirect.errorDescription = value;
    }
    return redirect;
}

AuthorizationBaseViewController::AuthorizationBaseViewController(const BaseOpenAuth &openAuth, const QString &address)
    : m_strTitle(openAuth.serviceName() + " Login"),
      m_strAddress(address),
      m_strRedirectURL(openAuth.redirectURL()),
      m_bGoogle(openAuth.oauthKind() == BaseOpenAuth::Google)
{}

void AuthorizationBaseViewController::loadView()
{
    const plat::Device &device = plat::Device::current();
    const QSizeF screen = device.shownScreen();
    const double top = device.landscape ? 0 : device.statusBar;
    const double bottom = top + BarHeight;
    setView(std::make_unique<plat::View>(QRectF({}, screen)));
    view()->setBackground(Qt::white);
    view()->add(QRectF(0, 0, screen.width(), bottom))->setBackground(QColor(247, 247, 247));
    view()->add(QRectF(0, bottom - 0.5, screen.width(), 0.5))->setBackground(QColor(200, 200, 200));

    auto *title = view()->add<plat::Label>(QRectF(80, top, screen.width() - 160, BarHeight), Bundle::text(m_strTitle));
    title->setFont(plat::systemFont(17, plat::Bold));
    title->setAlign(Qt::AlignCenter);
    auto *cancel = view()->add<plat::Button>(QRectF(0, top, 80, BarHeight), Bundle::text("Cancel"));
    cancel->label().setFont(plat::systemFont(17));
    cancel->setTitleColour(QColor(0, 122, 255));
    cancel->onTap = [this](plat::Button &) { close(); };

    loadWebView(QRectF(1, bottom, screen.width() - 2, screen.height() - bottom));
}

int AuthorizationBaseViewController::orientations() const
{
    return plat::Device::current().landscape ? Landscape : Portrait;
}

void AuthorizationBaseViewController::loadWebView(const QRectF &frame)
{
    plat::WebView *web = plat::WebView::makeForLogin(frame);
    if (web)
        view()->insert(web);
    auto *notice = view()->add<plat::Label>(frame, Bundle::text(web ? "social.unreachable" : "No web pages"));
    notice->setBackground(Qt::white);
    notice->setAlign(Qt::AlignCenter);
    notice->setLines(0);
    if (!web)
        return;
    notice->setHidden(true);
    web->setBackground(m_bGoogle ? Qt::blue : Qt::white);
    if (m_bGoogle)
        web->setAgent(BrowserAgent);
    web->mayOpen = [this](const QString &address, bool) { return mayOpen(address); };
    web->onBegin = [notice] { notice->setHidden(true); };
    web->onFail = [this, notice](const QString &error) {
        if (m_redirect || m_bClosing)
            return;
        VxLog::error(m_strTitle + " : didFailNavigation " + HttpLib::loggedAddress(error));
        notice->setHidden(error.contains("ABORTED")); // a load that gave way to another leaves the page as it is
    };
    web->onMessage = [](const QString &name, const QVariant &, const QUrl &) {
        VxLog::debug("didReceiveScriptMessage : " + name);
    };
    web->onAlert = [](const QString &text) { VxAlertView::showSimpleAlertViewWithTitle("", text, Bundle::text("OK")); };
    web->onConfirm = [](const QString &question, const std::function<void(bool)> &answer) {
        const QStringList buttons{Bundle::text("Cancel"), Bundle::text("OK")};
        plat::show(
            {.text = question, .buttons = buttons, .answered = [answer](int button, auto &) { answer(button == 1); }});
    };
    web->onPrompt = [](const QString &, const QString &preset) { return preset; };
    web->open(QUrl(m_strAddress), {}, true);
}

bool AuthorizationBaseViewController::mayOpen(const QString &address)
{
    const auto redirect = AuthorizationRedirect::read(address, m_strRedirectURL);
    if (redirect && !m_redirect) {
        m_redirect = redirect;
        m_later.after(0, [this] { close(); }); // the page waits for the answer of this function
    }
    return !redirect;
}

void AuthorizationBaseViewController::close()
{
    if (std::exchange(m_bClosing, true) || !presenter())
        return;
    presenter()->dismiss(true, [closed = onClosed, redirect = m_redirect] { closed(redirect); });
}
