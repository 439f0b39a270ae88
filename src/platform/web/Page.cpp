#include "platform/web/Page.h"

#include "platform/core/Clock.h"
#include "platform/core/Handler.h"
#include "platform/core/Turn.h"
#include "platform/web/PageView.h"
#include "platform/web/WebProfile.h"

#include <QCoreApplication>
#include <QWebEngineScript>
#include <QWebEngineScriptCollection>

namespace plat {

namespace {

// What pages send to the app travels as the question of a prompt, which reaches us from every frame.
const QString kMessage = QStringLiteral("message to the app");
// The engine wants its answers at once. So confirm() hands over its text, and then asks again until the user has chosen.
const QString kConfirm = QStringLiteral("question to the user");
const QString kAnswer = QStringLiteral("answer of the user");

int g_questions = 0;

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
            if (window === top)
                handler("%5").postMessage("");
            const Request = window.XMLHttpRequest;
            window.confirm = (text = "") => {
                let answer = send("%2", String(text));
                while (answer === "wait") {
                    try {
                        const pause = new Request; // nothing else makes a script sleep
                        pause.open("GET", "%4:/", false);
                        pause.send();
                    } catch {}
                    answer = send("%3", "");
                }
                return answer === "yes";
            };
        })())")
                             .arg(kMessage, kConfirm, kAnswer, WebProfile::Pause, Page::NewDocument));
    return script;
}

// Each frame waits until the one before is on the screen, so three of them show what the page holds now, once pictures
// inside its text are read. A new page keeps its frames back until it has something to see, which it reports, or for
// half a second. A page that is hidden or has no size, or was broken off before its body, draws none.
const QString kAwaitFrames = QStringLiteral(R"(
    (() => {
        window.firstAsked ??= performance.now();
        window.hasPainted = false;
        let left = 3;
        const frame = () => {
            const isNew = !performance.getEntriesByType("paint").length && performance.now() < firstAsked + 600;
            const isRead = [...document.images].every(image => image.complete || !image.src.startsWith("data:"));
            left = isNew || !isRead ? 3 : left - 1;
            if (left)
                requestAnimationFrame(frame);
            else
                setTimeout(() => { window.hasPainted = true; }); // after what the frames have led to
        };
        requestAnimationFrame(frame);
    })())");
const QString kHasPainted =
    QStringLiteral("window.hasPainted || document.hidden || !innerWidth || !innerHeight || !document.body");

// A page that goes answers with nothing, and is not asked again.
void awaitFrames(QWebEnginePage *page, const WeakWork &work)
{
    constexpr int often = 10, composing = 30; // milliseconds; the second is for our own side of the engine
    page->runJavaScript(kHasPainted, QWebEngineScript::ApplicationWorld, [=](const QVariant &answer) {
        if (work.expired())
            return;
        if (answer.isValid() && !answer.toBool())
            QTimer::singleShot(often, page, [=] { awaitFrames(page, work); });
        else
            QTimer::singleShot(composing, qApp, [=] { endWork(work); });
    });
}

// Asks the page so many times, one after the other, and then for its frames.
void askForSigns(QWebEnginePage *page, int times, const WeakWork &work)
{
    page->runJavaScript(times > 1 ? "0" : kAwaitFrames, QWebEngineScript::ApplicationWorld,
                        [=](const QVariant &answer) {
                            if (work.expired())
                                return;
                            if (times > 1 && answer.isValid())
                                askForSigns(page, times - 1, work);
                            else if (page->url().isEmpty())
                                endWork(work); // nothing has been opened yet
                            else
                                awaitFrames(page, work);
                        });
}

} // namespace

void endWork(const WeakWork &work)
{
    if (const SharedWork held = work.lock())
        held->reset();
}

Page::Question::Question() : m_turn(std::in_place)
{
    ++g_questions;
}

Page::Question::~Question()
{
    m_turn.reset(); // its frame still belongs to the question
    --g_questions;
}

bool Page::Question::isOpen()
{
    return g_questions > 0;
}

Page::Page(PageView &view) : QWebEnginePage(&WebProfile::current()), m_pView(&view)
{
    constexpr int longest = 30'000; // milliseconds of the engine, which has a time of its own
    m_patience.setSingleShot(true);
    m_patience.setInterval(longest);
    connect(&m_patience, &QTimer::timeout, this, [this] { endWork(m_pWork); });
    WebProfile::pageBegins(this);
    scripts().insert(messageScript());
}

Page::~Page()
{
    WebProfile::pageEnds(this);
}

// The usual time is too short on a busy machine, so the page is also asked for a sign that it has caught up and painted.
void Page::stayBusy()
{
    constexpr int usual = 100; // milliseconds of the engine
    constexpr int signs = 5;   // a tap goes to the page and back several times before it is a click
    m_pWork = std::make_shared<std::optional<Clock::Work>>(std::in_place);
    const WeakWork work = m_pWork;
    QTimer::singleShot(usual, this, [=, this] { askForSigns(this, signs, work); });
    m_patience.start();
}

void Page::rest()
{
    m_pWork.reset();
}

// The engine crashes if a page goes while a frame of it is under way. The first one may come long after its hiding.
void Page::leave()
{
    constexpr int lastFrame = 2000; // milliseconds of the engine on a busy machine
    rest();
    setAudioMuted(true);
    QTimer::singleShot(0, this, [this] { // the page may be in the middle of a question
        triggerAction(Stop);
        setLifecycleState(LifecycleState::Frozen);
    });
    QTimer::singleShot(lastFrame, this, &QObject::deleteLater);
}

void Page::takeDownload(QWebEngineDownloadRequest &file)
{
    if (m_pView)
        m_pView->takeDownload(file);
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
        m_pView->tell([text](PageView &view) { notify(view.onAlert, text); });
}

bool Page::javaScriptPrompt(const QUrl &origin, const QString &text, const QString &preset, QString *answer)
{
    if (text == kMessage && m_pView) {
        m_pView->receive(preset, origin);
        return true;
    }
    if ((text == kConfirm || text == kAnswer) && m_pView) {
        if (text == kConfirm)
            m_pView->confirm(preset);
        const std::optional<bool> choice = m_pView->confirmation();
        *answer = !choice ? "wait" : *choice ? "yes" : "no";
        return true;
    }
    const auto prompt = m_pView ? m_pView->onPrompt : nullptr;
    if (!prompt)
        return false;
    const Question asked;
    *answer = prompt(text, preset);
    return true;
}

void Page::javaScriptConsoleMessage(JavaScriptConsoleMessageLevel level, const QString &text, int,
                                    const QString &source)
{
    if (level == ErrorMessageLevel && m_pView)
        m_pView->scriptFailed(source, text);
}

} // namespace plat
