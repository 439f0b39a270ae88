#pragma once

#include "platform/core/Calls.h"

#include <QWidget>

namespace plat {

// The real window. It shows the device's screen as large as it can: its size is the user's affair, and views don't
// hear of it. On its stage lie the widgets that views host, and above them the canvas, which shows the tree of views.
class Window : public QWidget
{
public:
    static void open();
    static Window *current();   // nullptr: none is open
    static void paintChanges(); // paints what has changed, at once

    QWidget *stage() const { return m_pStage; }
    double zoom() const { return m_nZoom; } // of the stage, for each point of the screen
    int pass() const { return m_nPass; }    // counts the paintings
    void repaintLater(const QRectF &part);  // of the screen

protected:
    void closeEvent(QCloseEvent *event) override;
    void changeEvent(QEvent *event) override;
    bool eventFilter(QObject *window, QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    class Canvas;
    Window();
    void takeScreen();
    void fit();
    void tick();

    QWidget *m_pStage;
    Canvas *m_pCanvas;
    Calls m_calls;
    QSizeF m_screen;
    double m_nZoom = 1;
    bool m_bTicking = false;
    bool m_bPainting = false;
    int m_nPass = 0;
};

} // namespace plat
