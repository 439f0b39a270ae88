#include "platform/web/Page.h"

#include "platform/Clock.h"
#include "platform/Turn.h"
#include "platform/web/PageView.h"
#include "platform/web/WebProfile.h"

#include <QTimer>
#include <QWebEngineScript>
#include <QWebEngineScriptCollection>

namespace plat {

namespace {

// What pages send to the app travels as the question of a prompt, which reaches us from every frame.
const QString kMessage = QStringLiteral("message to the app");

QWebEngineScript messageScript()
{
    QWebEngineScript script;
    script.setInjectionPoint(QWebEngineScript::DocumentCreation);
    script.setWorldId(QWebEngineScript::MainWorld);
    script.setRunsOnSubFrames(true);
    script.setSourceCode(QStringLiteral(R"(
        (() => {
            const send = window.prompt.bind(window);
            const handler = name => ({postMessage: body => { send("%1", JSON.stringify({name, body})); }});
            window.webkit = {messageHandlers: new Proxy({}, {get: (all, name) => handler(name)})};
        })())")
                             .arg(kMessage));
    return script;
}

} // namespace

Page::Page(PageView &view) : QWebEnginePage(&WebProfile::current()), m_pView(&view)
{
    WebProfile::pageBegins(this);
    scripts().insert(messageScript());
}

Page::~Page()
{
    WebProfile::pageEnds(this);
}

void Page::stayBusy()
{
    constexpr int usual = 100; // milliseconds of the engine, which has a time of its own
    QTimer::singleShot(usual, this, [work = std::make_shared<Clock::Work>()] {});
}

bool Page::acceptNavigationRequest(const QUrl &url, NavigationType type, bool isMainFrame)
{
    return m_pView && m_pView->accepts(url, type, isMainFrame);
}

// The engine waits for the answer, and nothing here may wait for the user.
QStringList Page::chooseFiles(FileSelectionMode, const QStringList &, const QStringList &)
{
    qWarning("A page asks for a file, which it cannot get");
    return {};
}

void Page::javaScriptAlert(const QUrl &, const QString &text)
{
    if (m_pView)
        m_pView->tell([text](PageView &view) {
            if (view.onAlert)
                view.onAlert(text);
        });
}

bool Page::javaScriptConfirm(const QUrl &, const QString &text)
{
    const Turn turn;
    return m_pView && m_pView->onConfirm && m_pView->onConfirm(text);
}

bool Page::javaScriptPrompt(const QUrl &, const QString &text, const QString &preset, QString *answer)
{
    if (text == kMessage && m_pView) {
        m_pView->receive(preset);
        return true;
    }
    if (!m_pView || !m_pView->onPrompt)
        return false;
    const Turn turn;
    *answer = m_pView->onPrompt(text, preset);
    return true;
}

void Page::javaScriptConsoleMessage(JavaScriptConsoleMessageLevel level, const QString &text, int,
                                    const QString &source)
{
    if (level == ErrorMessageLevel && m_pView)
        m_pView->scriptFailed(source, text);
}

} // namespace plat
