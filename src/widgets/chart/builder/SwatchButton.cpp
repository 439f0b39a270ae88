/*
 * Draws a row of small colour fields on a button and exchanges their colours when another number
 * is shown. The fields are made once, in the constructor, so showColours() needs a list with at
 * least that many colours.
 */
#include "widgets/chart/builder/SwatchButton.h"

#include "widgets/chart/scene/ColorManager.h"

SwatchButton::SwatchButton(const QRectF &frame, Kind kind, int number, double inset, int count)
    : Button(frame), m_kind(kind)
{
    for (int i = 0; i < count; ++i) {
        plat::View *swatch = add(QRectF(inset + 25 * i, 3, 23, 23));
        swatch->setBorder(1, Qt::gray);
        // Leaves the touch to the button underneath.
        swatch->takesTouches = false;
        m_swatches.append(swatch);
    }
    showColours(number);
}

void SwatchButton::showColours(int number)
{
    tag = number;
    for (int i = 0; i < m_swatches.size(); ++i) {
        m_swatches[i]->setBackground(m_kind == Palette ? ColorManager::palette(number).at(i)
                                                       : ColorManager::chartTemplate(number).at(i));
    }
}
