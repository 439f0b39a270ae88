#pragma once

#include "platform/Calls.h"

#include <QWidget>

namespace plat {

// The real window. Its canvas shows the tree of views; widgets that views host lie below the canvas.
class Window : public QWidget
{
public:
    static void open();
    static Window *current();   // nullptr: none is open
    static void paintChanges(); // paints what has changed, at once

    int pass() const { return m_nPass; } // counts the paintings
    bool isPainting() const { return m_bPainting; }
    void repaintLater(const QRectF &part);

protected:
    void closeEvent(QCloseEvent *event) override;
    void changeEvent(QEvent *event) override;

private:
    class Canvas;
    Window();
    void takeSize();
    void tick();

    Canvas *m_pCanvas;
    Calls m_calls;
    bool m_bTicking = false;
    bool m_bPainting = false;
    int m_nPass = 0;
};

} // namespace plat
