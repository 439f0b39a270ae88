#pragma once

#include "platform/controls/WebView.h"
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/web/Page.h"

#include <optional>

class QAuthenticator;
class QWebEngineDownloadRequest;
class QWebEngineLoadingInfo;
class QWebEngineUrlRequestInfo;
class QWebEngineView;

namespace plat {

class PageDocuments;
class PageHost;
class PageRequests;

// The view that shows a page of the engine.
class PageView : public WebView
{
public:
    explicit PageView(const QRectF &frame);
    ~PageView() override;
    void open(const QUrl &address, const QByteArray &post, bool fresh) override;
    void openText(const QString &html, const QUrl &base) override;
    void run(const QString &script, std::function<void(const QVariant &, const QString &)> done) override;
    QVariant read(const QString &script) override;
    QUrl address() const override;
    void allowFiles(const QStringList &paths) override;
    void focus() override;
    void back() override;
    void forward() override;
    void setAgent(const QString &userAgent) override;
    void setCookie(const QByteArray &cookie, const QUrl &origin) override;
    void setLogin(const QUrl &origin, const QString &user, const QString &password) override;
    void skipCache() override;
    void setClear(bool on) override;
    void layout() override;

    // What the page asks and reports.
    bool accepts(const QUrl &url, QWebEnginePage::NavigationType type, bool isMainFrame);
    void receive(const QString &message, const QUrl &origin); // {"name": …, "body": …}
    void confirm(const QString &text);
    std::optional<bool> confirmation() const { return m_confirmation; } // nothing: the user has not chosen yet
    void scriptFailed(const QString &source, const QString &error);
    void takeDownload(QWebEngineDownloadRequest &file); // what the engine cannot show
    void ended(const QString &error);                   // empty: the page shows
    void tell(std::function<void(PageView &)> call);    // a little later, if the view is still there

private:
    struct Login
    {
        QString user, password;
        bool isRefused = false;
    };
    bool isOwn(const QUrl &origin) const;
    bool isSpoken(const QUrl &url) const;
    void hear(const QUrl &message, const QUrl &origin);
    bool hearsAtOnce(const QUrl &message, QWebEnginePage::NavigationType type, bool isMainFrame);
    bool refuses(const QWebEngineUrlRequestInfo &request);
    void confirmed(bool yes);
    void turnPage(QWebEnginePage::WebAction way);
    bool isOwnText(const QUrl &url) const;
    void ask(const QUrl &url, bool byLink, bool isMainFrame);
    void loadingChanged(const QWebEngineLoadingInfo &info);
    void begun();
    void crashed();
    void logIn(const QUrl &address, QAuthenticator &answer);

    QPointer<Page> m_pPage;
    PageHost *m_pHost = nullptr;       // belongs to this view
    PageRequests *m_pRequests;         // belongs to the page
    QMap<QString, Login> m_logins;     // by origin
    QString m_strTextFile;             // holds a text that was too long for the engine
    bool m_bBegun = false;             // between onBegin and onEnd
    std::optional<Clock::Work> m_work; // until the page has loaded
    QUrl m_refused;                    // the engine reports its begin and end all the same
    QUrl m_opened;                     // the last address of the whole page that was not refused
    QSet<QUrl> m_redirected;           // messages to which a server may have redirected a frame
    bool m_bHasStrangers = false;      // a frame of this document has asked for a page of another host
    QUrl m_repeatedLink;               // was refused during a read(); the engine does not know that it came by a link
    std::optional<bool> m_confirmation = false;
    int m_nConfirm = 0; // counts the questions, so that a late answer is not taken for that of the next one
    bool m_bCrashed = false;
    WeakWork m_pScriptWork;  // held by the scripts that run
    QTimer m_scriptPatience; // with one that runs on
    std::unique_ptr<PageDocuments> m_pDocuments;
    int m_nScript = 0;
    QMap<QString, QString> m_errors; // of scripts that run, by the name of their source
    Calls m_calls;
};

} // namespace plat
