#pragma once

#include "foundation/dialogs/BusyIndicator.h"
#include "platform/controls/WebView.h"

#include <optional>

namespace plat {
class Label;
}

// The control of a widget that shows a web page. The page reaches no file of the device until it is allowed to.
// On a device without web engine a text says so.
class WidgetPage : public plat::View
{
public:
    enum Loading { Silent, WithIndicator };

    explicit WidgetPage(Loading loading);

    plat::WebView *web() const { return m_pWeb; } // nullptr: no web engine. Its onBegin, onEnd and onFail are taken
    void openFile(const QString &path);           // the page may read what lies in the file's folder
    void run(const QString &script);
    void showNote(const QString &key); // shows the text of that key in place of the page
    void layout() override;

    // Not called once the control is removed.
    std::function<void()> onLoaded, onFailed;

private:
    void end(const std::function<void()> &report);

    plat::WebView *m_pWeb = nullptr; // belongs to this view, as the note does
    plat::Label *m_pNote = nullptr;
    QStringList m_folders; // the way back leads to earlier files
    std::optional<BusyIndicator> m_busy;
};
