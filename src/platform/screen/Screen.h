#pragma once

#include <QImage>
#include <QPointF>
#include <QRectF>

namespace plat {

class View;

// The one screen: the tree of all views, the fingers on it and the frames. Its size comes from Device.
class Screen
{
public:
    static View &root();
    static void open();                        // the real window; tests do without
    static void close();                       // ends the app with status 0
    static void setTitle(const QString &text); // of the window; "": the program's name
    static bool isClosed();                    // for programs without a running event loop
    static void press(QPointF at, int id = 0); // from the window, or from a test
    static void move(QPointF at, int id = 0);
    static void release(int id = 0);
    static void cancel();                  // all fingers: an alert came up, the window lost them
    static void type(const QString &text); // keys into the text box that has the focus; "\b" deletes
    static void selectAll();               // in the text box that has the focus
    static void update();                  // the layouts and refreshes that are due, now
    static QImage picture(const View *view = nullptr,
                          const QRectF &area = {}); // as shown; area: the whole content of a scroll view
};

} // namespace plat
