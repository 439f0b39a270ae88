#pragma once

#include "samples/widgets/Shapes.h"
#include "samples/writer/Form.h"

// What the pages of the sample books are made of.
namespace sample::pages {

enum Alignment { Left, Centre, Right };

Form emptyPage(); // without a colour of its own, so that of the master shows

template <class Shape> Shape &addShape(Form &page, const QRect &rect, int color)
{
    auto &shape = page.add<Shape>("", rect);
    shape.attrib.brushFill = true;
    shape.attrib.brushKey = page.gdi.add(Brush{color});
    return shape;
}

void addDisc(Form &page, QPoint middle, int radius, int color);
Square &addText(Form &page, const QString &text, const QRect &rect, float size, int color, Alignment side = Centre);

} // namespace sample::pages
