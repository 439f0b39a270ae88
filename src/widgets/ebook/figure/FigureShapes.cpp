#include "widgets/ebook/figure/FigureShapes.h"

#include "foundation/archive/CArchiveX.h"

#include <cmath>

namespace {

constexpr double FootInset = 0.19098300562505258; // of a pentagon's lower corners, as a share of its width

struct Edges
{
    explicit Edges(const QRectF &rect)
        : minX(rect.left()),
          midX(rect.center().x()),
          maxX(rect.right()),
          minY(rect.top()),
          midY(rect.center().y()),
          maxY(rect.bottom())
    {}
    double minX, midX, maxX, minY, midY, maxY;
};

} // namespace

void SquareFigureModel::draw(QPainter &painter, const QRectF &rect, const Look &look) const
{
    Draw::drawRectangle(&painter, rect, look.pen, look.fill());
}

void RoundSquareFigureModel::serialize(CArchiveX &archive)
{
    nCornerRadius = archive.toInt();
}

void RoundSquareFigureModel::draw(QPainter &painter, const QRectF &rect, const Look &look) const
{
    const int radius = std::min(nCornerRadius, int(std::min(rect.width(), rect.height()) / 2));
    Draw::drawRoundSquare(&painter, rect, look.pen, look.fill(), VxSize(radius, radius));
}

void EllipseFigureModel::draw(QPainter &painter, const QRectF &rect, const Look &look) const
{
    Draw::drawOval(&painter, rect, look.pen, look.fill());
}

void PolygonFigureModel::draw(QPainter &painter, const QRectF &rect, const Look &look) const
{
    QPainterPath outline = polyline(corners(Draw::getCorrectedRect(rect, look.pen.width)));
    outline.closeSubpath();
    fillAndStroke(painter, polyline(corners(rect)), outline, look);
}

QPolygonF TriangleFigureModel::corners(const QRectF &rect) const
{
    return QList<QPointF>{{rect.center().x(), rect.top()}, rect.bottomLeft(), rect.bottomRight()};
}

QPolygonF RightTriangleFigureModel::corners(const QRectF &rect) const
{
    return QList<QPointF>{rect.topLeft(), rect.bottomLeft(), rect.bottomRight()};
}

QPolygonF PentagonFigureModel::corners(const QRectF &rect) const
{
    const auto [minX, midX, maxX, minY, midY, maxY] = Edges(rect);
    const double shoulder = 0.36327126400268045 * maxY, foot = FootInset * maxX;
    return QList<QPointF>{{midX, minY}, {minX, shoulder}, {foot, maxY}, {maxX - foot, maxY}, {maxX, shoulder}};
}

QPolygonF CrossFigureModel::corners(const QRectF &rect) const
{
    const auto [minX, midX, maxX, minY, midY, maxY] = Edges(rect);
    const double a = midX / 2, b = midY / 2;
    return QList<QPointF>{{maxX - a, minY},     {a, minY},        {a, b},    {minX, b},
                          {minX, maxY - b},     {a, maxY - b},    {a, maxY}, {maxX - a, maxY},
                          {maxX - a, maxY - b}, {maxX, maxY - b}, {maxX, b}, {maxX - a, b}};
}

void StarFigureModel::serialize(CArchiveX &archive)
{
    const double radius = archive.toDouble();
    m_InnerRadius = std::abs(radius) < 1000 ? radius : 0; // a painter needs finite points
}

QPolygonF StarFigureModel::corners(const QRectF &rect) const
{
    const auto [minX, midX, maxX, minY, midY, maxY] = Edges(rect);
    const QPointF middle(midX, 0.552786404500042 * 2 * midY);
    const auto inner = [&](QPointF onSide) { return middle + (onSide - middle) * m_InnerRadius; };
    const auto mirrored = [&](QPointF point) { return QPointF(2 * middle.x() - point.x(), point.y()); };
    const QPointF upper = inner({midX - 0.25 * maxX, FootInset * maxY});
    const QPointF lower = inner({midX - 0.4045084971874737 * maxX, maxY - 0.3090169943749474 * maxY});
    const double shoulder = 0.3819660112501051 * maxY, foot = FootInset * maxX;
    return QList<QPointF>{
        {midX, minY},        upper,           {minX, shoulder}, lower,          {foot, maxY}, inner({midX, maxY}),
        {maxX - foot, maxY}, mirrored(lower), {maxX, shoulder}, mirrored(upper)};
}

void ArrowFigureModel::serialize(CArchiveX &archive)
{
    const auto packed = quint64(archive.toInt64());
    const auto field = [packed](int shift) {
        const int value = quint16(packed >> shift);
        return double(value > 60000 ? value - 65536 : value);
    };
    arrowSizePoint = {field(48), field(32)};
    lineSizePoint = {field(16), field(0)};
}

QPolygonF ArrowHorzFigureModel::corners(const QRectF &rect) const
{
    const auto [minX, midX, maxX, minY, midY, maxY] = Edges(rect);
    const double u = arrowSizePoint.x(), v = lineSizePoint.y();
    const double tip = m_nType == Right ? maxX : minX, end = m_nType == Right ? minX : maxX;
    QList<QPointF> points{{u, minY}, {tip, midY}, {u, maxY}, {u, maxY - v}};
    if (m_nType == LeftAndRight)
        points += {{maxX - u, maxY - v}, {maxX - u, maxY}, {maxX, midY}, {maxX - u, minY}, {maxX - u, v}};
    else
        points += {{end, maxY - v}, {end, v}};
    return points << QPointF(u, v);
}

QPolygonF ArrowVertFigureModel::corners(const QRectF &rect) const
{
    const auto [minX, midX, maxX, minY, midY, maxY] = Edges(rect);
    const double u = arrowSizePoint.y(), v = lineSizePoint.x();
    if (m_nType == Down)
        return QList<QPointF>{{v, minY}, {v, u}, {minX, u}, {midX, maxY}, {maxX, u}, {maxX - v, u}, {maxX - v, minY}};
    QList<QPointF> points{{midX, minY}, {minX, u}, {v, u}};
    if (m_nType == UpAndDown)
        points += {{v, maxY - u}, {minX, maxY - u}, {midX, maxY}, {maxX, maxY - u}, {maxX - v, maxY - u}};
    else
        points += {{v, maxY}, {maxX - v, maxY}};
    return points << QPointF(maxX - v, u) << QPointF(maxX, u);
}

void FreeFigureModel::serialize(CArchiveX &archive)
{
    isLine = archive.toBoolean();
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left)
        drawPoints << readPoint(archive);
}

void FreeFigureModel::draw(QPainter &painter, const QRectF &, const Look &look) const
{
    if (drawPoints.size() < 2)
        return;
    const QPainterPath path = polyline(drawPoints);
    fillAndStroke(painter, isLine ? QPainterPath() : path, path, look);
}
