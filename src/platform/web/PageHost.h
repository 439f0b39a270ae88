#pragma once

#include "platform/view/HostView.h"

class QWebEngineView;

namespace plat {

class Page;

// Hands the first finger on to a page as a touch, so that it scrolls and rolls on as on a phone.
class PageHost : public HostView
{
public:
    PageHost(QWebEngineView *widget, Page &page);
    void takeFocus();
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    void send(QEvent::Type type, const Finger &finger);

    Page &m_page; // goes after this view
    int m_nFinger = -1;
    QString m_strComposed; // letters that the page shows, but that may still change
};

} // namespace plat
