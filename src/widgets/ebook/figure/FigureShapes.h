#pragma once

#include "widgets/ebook/figure/FigureModel.h"

// All shapes of figures but the speech balloon.

class SquareFigureModel : public FigureModel
{
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;
};

class RoundSquareFigureModel : public FigureModel
{
    void serialize(CArchiveX &archive) override;
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;

    int nCornerRadius = 20;
};

class EllipseFigureModel : public FigureModel
{
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;
};

// A shape of straight edges. Its outline is built anew for a slightly smaller rectangle, so that thin lines stay whole.
class PolygonFigureModel : public FigureModel
{
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;
    virtual QPolygonF corners(const QRectF &rect) const = 0;
};

class TriangleFigureModel : public PolygonFigureModel
{
    QPolygonF corners(const QRectF &rect) const override;
};

class RightTriangleFigureModel : public PolygonFigureModel
{
    QPolygonF corners(const QRectF &rect) const override;
};

class PentagonFigureModel : public PolygonFigureModel
{
    QPolygonF corners(const QRectF &rect) const override;
};

class CrossFigureModel : public PolygonFigureModel
{
    QPolygonF corners(const QRectF &rect) const override;
};

class StarFigureModel : public PolygonFigureModel
{
    void serialize(CArchiveX &archive) override;
    QPolygonF corners(const QRectF &rect) const override;

    double m_InnerRadius = 0; // 1: the inner points lie on the sides of the pentagon, 0: all in its middle
};

class ArrowFigureModel : public PolygonFigureModel
{
public:
    enum Type { Right = 13, Left, Up, Down, LeftAndRight, UpAndDown };
    explicit ArrowFigureModel(int figureType) : m_nType(figureType) {}

protected:
    void serialize(CArchiveX &archive) override;

    int m_nType;
    QPointF arrowSizePoint; // where the head begins
    QPointF lineSizePoint;  // the upper or left edge of the shaft
};

class ArrowHorzFigureModel : public ArrowFigureModel
{
    using ArrowFigureModel::ArrowFigureModel;
    QPolygonF corners(const QRectF &rect) const override;
};

class ArrowVertFigureModel : public ArrowFigureModel
{
    using ArrowFigureModel::ArrowFigureModel;
    QPolygonF corners(const QRectF &rect) const override;
};

// A line through points, or the area between them. Its outline is never closed.
class FreeFigureModel : public FigureModel
{
    void serialize(CArchiveX &archive) override;
    QRectF extent(const QRectF &rect, const Look &) const override { return rect.adjusted(-4, -4, 4, 4); }
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;

    bool isLine = false;
    QPolygonF drawPoints;
};
