/*
 * Adds the size of the corner arcs to what the base reads, and draws with it.
 */
#include "widgets/shape/RoundSquare.h"

#include "engine/widget/Attrib.h"
#include "foundation/archive/CArchiveX.h"

void RoundSquare::serialize(CArchiveX &archive)
{
    Oval::serialize(archive);
    // The width is read in a statement of its own because C++ does not fix the order in which
    // arguments are evaluated; two reads inside the call could swap width and height.
    const int width = archive.toInt();
    m_szArc = VxSize(width, archive.toInt());
}

// Unlike the other shapes, a rounded rectangle casts no shadow.
void RoundSquare::drawItem()
{
    Oval::drawItem();
    if (plat::View *view = m_pAttrib && m_pAttrib->shadow() ? getOwnView() : nullptr)
        view->setShadow(0, {});
}

void RoundSquare::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawRoundSquare(painter, rect, pen, brush, m_szArc);
}
