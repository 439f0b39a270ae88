#pragma once

#include "platform/view/View.h"

#include <QUrl>
#include <QVariant>

namespace plat {

// A web page. The library of web pages is loaded for the first one. What a page reports comes a little later, so that
// handlers may do anything; `mayOpen` and `onPrompt` have to answer at once.
// No page can be read() from inside `mayOpen` and `onPrompt`: what needs that is put off by Calls::after(0).
class WebView : public View
{
public:
    static WebView *make(const QRectF &frame); // nullptr: no web engine here
    // For a login or a payment. These pages share their data with no others, which could go on as the user.
    static WebView *makeForLogin(const QRectF &frame);
    static QString dataFolder(const QString &app); // what the pages of that app store; "" is the launcher
    static void removeData(const QString &app);    // with that of its logins
    // Each navigation, also to addresses of other apps ("tel:…"), which the page itself never opens. Scheme and host
    // come in small letters. False: stay.
    std::function<bool(const QString &address, bool byLink)> mayOpen;
    std::function<void()> onBegin, onEnd;             // in pairs; a refused navigation raises neither
    std::function<void(const QString &error)> onFail; // in place of onEnd
    // From window.webkit.messageHandlers.(name).postMessage(body), which every page has. Only the page itself and frames
    // of its host are heard. The origin is that of the sender, as the engine knows it.
    std::function<void(const QString &name, const QVariant &body, const QUrl &origin)> onMessage;
    // Pages also talk by going to an address. One that is a message is not opened, but heard as onMessage("", address).
    // After a redirect of the whole page the server that has sent it counts as the sender.
    std::function<bool(const QString &address)> isMessage;
    std::function<QString(const QString &text, const QString &preset)> onPrompt; // answers at once, without a dialog
    // The page stands still, and cannot be read(), until `answer` is called: now or later. The app goes on meanwhile.
    std::function<void(const QString &text, std::function<void(bool)> answer)> onConfirm;
    std::function<void(const QString &text)> onAlert;
    virtual void open(const QUrl &address, const QByteArray &post = {}, bool fresh = false) = 0;
    virtual void openText(const QString &html, const QUrl &base = {}) = 0; // of any length
    virtual void run(const QString &script, std::function<void(const QVariant &, const QString &error)> done = {}) = 0;
    virtual QVariant read(const QString &script) = 0; // waits for the answer; nothing else of the app runs meanwhile
    virtual QUrl address() const = 0;                 // of the page that shows
    // From now on pages reach no files of the device but these, and what lies in these folders.
    virtual void allowFiles(const QStringList &paths) = 0;
    virtual void focus() = 0; // the next key goes to the page
    virtual void back() = 0;
    virtual void forward() = 0;
    virtual void setAgent(const QString &userAgent) = 0;
    virtual void setCookie(const QByteArray &cookie, const QUrl &origin) = 0;
    virtual void setLogin(const QUrl &origin, const QString &user, const QString &password) = 0;
    virtual void skipCache() = 0;       // from now on this page asks its server for everything anew
    virtual void setClear(bool on) = 0; // where a page has no colour it shows what lies below, else white

protected:
    using View::View;
};

} // namespace plat
