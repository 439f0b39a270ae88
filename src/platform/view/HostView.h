#pragma once

#include "platform/view/View.h"

#include <QEvent>

class QWidget;

namespace plat {

// Shows a QWidget in the tree: the editor of a text box, a web page. The view owns the widget, which goes when Qt's
// present event is over: it may be its own.
class HostView : public View
{
public:
    explicit HostView(QWidget *widget);
    ~HostView() override;
    QWidget *widget() const; // nullptr once the window has gone

    void layout() override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;
    void wheelTurned(QPointF at, QPointF by, bool zooms) override;
    bool eventFilter(QObject *object, QEvent *event) override;

    static void placeAll(); // all widgets go where the tree shows them, so that input methods open their lists there
    static QWidget *keyReceiver(); // the focused widget of a view on the screen that takes keys; nullptr: none

    bool takesKeys = false; // by itself, as a web page does; a text box hands them to its editor

private:
    void enter();
    void watch(QWidget *widget);
    void place();
    void sendMouse(QEvent::Type type, const Finger &finger, Qt::MouseButtons buttons);

    QPointer<QWidget> m_pWidget;
    QPointer<QWidget> m_pPressed; // the widget inside that has the finger
    int m_nFinger = -1;
    bool m_bPainting = false;
    int m_nAskedPass = -1; // the painting that this view asked for
};

} // namespace plat
