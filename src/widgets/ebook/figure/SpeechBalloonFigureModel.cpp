#include "widgets/ebook/figure/SpeechBalloonFigureModel.h"

#include <QPainter>
#include <QtMath>

namespace {

constexpr double LongestTail = 4096;

struct Tail
{
    QPolygonF points; // from one end of its base over the tip to the other
    QRectF opening;   // where the brush takes the place of the body's outline
};

// The opening is a point deeper than the outline, whose soft edges would else leave a hairline.
Tail squareTail(const QRectF &rect, QPointF tip, double lineWidth)
{
    const QPointF centre = rect.center(), away = tip - centre;
    const bool isLeft = away.x() < 0, isUpper = away.y() < 0;
    if (std::atan2(std::abs(away.x()), std::abs(away.y())) > std::atan2(centre.x(), centre.y())) {
        const QRectF strip(isLeft ? 0 : rect.width() - lineWidth, (isUpper ? 0.3 : 1.3) * centre.y(), lineWidth,
                           0.4 * centre.y());
        const double base = isLeft ? strip.right() : strip.left();
        tip.rx() += isLeft ? lineWidth : -lineWidth;
        return {QList<QPointF>{{base, strip.top()}, tip, {base, strip.bottom()}}, strip.adjusted(-1, 0, 1, 0)};
    }
    const QRectF strip((isLeft ? 0.3 : 1.3) * centre.x(), isUpper ? 0 : rect.height() - lineWidth, 0.4 * centre.x(),
                       lineWidth);
    const double base = isUpper ? strip.bottom() : strip.top();
    tip.ry() += isUpper ? lineWidth : 0;
    return {QList<QPointF>{{strip.left(), base}, tip, {strip.right(), base}}, strip.adjusted(0, -1, 0, 1)};
}

// A point of the ellipse with these radii around (0, 0).
QPointF pointAt(QPointF radii, double degrees)
{
    return {radii.x() * std::cos(qDegreesToRadians(degrees)), radii.y() * std::sin(qDegreesToRadians(degrees))};
}

// The parameter, in degrees, of the ellipse's point that lies in that direction.
double parameterTowards(QPointF radii, QPointF away)
{
    const auto slope = [](QPointF to) { return qRadiansToDegrees(std::atan2(std::abs(to.y()), std::abs(to.x()))); };
    const double wanted = slope(away);
    const double step = slope(pointAt(radii, wanted)) >= wanted ? -0.5 : 0.5;
    double degrees = wanted;
    for (int left = 720; left > 0 && std::abs(slope(pointAt(radii, degrees)) - wanted) > 0.5; --left)
        degrees += step;
    if (away.x() <= 0)
        return away.y() >= 0 ? 180 - degrees : 180 + degrees;
    return away.y() <= 0 ? 360 - degrees : degrees;
}

Tail ellipseTail(const QRectF &rect, QPointF tip, const Draw::Pen &pen)
{
    const QPointF centre = rect.center();
    if (tip == centre)
        return {};
    const double degrees = parameterTowards(centre, tip - centre);
    const auto onBody = [&](double turn) { return centre + pointAt(centre, degrees + turn); };
    const auto inwards = [&, by = pen.width / 1.7](QPointF point) {
        return point + QPointF(point.x() <= centre.x() ? by : -by, point.y() <= centre.y() ? by : -by);
    };
    Tail tail{QList<QPointF>{inwards(onBody(10)), tip, inwards(onBody(-10))}, {}};
    if (!pen.color.isValid())
        return tail;
    const QRectF span = QPolygonF(QList<QPointF>{onBody(-10), onBody(0), onBody(10)}).boundingRect();
    const QRectF box(QPointF(std::trunc(span.left()), std::trunc(span.top())),
                     QPointF(std::trunc(span.right()), std::trunc(span.bottom())));
    const double wider = box.width() <= pen.width + 2 ? 2 : 0, higher = box.height() <= pen.width + 2 ? 2 : 0;
    tail.opening = box.adjusted(-wider, -higher, wider, higher);
    return tail;
}

QPainterPath cloud(const QRectF &rect)
{
    constexpr QPointF curves[][2] = {
        // control point, end
        {{-0.1, 0.5}, {0.16, 0.27}},  {{0.28, -0.02}, {0.4, 0.16}}, {{0.45, 0}, {0.5, 0.17}},
        {{0.65, -0.1}, {0.78, 0.21}}, {{1.0, 0.15}, {0.92, 0.39}},  {{1.1, 0.55}, {0.88, 0.7}},
        {{0.8, 1.05}, {0.65, 0.79}},  {{0.59, 1.05}, {0.46, 0.8}},  {{0.38, 1.0}, {0.29, 0.85}},
        {{0.09, 1.0}, {0.12, 0.75}},
    };
    QPainterPath path({0.12, 0.75});
    for (const auto &[control, end] : curves)
        path.quadTo(control, end);
    return QTransform::fromScale(rect.right(), rect.bottom()).map(path);
}

} // namespace

