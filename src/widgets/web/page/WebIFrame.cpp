#include "widgets/web/page/WebIFrame.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/WidgetPage.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/TypeX.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/services/OtherApps.h"
#include "widgets/web/WebMemberId.h"
#include "widgets/web/page/MhtParser.h"
#include "widgets/web/page/WebIFrameAttrib.h"

#include <QRegularExpression>

using plat::Bundle;

namespace {

constexpr int kBottomGap = 10;
constexpr int kBack = 1154, kForward = 1155;

// Video pages serve their full player to a desktop browser.
const char kDesktopAgent[] =
    "Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/64.0.3282.137 Safari/537.36";
const char kPressPlay[] = "javascript:(function() { document.getElementsByClassName('ytp-large-play-button "
                          "ytp-button')[0].click(); })()";

// What the page says to the form, still escaped; nothing: the address is an ordinary one.
std::optional<QString> messageIn(const QString &address)
{
    QString last = address.section(u'/', -1);
    for (const QLatin1String marker : {QLatin1String("zorel@"), QLatin1String("ZorelResult=")}) {
        if (last.startsWith(marker))
            return last.remove(marker);
    }
    return std::nullopt;
}

// Escapes that are there stay in the query, where "%26" is not "&". A "#" before any query begins the fragment.
QString escapedAddress(const QString &text)
{
    static const QRegularExpression pathEnd(QStringLiteral("[?#]|$"));
    const qsizetype at = text.indexOf(pathEnd);
    const QString path = StringLib::stringByRemovingPercentEncoding(text.first(at));
    return StringLib::stringByAddingPercentEncoding(path) + text.mid(at, 1) +
           URLEncoding::escapedLoosePercents(URLEncoding::escaped(text.mid(at + 1), "%-._~!$&'()*+,;=:@/?"));
}

void answerDialogs(plat::WebView &web)
{
    web.onAlert = [](const QString &text) {
        VxLog::info("[WebIFrame] runJavaScriptAlertPanelWithMessage : " + text);
        VxAlertView::showSimpleAlertViewWithTitle("", text, Bundle::text("OK"));
    };
    web.onConfirm = [](const QString &text, const std::function<void(bool)> &answer) {
        VxLog::info("[WebIFrame] runJavaScriptConfirmPanelWithMessage : " + text);
        plat::show({.text = text,
                    .buttons = {Bundle::text("Cancel"), Bundle::text("OK")},
                    .answered = [answer](int button, const QString &) { answer(button == 1); }});
    };
    web.onPrompt = [](const QString &text, const QString &preset) {
        VxLog::info("[WebIFrame] runJavaScriptTextInputPanelWithPrompt : " + text);
        return preset;
    };
}

} // namespace

const ScriptMember<WebIFrame> WebIFrame::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, nullptr, &WebIFrame::set_Address},
    {1, MemberId::Hidden, nullptr, &WebIFrame::set_GdiProperty},
    {9, MemberId::Place, &WebIFrame::get_AtomProperty, &WebIFrame::set_AtomProperty},
    {10, MemberId::Width, &WebIFrame::get_AtomProperty, &WebIFrame::set_AtomProperty},
    {11, MemberId::Height, &WebIFrame::get_AtomProperty, &WebIFrame::set_AtomProperty},
    {12, WebMemberId::Source, &WebIFrame::get_Source, nullptr},
};

const ScriptAction<WebIFrame> WebIFrame::s_actions[] = {
    {6, MemberId::Move, &WebIFrame::raw_Navigate},
    {7, WebMemberId::Login, &WebIFrame::raw_Login},
    {8, 822, &WebIFrame::raw_RunScript},
};

