#include "engine/widget/EBookOutlineView.h"

#include "engine/widget/bases/DecorAttrib.h"
#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/ObjectPen.h"

EBookOutlineView::EBookOutlineView(const std::shared_ptr<Attrib> &attrib, const QRectF &rect)
    : View(rect), m_pAttrib(std::dynamic_pointer_cast<const DecorAttrib>(attrib))
{
    takesTouches = false;
}

void EBookOutlineView::paint(QPainter &painter)
{
    const auto attrib = m_pAttrib.lock();
    const ObjectPen *pen = attrib && attrib->getPenFill() ? attrib->getPen(attrib->getPenKey()) : nullptr;
    if (!pen)
        return;
    DashStyle dashes;
    const int width = int(pen->getWidth());
    const Draw::Pen line{pen->getColor().getColor(), double(width), dashes.getPattern(pen->getDashStyle(), width),
                         dashes.getCount(pen->getDashStyle())};
    Draw::drawRectangle(&painter, bounds(), line, {});
}
