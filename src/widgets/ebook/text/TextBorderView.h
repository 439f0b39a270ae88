#pragma once

#include "platform/view/View.h"

#include <QMarginsF>
#include <QPen>

class ObjectPen;

// The border of a text on a book page, as far inside the edge as it is wide.
class TextBorderView : public plat::View
{
public:
    explicit TextBorderView(const ObjectPen *pen); // draws nothing without a pen, or with one below a point

    QMarginsF textInsets() const;
    void paint(QPainter &painter) override;

private:
    int m_nWidth = 0;
    QPen m_pen;
};
