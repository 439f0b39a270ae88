#pragma once

#include "platform/view/View.h"

#include <memory>

class Attrib;
class DecorAttrib;

// Lies over a widget, and draws its outline with the pen of the widget's record.
class EBookOutlineView : public plat::View
{
public:
    EBookOutlineView(const std::shared_ptr<Attrib> &attrib, const QRectF &rect); // CAtom::sharedAttrib()

    void paint(QPainter &painter) override;

private:
    std::weak_ptr<const DecorAttrib> m_pAttrib;
};
