#pragma once

#include "platform/core/Device.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"

#include <QTemporaryDir>

namespace plat {

// What a test stands on: an empty screen, a clock that stands still, scripted services, empty folders.
class Bench
{
public:
    explicit Bench(const Device &device = {}); // without `today` it is 15 May 2024, 10:00
    ~Bench();                                  // and nothing is left for the next test
    View &screen() { return Screen::root(); }
    void step(double seconds = 0);               // 0: one frame
    void tap(View *view, QPointF at = {-1, -1}); // its middle, where it is shown
    void hold(View *view, double seconds = 0.6);
    void drag(View *view, QPointF by, double seconds = 0.3);
    void type(const QString &text); // into the focused text box, with its questions asked
    QColor pixel(double x, double y) const;
    void settle(double seconds = 60); // at most: until running requests and web pages have answered

private:
    void clear();
    void hold(View *view, QPointF at, double seconds);

    QTemporaryDir m_folder; // Documents, Library and, for the services, device
};

} // namespace plat
