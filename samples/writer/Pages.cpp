/*
 * Makes pages and puts discs and texts on them, where fonts and brushes go into the page's gdi and
 * the shapes keep the key it returns.
 */
#include "samples/writer/Pages.h"

namespace sample::pages {

Form emptyPage()
{
    Form page;
    page.fillScreen();
    page.page().look.color = argb(0, 0, 0, 0);
    return page;
}

void addDisc(Form &page, QPoint middle, int radius, int color)
{
    // Middle (50, 40) and radius 10 give the rectangle (40, 30, 20, 20).
    addShape<Oval>(page, {middle.x() - radius, middle.y() - radius, 2 * radius, 2 * radius}, color);
}

Square &addText(Form &page, const QString &text, const QRect &rect, float size, int color, Alignment side)
{
    auto &square = page.add<Square>("", rect);
    square.attrib.title = text;
    square.attrib.alignment = side;
    square.attrib.fontKey = page.gdi.add(TextFont{{"굴림체", size}, color});
    return square;
}

} // namespace sample::pages