void WebIFrame::loadHtml()
{
    const auto *attrib = getAttrib<WebIFrameAttrib>();
    if (!web() || !attrib)
        return;
    const QString text = attrib->htmlPath();
    if (!m_bankPayUrlString.isEmpty()) {
        const QByteArray body = text.isEmpty() ? QByteArray("") : text.toUtf8(); // a null body would make no POST
        web()->open(QUrl(std::exchange(m_bankPayUrlString, "")), body, true);
        return;
    }
    if (text.isEmpty())
        return;
    const QString file = pathInApp(StringLib::removeVKPath(text));
    if (FileLib::exists(file))
        control<WidgetPage>()->openFile(file);
    else
        loadAddress(text);
}

QString WebIFrame::getHtmlSource()
{
    if (!web())
        return m_strHtmlSource;
    const QVariant source = web()->read("document.documentElement.outerHTML.toString()");
    if (source.isValid())
        m_strHtmlSource = source.toString();
    else
        VxLog::error("evaluateJavaScript error : the page gives no answer");
    return m_strHtmlSource;
}

void WebIFrame::setContentString(const QString &text, bool)
{
    auto *attrib = getAttrib<WebIFrameAttrib>();
    if (text.isEmpty() || !attrib)
        return;
    attrib->setHtmlPath(text);
    if (getRunmode() || isScrollBinded()) // else the page comes as soon as it may load
        loadHtml();
}

void WebIFrame::setRunmode()
{
    initControl();
    const FormController *form = getUIViewController();
    if (form && form->document() && form->document() != m_objDoc) // the master of a book's pages, which has no script
        directExecute();
}

// The page loads only now, when the form's script is there to hear of it.
bool WebIFrame::directExecute()
{
    if (web()) { // else the rows of a list show it
        m_pAttrib->setAtomRunMode(1);
        loadHtml();
    }
    return false;
}

void WebIFrame::initControl()
{
    QRectF frame = getRectangle().getRect().normalized();
    frame.setHeight(qMax(0.0, frame.height() - kBottomGap));
    if (auto *page = control<WidgetPage>()) {
        page->setFrame(frame);
        refresh(); // the page may have stood beside the form, where widgets are hidden
        return;
    }
    auto *page = makeControl<WidgetPage>(WidgetPage::WithIndicator);
    if (!page)
        return;
    page->setFrame(frame);
    if (!web())
        return;
    page->onLoaded = [this] { pageFinished(); };
    web()->mayOpen = [this, alive = QPointer(page)](const QString &address, bool) {
        return alive && alive->parentView() && mayOpen(address);
    };
    web()->isMessage = [this, alive = QPointer(page)](const QString &address) {
        return alive && alive->parentView() && !isLoginDue() && messageIn(address);
    };
    web()->onMessage = [this, page](const QString &name, const QVariant &body, const QUrl &) {
        if (name.isEmpty() && page->parentView())
            calledByJavascrip(messageIn(body.toString()).value_or(""));
    };
    answerDialogs(*web());
    web()->setClear(true); // the cache is not emptied: that makes the engine lose loads, and ours ask for fresh pages
    if (getRunmode())
        loadHtml();
}

bool WebIFrame::hitTestEnded(const plat::Fingers &touches)
{
    return takesTouch(touches);
}

ScriptResult WebIFrame::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult WebIFrame::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult WebIFrame::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

plat::WebView *WebIFrame::web() const
{
    const auto *page = control<WidgetPage>();
    return page ? page->web() : nullptr;
}

QString WebIFrame::appId() const
{
    return appSetting() ? appSetting()->appId() : QString();
}

void WebIFrame::loadAddress(const QString &text)
{
    if (!TypeX::isDocumentType(text.section(u'.', -1).toLower()) && text.contains("autoplay=1"))
        m_bAutoPlay = true;
    const QString address = escapedAddress(text);
    if (address.contains("youtube"))
        web()->setAgent(kDesktopAgent);
    if (const QUrl url(address); !url.isRelative()) // a relative text is neither a file nor an address
        web()->open(url, {}, true);
}

