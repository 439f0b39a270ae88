#include "platform/web/WebProfile.h"

#include "platform/controls/WebView.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"
#include "platform/web/Page.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QFile>
#include <QLoggingCategory>
#include <QSet>
#include <QThread>
#include <QTimer>
#include <QWebEngineDownloadRequest>
#include <QWebEngineProfile>
#include <QWebEngineSettings>
#include <QWebEngineUrlRequestJob>
#include <QWebEngineUrlScheme>
#include <QWebEngineUrlSchemeHandler>

namespace plat {

namespace {

QSet<Page *> g_pages;
QHash<QString, QWebEngineProfile *> g_profiles; // by folder

class PauseHandler : public QWebEngineUrlSchemeHandler
{
public:
    using QWebEngineUrlSchemeHandler::QWebEngineUrlSchemeHandler;
    void requestStarted(QWebEngineUrlRequestJob *job) override
    {
        QTimer::singleShot(250, job, [job] {
            auto *nothing = new QBuffer(job);
            nothing->open(QBuffer::ReadOnly);
            job->reply("text/plain", nothing);
        });
    }
};

// Has to come before the engine begins.
void registerPause()
{
    QWebEngineUrlScheme pause(WebProfile::Pause);
    pause.setSyntax(QWebEngineUrlScheme::Syntax::Path);
    // Every page may ask for addresses of this scheme, whatever its own rules are.
    pause.setFlags(QWebEngineUrlScheme::SecureScheme | QWebEngineUrlScheme::CorsEnabled |
                   QWebEngineUrlScheme::ContentSecurityPolicyIgnored);
    QWebEngineUrlScheme::registerScheme(pause);
}

QWebEngineProfile *made(const QString &folder)
{
    QLoggingCategory::setFilterRules("qt.webenginecontext*=false"); // pages of facts at each start
    const bool isKept = Device::folder().isEmpty();                 // a scripted device forgets
    auto *profile = isKept ? new QWebEngineProfile("pages") : new QWebEngineProfile;
    if (isKept) {
        profile->setPersistentStoragePath(folder);
        profile->setCachePath(folder + "/cache");
    }
    // Servers send their small pages to phones.
    profile->setHttpUserAgent(profile->httpUserAgent().replace(" Safari/", " Mobile Safari/"));
    profile->setHttpAcceptLanguage(Device::current().language);

    QWebEngineSettings &settings = *profile->settings();
    settings.setUnknownUrlSchemePolicy(QWebEngineSettings::AllowAllUnknownUrlSchemes); // they are asked about, too
    settings.setAttribute(QWebEngineSettings::ErrorPageEnabled, false);                // the page before stays
    settings.setAttribute(QWebEngineSettings::LocalContentCanAccessRemoteUrls, true); // pictures and scripts of servers
    settings.setAttribute(QWebEngineSettings::PlaybackRequiresUserGesture, false);
    settings.setAttribute(QWebEngineSettings::PdfViewerEnabled, false); // the viewer stays blank
    settings.setAttribute(QWebEngineSettings::ShowScrollBars, false);
    for (const auto family : {QWebEngineSettings::StandardFont, QWebEngineSettings::SansSerifFont})
        settings.setFontFamily(family, systemFont(16).family());
    profile->installUrlSchemeHandler(WebProfile::Pause, new PauseHandler(profile));
    QObject::connect(profile, &QWebEngineProfile::downloadRequested, profile, [](QWebEngineDownloadRequest *file) {
        if (auto *page = static_cast<Page *>(file->page()))
            page->takeDownload(*file);
    });
    return profile;
}

// The engine crashes if a page goes while a frame of it is under way: see Page::leave(). Without the event loop no
// further frame begins, so here a short wait is enough.
void clear()
{
    constexpr int lastFrame = 300; // milliseconds
    if (!g_pages.isEmpty())
        QThread::msleep(lastFrame);
    for (Page *page : std::exchange(g_pages, {}))
        delete page;
    qDeleteAll(std::exchange(g_profiles, {}));
}

} // namespace

QWebEngineProfile &WebProfile::current()
{
    static const bool isRegistered = (registerPause(), true);
    Q_UNUSED(isRegistered);
    const QString folder = WebView::dataFolder(Net::app());
    QWebEngineProfile *&profile = g_profiles[folder];
    const bool isInUse = std::ranges::any_of(g_pages, [&](const Page *page) { return page->profile() == profile; });
    if (!isInUse && QFile::remove(folder)) // see WebView::removeData(): the app was installed anew
        delete std::exchange(profile, nullptr);
    if (!profile)
        profile = made(folder);
    static const bool isCleared = (qAddPostRoutine(clear), true); // after the engine's own one, so it runs before
    Q_UNUSED(isCleared);
    return *profile;
}

void WebProfile::pageBegins(Page *page)
{
    g_pages.insert(page);
}

void WebProfile::pageEnds(Page *page)
{
    g_pages.remove(page);
}

} // namespace plat
