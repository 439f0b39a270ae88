#pragma once

#include "platform/core/Clock.h"
#include "platform/core/Turn.h"

#include <QPointer>
#include <QTimer>
#include <QWebEnginePage>

#include <optional>

class QWebEngineDownloadRequest;

namespace plat {

class PageView;

// Work whose end may outlive the page.
using SharedWork = std::shared_ptr<std::optional<Clock::Work>>;
using WeakWork = SharedWork::weak_type;
void endWork(const WeakWork &work);

// One page of the engine. It asks its view what the app wants to decide, and goes a little later than the view.
class Page : public QWebEnginePage
{
public:
    static constexpr const char *NewDocument = "new document"; // names the first message of each document

    // The event in which the app answers a page. The engine stands still meanwhile.
    class Question
    {
    public:
        Question();
        ~Question();
        static bool isOpen();

    private:
        std::optional<Turn> m_turn;
    };

    explicit Page(PageView &view);
    ~Page() override;
    void stayBusy(); // the engine begins a navigation, and paints, a little later than it says
    void rest();     // the page waits for the user
    void leave();    // the view goes: the page falls silent, and follows once it draws no more
    void takeDownload(QWebEngineDownloadRequest &file); // what the engine cannot show

protected:
    bool acceptNavigationRequest(const QUrl &url, NavigationType type, bool isMainFrame) override;
    QStringList chooseFiles(FileSelectionMode mode, const QStringList &old, const QStringList &types) override;
    void javaScriptAlert(const QUrl &origin, const QString &text) override;
    bool javaScriptConfirm(const QUrl &, const QString &) override { return false; } // pages have our own confirm()
    bool javaScriptPrompt(const QUrl &origin, const QString &text, const QString &preset, QString *answer) override;
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel level, const QString &text, int line,
                                  const QString &source) override;

private:
    QPointer<PageView> m_pView;
    SharedWork m_pWork; // of the last stayBusy()
    QTimer m_patience;  // with a page that hangs or goes: it gives no sign
};

} // namespace plat