void SpeechBalloonFigureModel::serialize(CArchiveX &archive)
{
    const QPointF tip = readPoint(archive);
    speechArrowPoint = {qBound(-LongestTail, tip.x(), LongestTail), qBound(-LongestTail, tip.y(), LongestTail)};
}

QRectF SpeechBalloonFigureModel::extent(const QRectF &rect, const Look &look) const
{
    // Room for the last bubble of a cloud, and for the point that two lines make.
    const double margin = 0.035 * std::max(rect.width(), rect.height()) + 3 * std::min(look.pen.width, 100.0) + 2;
    return QRectF((rect | QRectF(speechArrowPoint, QSizeF(1, 1))).toAlignedRect()) +
           QMarginsF(1, 1, 1, 1) * std::ceil(margin);
}

void SpeechBalloonFigureModel::draw(QPainter &painter, const QRectF &rect, const Look &look) const
{
    if (m_nType == Cloud) {
        drawCloud(painter, rect, look);
        return;
    }
    const Tail tail = m_nType == Oval ? ellipseTail(rect, speechArrowPoint, look.pen)
                                      : squareTail(rect, speechArrowPoint, look.pen.width);
    fillAndStroke(painter, polyline(tail.points), polyline(tail.points), look);

    // The opening is on the body alone: beside the body it would wipe out the tail's lines and stick out as a corner.
    QPainterPath body, opening;
    if (m_nType == Oval)
        body.addEllipse(rect);
    else
        body.addRect(rect);
    opening.addRect(tail.opening);
    QPainterPath whole;
    whole.addRect(rect);
    painter.save();
    painter.setClipPath(whole.subtracted(opening), Qt::IntersectClip);
    if (m_nType == Square)
        Draw::drawRectangle(&painter, rect, look.pen, look.fill());
    else if (m_nType == Rounded)
        Draw::drawRoundSquare(&painter, rect, look.pen, look.fill());
    else
        Draw::drawOval(&painter, rect, look.pen, look.fill());
    painter.restore();
    if (look.brushColour.isValid() && !tail.opening.isEmpty()) {
        painter.save();
        painter.setClipPath(opening, Qt::IntersectClip);
        painter.fillPath(body, look.brushColour);
        painter.restore();
    }
}

void SpeechBalloonFigureModel::drawCloud(QPainter &painter, const QRectF &rect, const Look &look) const
{
    constexpr double bubbles[][2] = {{0.66, 0.19}, {0.84, 0.12}, {1, 0.07}}; // shares of the way, and of the size
    for (const auto &[way, size] : bubbles) {
        QRectF bubble({}, rect.size() * size);
        bubble.moveCenter(rect.center() + (speechArrowPoint - rect.center()) * way);
        Draw::drawOval(&painter, bubble, look.pen, look.fill());
    }
    painter.setClipRect(rect, Qt::IntersectClip);
    fillAndStroke(painter, cloud(rect), cloud(Draw::getCorrectedRect(rect, look.pen.width)), look);
}
