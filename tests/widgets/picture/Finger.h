#pragma once

#include "Shown.h"
#include "platform/controls/Button.h"
#include "support/Bench.h"

// One finger through these points of the window; a single point is a tap.
inline void stroke(const QList<QPointF> &points)
{
    plat::Screen::press(points.first());
    for (const QPointF &point : points.mid(1))
        plat::Screen::move(point);
    plat::Screen::release();
}

// The button that shows with this title, or null.
inline plat::Button *buttonTitled(const QString &title)
{
    for (plat::Button *button : shown<plat::Button>(plat::Screen::root())) {
        if (button->title() == title)
            return button;
    }
    return nullptr;
}
