#include "platform/web/PageView.h"

#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/core/Turn.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Window.h"
#include "platform/web/PageDocuments.h"
#include "platform/web/PageHost.h"
#include "platform/web/PageRequests.h"
#include "platform/web/PdfPages.h"

#include <QAuthenticator>
#include <QEventLoop>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkCookie>
#include <QRegularExpression>
#include <QTimer>
#include <QWebEngineCookieStore>
#include <QWebEngineHttpRequest>
#include <QWebEngineLoadingInfo>
#include <QWebEngineNewWindowRequest>
#include <QWebEngineProfile>
#include <QWebEngineScript>
#include <QWebEngineScriptCollection>
#include <QWebEngineSettings>
#include <QWebEngineView>

namespace plat {

namespace {

constexpr int kLongestText = 2'000'000; // letters of an address, which is how the engine takes a text
constexpr int kPatience = 10'000;       // milliseconds for the answer of a page that may hang
constexpr int kLongestScript = 30'000;  // milliseconds that anybody waits for the end of a script

bool g_isReading = false; // the app waits for any of its pages

// Whether the engine can show the address. All others are messages to the app or calls of other apps.
bool isShown(const QUrl &url)
{
    static const QStringList schemes{"http", "https", "file", "data", "blob", "about", "chrome-extension"};
    return schemes.contains(url.scheme());
}

bool isWeb(const QUrl &url)
{
    return url.scheme() == "http" || url.scheme() == "https";
}

QString textFileOf(const PageView *view)
{
    return Device::temporary() + QString("/page-%1.html").arg(quintptr(view));
}

// Addresses inside the text then count from `base`.
QString withBase(const QString &html, const QUrl &base)
{
    static const QRegularExpression type("^\\s*(<!doctype[^>]*>)?", QRegularExpression::CaseInsensitiveOption);
    const qsizetype at = type.match(html).capturedEnd();
    const QString tag = "<base href=\"" + QString::fromLatin1(base.toEncoded()).toHtmlEscaped() + "\">";
    return base.isEmpty() ? html : html.left(at) + tag + html.mid(at);
}

} // namespace

PageView::PageView(const QRectF &frame)
    : WebView(frame),
      m_pPage(new Page(*this)),
      m_pRequests(new PageRequests(m_pPage)),
      m_pDocuments(std::make_unique<PageDocuments>(*this))
{
    m_pRequests->refuses = [view = QPointer(this)](const QWebEngineUrlRequestInfo &request) {
        return view && view->refuses(request);
    };
    m_pPage->setUrlRequestInterceptor(m_pRequests);
    auto *widget = new QWebEngineView;
    widget->setPage(m_pPage);
    widget->setContextMenuPolicy(Qt::NoContextMenu);
    widget->resize(bounds().size().toSize());
    m_pHost = add<PageHost>(widget, *m_pPage);
    if (!Window::current())
        widget->show(); // into memory: the engine draws no hidden pages

    m_scriptPatience.setSingleShot(true);
    QObject::connect(&m_scriptPatience, &QTimer::timeout, m_pHost, [this] { endWork(m_pScriptWork); });
    QObject::connect(m_pPage, &QWebEnginePage::loadingChanged, m_pHost,
                     [this](const QWebEngineLoadingInfo &info) { loadingChanged(info); });
    QObject::connect(m_pPage, &QWebEnginePage::renderProcessTerminated, m_pHost, [this] { crashed(); });
    QObject::connect(m_pPage, &QWebEnginePage::authenticationRequired, m_pHost,
                     [this](const QUrl &address, QAuthenticator *answer) { logIn(address, *answer); });
    // There is one window: what would open another one shows here.
    QObject::connect(m_pPage, &QWebEnginePage::newWindowRequested, m_pHost,
                     [this](QWebEngineNewWindowRequest &request) {
                         tell([url = request.requestedUrl()](PageView &view) { view.open(url, {}, false); });
                     });
}

PageView::~PageView()
{
    endWork(m_pScriptWork); // the engine keeps a script that hangs
    if (m_pPage)
        m_pPage->leave();
    if (!m_strTextFile.isEmpty())
        QFile::remove(m_strTextFile);
}

void PageView::open(const QUrl &address, const QByteArray &post, bool fresh)
{
    QWebEngineHttpRequest request(address, post.isNull() ? QWebEngineHttpRequest::Get : QWebEngineHttpRequest::Post);
    if (!post.isNull()) {
        request.setPostData(post);
        request.setHeader("Content-Type", "application/x-www-form-urlencoded");
    }
    if (fresh)
        request.setHeader("Cache-Control", "no-cache");
    // Another user may have written the address. The engine would run the one as a script of the page that shows, and
    // take the other for an order to itself.
    const bool isOrder = address.scheme() == "javascript" || address.scheme() == "chrome";
    const bool isNowhere = isOrder || (isWeb(address) && address.host().isEmpty());
    if (isNowhere || (isWeb(address) && Device::current().network == 0)) {
        begun();
        ended(isNowhere ? "No web address" : "No network");
        return;
    }
    if (!m_pPage)
        return;
    confirmed(false);
    // Of a jump inside the page, or an address that it does not show, the engine reports neither begin nor end.
    const bool isJump = address.hasFragment() && address.matches(m_pPage->url(), QUrl::RemoveFragment);
    if (isShown(address) && !isJump)
        m_work.emplace();
    m_pPage->settings()->resetAttribute(QWebEngineSettings::LocalContentCanAccessFileUrls);
    m_pPage->load(request);
    if (!m_work)
        m_pPage->stayBusy();
}

void PageView::openText(const QString &html, const QUrl &base)
{
    if (!m_pPage)
        return;
    confirmed(false);
    m_work.emplace();
    // A long text is shown from a file. That must not open the device's other files to it.
    m_pPage->settings()->setAttribute(QWebEngineSettings::LocalContentCanAccessFileUrls, !isWeb(base));
    if (html.size() < kLongestText / 9 || QUrl::toPercentEncoding(html).size() < kLongestText) {
        m_pPage->setHtml(html, base);
        return;
    }
    if (m_strTextFile.isEmpty())
        m_strTextFile = textFileOf(this);
    QFile file(m_strTextFile);
    const QByteArray bytes = "\xef\xbb\xbf" + withBase(html, base).toUtf8();
    if (file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size() && file.flush()) {
        m_pPage->load(QUrl::fromLocalFile(m_strTextFile));
        return;
    }
    begun();
    ended(file.errorString());
}

void PageView::run(const QString &script, std::function<void(const QVariant &, const QString &)> done)
{
    if (!m_pPage)
        return;
    const QString source = "app:" + QString::number(++m_nScript);
    auto work = m_pScriptWork.lock();
    if (!work)
        m_pScriptWork = work = std::make_shared<std::optional<Clock::Work>>();
    if (m_confirmation && !m_bCrashed)
        work->emplace();
    m_scriptPatience.start(kLongestScript);
    const auto answered = [view = QPointer(this), source, done, work](const QVariant &value) {
        if (!view)
            return;
        view->m_pPage->stayBusy(); // the script may lead to another page
        view->tell([=](PageView &self) {
            const QString error = self.m_errors.take(source);
            if (done)
                done(value, error);
        });
    };
    m_pPage->runJavaScript(script + "\n//# sourceURL=" + source, answered);
}

QVariant PageView::read(const QString &script)
{
    if (!m_pPage || g_isReading || !m_confirmation)
        return {};
    if (Page::Question::isOpen()) {
        qWarning("No page can be read while one waits for an answer of the app");
        return {};
    }
    const Turn turn; // later calls and what other threads have posted wait for its end
    struct Answer
    {
        QVariant value;
        QEventLoop loop;
    };
    const auto answer = std::make_shared<Answer>();
    g_isReading = true;
    m_pPage->runJavaScript(script, [answer](const QVariant &value) {
        answer->value = value;
        answer->loop.quit();
    });
    QTimer::singleShot(kPatience, &answer->loop, &QEventLoop::quit); // the clock stands still
    answer->loop.exec(QEventLoop::ExcludeUserInputEvents | QEventLoop::ExcludeSocketNotifiers);
    g_isReading = false;
    return answer->value;
}

QUrl PageView::address() const
{
    return m_pPage ? m_pDocuments->addressOf(m_pPage->url()) : QUrl();
}

void PageView::allowFiles(const QStringList &paths)
{
    if (m_pPage)
        m_pRequests->files = paths + QStringList{textFileOf(this)};
}

void PageView::focus()
{
    const Controller *screen = controller();
    if (!screen || !screen->presented()) // else the page would get what the user types into the screen in front
        m_pHost->takeFocus();
}

void PageView::back()
{
    turnPage(QWebEnginePage::Back);
}

void PageView::forward()
{
    turnPage(QWebEnginePage::Forward);
}

void PageView::turnPage(QWebEnginePage::WebAction way)
{
    if (!m_pPage)
        return;
    m_pPage->triggerAction(way);
    m_pPage->stayBusy();
}

void PageView::setAgent(const QString &userAgent)
{
    if (!m_pPage)
        return;
    m_pRequests->agent = userAgent.toUtf8();
    QWebEngineScriptCollection &scripts = m_pPage->scripts();
    for (const QWebEngineScript &before : scripts.find("agent"))
        scripts.remove(before);
    QWebEngineScript script;
    script.setName("agent");
    script.setInjectionPoint(QWebEngineScript::DocumentCreation);
    script.setWorldId(QWebEngineScript::MainWorld);
    script.setRunsOnSubFrames(true);
    const QByteArray name = QJsonDocument(QJsonObject{{"get", userAgent}}).toJson(QJsonDocument::Compact);
    script.setSourceCode("Object.defineProperty(navigator, 'userAgent', {get: () => (" + name + ").get})");
    scripts.insert(script);
}

void PageView::setCookie(const QByteArray &cookie, const QUrl &origin)
{
    if (!m_pPage)
        return;
    for (const QNetworkCookie &one : QNetworkCookie::parseCookies(cookie))
        m_pPage->profile()->cookieStore()->setCookie(one, origin);
}

void PageView::setLogin(const QUrl &origin, const QString &user, const QString &password)
{
    m_logins[originOf(origin)] = {user, password};
    if (origin.scheme() == "http") // the server may lead on to https, whose port nobody knows
        m_logins["https://" + origin.host()] = {user, password};
}

// Emptying the cache instead would make the engine lose every page that is under way.
void PageView::skipCache()
{
    if (m_pPage)
        m_pRequests->skipsCache = true;
}

void PageView::setClear(bool on)
{
    if (m_pPage)
        m_pPage->setBackgroundColor(on ? Qt::transparent : Qt::white);
}

void PageView::layout()
{
    const bool isResized = m_pHost->bounds().size() != bounds().size();
    m_pHost->setFrame(bounds());
    if (isResized && m_pPage && m_confirmation) // a page that waits for the user draws nothing
        m_pPage->stayBusy();
}

bool PageView::accepts(const QUrl &url, QWebEnginePage::NavigationType type, bool isMainFrame)
{
    const bool isRepeatedLink = isMainFrame && url == std::exchange(m_repeatedLink, {});
    const bool byLink = type == QWebEnginePage::NavigationTypeLinkClicked || isRepeatedLink;
    const bool isInside = !isMainFrame && isShown(url) && !isWeb(url) && !url.isLocalFile();
    bool isAccepted = isShown(url);
    const bool speaks = isSpoken(url);
    const auto question = isInside || isOwnText(url) ? nullptr : mayOpen;
    if (speaks) {
        isAccepted = !hearsAtOnce(url, type, isMainFrame);
    } else if (question && g_isReading) {
        isAccepted = false;
        tell([=](PageView &view) { view.ask(url, byLink, isMainFrame); });
    } else if (question) {
        const QPointer<PageView> self(this);
        {
            const Page::Question asked;
            isAccepted &= question(QString::fromLatin1(url.toEncoded()), byLink);
        }
        if (!self)
            return false;
    }
    if (isMainFrame) {
        const bool isOpened = isAccepted && !speaks;
        m_refused = isOpened ? QUrl() : url;
        m_opened = isOpened ? url : m_opened;
    }
    if (isMainFrame && !isAccepted && !m_bBegun)
        m_work.reset();
    return isAccepted;
}

bool PageView::isOwn(const QUrl &origin) const
{
    const QUrl page = m_pPage->url(); // a text without address has no origin
    return origin.host() == page.host() && origin.isEmpty() == (page.scheme() == "data");
}

bool PageView::isSpoken(const QUrl &url) const
{
    return isMessage && isMessage(QString::fromLatin1(url.toEncoded()));
}

void PageView::hear(const QUrl &message, const QUrl &origin)
{
    tell([=](PageView &view) { notify(view.onMessage, QString(), QString::fromLatin1(message.toEncoded()), origin); });
}

// For a navigation to a message, before its request. False: refuses() hears it, since the request will name the sender.
bool PageView::hearsAtOnce(const QUrl &message, QWebEnginePage::NavigationType type, bool isMainFrame)
{
    // Either a server redirects to the message, or a page speaks while it loads: the engine tells the same of both.
    const bool isRedirect = type == QWebEnginePage::NavigationTypeRedirect;
    if (!isShown(message)) { // there will be no request
        // Any frame may open a new window.
        if ((isMainFrame && type != QWebEnginePage::NavigationTypeTyped) || !m_bHasStrangers)
            hear(message, m_pPage->url());
        return true;
    }
    if (isRedirect && isMainFrame)
        hear(message, m_opened); // the request would name the page before the redirect
    else if (isRedirect)
        m_redirected.insert(message);
    return isRedirect && isMainFrame;
}

// Takes messages out of what the page requests. The sender is unknown when a message opens a new window, or a server has
// redirected a frame to it. Then it counts as the page's own, unless there are frames of other hosts.
bool PageView::refuses(const QWebEngineUrlRequestInfo &request)
{
    using Info = QWebEngineUrlRequestInfo;
    const QUrl url = request.requestUrl();
    const bool isPage = request.resourceType() == Info::ResourceTypeMainFrame;
    const bool isFrame = request.resourceType() == Info::ResourceTypeSubFrame;
    m_bHasStrangers |= isFrame && !isOwn(url);
    if (!(isPage || isFrame) || !isSpoken(url))
        return false;
    // The request of a frame that speaks while it loads has the type of a redirect; that of a redirected one has not.
    const bool isRedirected = m_redirected.remove(url) && request.navigationType() != Info::NavigationTypeRedirect;
    if (!m_bHasStrangers || (isOwn(request.initiator()) && !isRedirected))
        hear(url, m_pPage->url());
    if (isPage && !m_bBegun)
        m_work.reset();
    return true;
}

void PageView::receive(const QString &message, const QUrl &origin)
{
    if (!isOwn(origin))
        return;
    const QVariantMap parts = QJsonDocument::fromJson(message.toUtf8()).object().toVariantMap();
    if (parts["name"] == Page::NewDocument) {
        m_bHasStrangers = false;
        return;
    }
    if (parts["name"] == PdfPages::Message) {
        tell([sheet = parts["body"].toInt()](PageView &view) {
            if (view.m_pPage)
                view.m_pDocuments->drawSheet(view.m_pPage->url(), sheet);
        });
        return;
    }
    tell([parts, origin](PageView &view) { notify(view.onMessage, parts["name"].toString(), parts["body"], origin); });
}

void PageView::confirm(const QString &text)
{
    if (!m_confirmation)
        return; // another frame has asked: one answer serves both
    m_confirmation = false;
    if (!onConfirm)
        return;
    m_confirmation.reset();
    const auto answer = [view = QPointer(this), number = ++m_nConfirm](bool yes) {
        if (view && view->m_nConfirm == number)
            view->confirmed(yes);
    };
    tell([text, answer](PageView &view) {
        if (view.m_confirmation)
            return;
        // Waiting for the user is no work.
        view.m_work.reset();
        view.m_pPage->rest();
        endWork(view.m_pScriptWork);
        if (const auto ask = view.onConfirm)
            ask(text, answer);
        else
            answer(false);
    });
}

void PageView::confirmed(bool yes)
{
    if (m_confirmation || !m_pPage)
        return;
    m_confirmation = yes;
    if (m_bBegun)
        m_work.emplace();
    m_pPage->stayBusy();
}

void PageView::scriptFailed(const QString &source, const QString &error)
{
    if (source.startsWith("app:"))
        m_errors[source] = error;
}

void PageView::takeDownload(QWebEngineDownloadRequest &file)
{
    m_pDocuments->take(file);
}

void PageView::tell(std::function<void(PageView &)> call)
{
    Clock::post([view = QPointer(this), call = std::move(call)] {
        if (view)
            call(*view);
    });
}

// The page of openText(): nobody asked for its address.
bool PageView::isOwnText(const QUrl &url) const
{
    return url.scheme() == "data" || (!m_strTextFile.isEmpty() && url == QUrl::fromLocalFile(m_strTextFile));
}

// A navigation that came while the app waited for the page.
void PageView::ask(const QUrl &url, bool byLink, bool isMainFrame)
{
    if (isMainFrame && isShown(url)) {
        m_repeatedLink = byLink ? url : QUrl();
        open(url, {}, false);
    } else if (const auto question = mayOpen) {
        question(QString::fromLatin1(url.toEncoded()), byLink);
    }
}

void PageView::loadingChanged(const QWebEngineLoadingInfo &info)
{
    if (info.url() == m_refused) {
        // A refusal also stops the load that has led to it, whose own end never comes. What has arrived stays.
        if (m_bBegun && info.status() != QWebEngineLoadingInfo::LoadStartedStatus)
            ended({});
        return;
    }
    if (!isShown(info.url()))
        return;
    // An error page of the server is a page, too.
    const bool isFailed = info.status() == QWebEngineLoadingInfo::LoadStoppedStatus ||
                          (info.status() == QWebEngineLoadingInfo::LoadFailedStatus &&
                           info.errorDomain() != QWebEngineLoadingInfo::HttpStatusCodeDomain);
    if (info.status() == QWebEngineLoadingInfo::LoadStartedStatus)
        begun();
    else if (info.status() == QWebEngineLoadingInfo::LoadStoppedStatus)
        m_pDocuments->await(info.errorString());
    else
        ended(isFailed ? info.errorString() : QString());
}

void PageView::begun()
{
    m_work.emplace();
    m_bCrashed = false;
    m_pDocuments->loadBegins();
    if (std::exchange(m_bBegun, true))
        return;
    tell([](PageView &view) { notify(view.onBegin); });
}

void PageView::ended(const QString &error)
{
    if (m_pPage)
        m_pPage->stayBusy();
    m_work.reset();
    m_pDocuments->loadEnds();
    if (!std::exchange(m_bBegun, false))
        return;
    tell([error](PageView &view) {
        if (error.isEmpty())
            notify(view.onEnd);
        else
            notify(view.onFail, error);
    });
}

// No script gets an answer until something else has been opened.
void PageView::crashed()
{
    m_bCrashed = true;
    endWork(m_pScriptWork);
    ended("The page crashed");
    if (m_pPage)
        m_pPage->rest();
}

void PageView::logIn(const QUrl &address, QAuthenticator &answer)
{
    auto login = m_logins.find(originOf(address));
    if (login == m_logins.end())
        login = m_logins.find(address.scheme() + "://" + address.host());
    if (login == m_logins.end() || std::exchange(login->isRefused, true)) {
        answer = QAuthenticator(); // no other try: the server's page says what is missing
        return;
    }
    answer.setUser(login->user);
    answer.setPassword(login->password);
}

extern "C" WebView *makeWebView(const QRectF &frame)
{
    return new PageView(frame);
}

} // namespace plat
