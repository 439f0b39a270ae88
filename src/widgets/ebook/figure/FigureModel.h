#pragma once

#include "foundation/graphics/Draw.h"

#include <QPainterPath>

#include <memory>

class CArchiveX;

// The shape of a figure on a book page. Its rectangle always begins at (0, 0).
class FigureModel
{
public:
    struct Look
    {
        Draw::Pen pen;      // with an invalid colour there is no outline
        QColor brushColour; // also when the shape is not filled
        bool brushFill = false;

        QColor fill() const { return brushFill ? brushColour : QColor(); }
    };

    virtual ~FigureModel() = default;
    static std::shared_ptr<FigureModel> makeFigureModel(int figureType); // null for an unknown type

    virtual void serialize(CArchiveX &) {}
    virtual QRectF extent(const QRectF &rect, const Look &) const { return rect; } // nothing shows outside it
    virtual void draw(QPainter &painter, const QRectF &rect, const Look &look) const = 0;

protected:
    static QPainterPath polyline(const QPolygonF &points);
    static QPointF readPoint(CArchiveX &archive);
    static void fillAndStroke(QPainter &painter, const QPainterPath &area, const QPainterPath &line, const Look &look);
};
