#pragma once

#include "platform/view/View.h"

// One page of the gallery.
struct Page
{
    QString name;
    std::function<void(plat::View &room)> fill; // an empty white view above the lower edge of the screen
    double seconds = 0.5;                       // after which its picture is taken
};

struct Group
{
    QString name;
    QList<Page> pages;
};

Group controlPages();
Group textPages();
Group listPages();
Group lookPages();
Group motionPages();
Group dialogPages();
Group devicePages();

// Places views below each other, each under a caption.
class Column
{
public:
    explicit Column(plat::View &room) : m_room(room) {}
    QRectF next(const QString &caption, double height); // for a view as wide as the page

private:
    plat::View &m_room;
    double m_dBottom = 0;
};

QImage landscape(QSize size); // a picture with an upper and a lower side