// The page waits for the answer, so all that may read the page or lead it elsewhere is put off.
bool WebIFrame::mayOpen(const QString &address)
{
    if (isLoginDue()) {
        m_authed = true; // the login is for the widget's own page, whoever has asked for this one
        web()->setLogin(QUrl(escapedAddress(getAttrib<WebIFrameAttrib>()->htmlPath())), *m_userId, m_password);
        m_calls.after(0, [this] { loadHtml(); });
        return false;
    }
    if (address.startsWith("kftc-bankpay://"))
        return handToBank(address);
    if (address.startsWith("tel:"))
        askToCall(QString(address).remove("tel:"));
    return true;
}

bool WebIFrame::handToBank(const QString &address)
{
    auto &apps = plat::service<plat::OtherApps>();
    if (!apps.canOpen(address)) {
        plat::show({.title = Bundle::text("Notice"),
                    .text = Bundle::text("Install BankPay"),
                    .buttons = {Bundle::text("OK")},
                    .answered = [](int, const QString &) {
                        plat::service<plat::OtherApps>().open(Bundle::property("web.bankPayStore").toString());
                    }});
        return false;
    }
    if (address.contains("callbackparam1="))
        m_bankPayUrlString = address.section("callbackparam1=", 1).section(u'&', 0, 0);
    apps.open(address);
    return true;
}

void WebIFrame::askToCall(const QString &number)
{
    plat::show({.title = Bundle::text("Call Telephone"),
                .text = number,
                .buttons = {Bundle::text("Cancel"), Bundle::text("Call Telephone")},
                .answered = [number, widget = weak_from_this()](int button, const QString &) {
                    if (button == 1 && !widget.expired())
                        plat::service<plat::OtherApps>().open("tel:" + number);
                }});
}

void WebIFrame::calledByJavascrip(const QString &message)
{
    const QString text = StringLib::nonString(StringLib::stringByRemovingPercentEncoding(message));
    onCallMsgHandler(WidgetEvent::PageCalledForm, CVarArrayX::arguments({text}));
}

void WebIFrame::pageFinished()
{
    VxLog::info("[WebIFrame] didFinishNavigation");
    const QString address = QString::fromLatin1(web()->address().toEncoded());
    if (address.isEmpty())
        return; // the server has led straight to a message
    raiseEvent(WidgetEvent::WebPageLoaded,
               CVarArrayX::arguments({address.startsWith("file://") ? address.section(u'/', -1) : address}));
    if (m_bAutoPlay && web() && checkCurrentViewController()) {
        web()->run(kPressPlay);
        m_bAutoPlay = false;
    }
}

bool WebIFrame::checkCurrentViewController() const
{
    if (appSetting() && appSetting()->isFolbry())
        return true;
    return screen() && screen() == plat::Controller::top();
}

ScriptResult WebIFrame::get_Source(int, const CVarArrayX &, VariantX &value)
{
    value.setValueWithString(getHtmlSource());
    return ScriptResult::Done;
}

ScriptResult WebIFrame::set_Address(int, const CVarArrayX &, const VariantX &value)
{
    QString text = value.toStringX();
    if (text.endsWith(".mht", Qt::CaseInsensitive)) {
        MhtParser().parsingMhtFile(AppManager::getConvertPath(appId(), text));
        text.replace(".mht", ".html", Qt::CaseInsensitive);
    } else if (text.startsWith("://")) {
        text.remove(0, 3);
    }
    setContentString(text, false);
    return ScriptResult::Done;
}

ScriptResult WebIFrame::raw_Navigate(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        loadHtml();
    else if (web() && args[1].toInt() == kForward)
        web()->forward();
    else if (web() && args[1].toInt() == kBack)
        web()->back();
    return ScriptResult::Done;
}

ScriptResult WebIFrame::raw_Login(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 3)
        return ScriptResult::BadArguments;
    m_userId = args[2].toStringX();
    m_password = args[3].toStringX();
    return ScriptResult::Done;
}

ScriptResult WebIFrame::raw_RunScript(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (web())
        web()->run(args[1].toStringX());
    return ScriptResult::Done;
}
