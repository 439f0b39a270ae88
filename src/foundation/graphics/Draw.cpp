#include "foundation/graphics/Draw.h"

#include "foundation/graphics/Font.h"
#include "foundation/io/VxLog.h"
#include "platform/drawing/Drawing.h"
#include "platform/drawing/Outline.h"
#include "platform/drawing/TextLines.h"
#include "platform/io/Bundle.h"

#include <QPainter>
#include <QPainterPath>

#include <array>

namespace {

// Saves the painter's state while one shape is drawn.
class Drawing
{
public:
    Drawing(QPainter *painter, const Draw::Pen &pen) : m_painter(painter)
    {
        m_painter->save();
        m_painter->setRenderHint(QPainter::Antialiasing);
        m_painter->setBrush(Qt::NoBrush);
        m_painter->setPen(qtPen(pen));
    }
    ~Drawing() { m_painter->restore(); }
    Q_DISABLE_COPY(Drawing)

private:
    static QPen qtPen(const Draw::Pen &pen)
    {
        if (!pen.color.isValid())
            return Qt::NoPen;
        QPen answer(pen.color, pen.width, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
        QList<qreal> lengths;
        qreal sum = 0;
        for (int i = 0; i < pen.dashCount && pen.width > 0; ++i) {
            lengths << pen.dashStyle[i] / pen.width; // Qt counts in widths of the pen
            sum += lengths.last();
        }
        if (sum > 0)
            answer.setDashPattern(lengths);
        return answer;
    }

    QPainter *m_painter;
};

// The area with its colour, then the line around it a little further inside.
void drawShape(QPainter *context, const QRectF &rect, const Draw::Pen &pen, const QColor &brushColor,
               const std::function<QPainterPath(const QRectF &)> &path)
{
    const Drawing drawing(context, pen);
    if (brushColor.isValid())
        context->fillPath(path(rect), brushColor);
    if (pen.color.isValid())
        context->drawPath(path(Draw::getCorrectedRect(rect, pen.width)));
}

QPainterPath roundPath(const QRectF &rect, double upper, double lower, bool isTooLow)
{
    const double most = qMin(rect.width(), rect.height()) / 2;
    if (isTooLow) { // each side is half an ellipse, as wide as the upper radius
        QPainterPath path;
        path.addRoundedRect(rect, qBound(0.0, upper, rect.width() / 2), rect.height() / 2);
        return path;
    }
    upper = qBound(0.0, upper, most);
    lower = qBound(0.0, lower, most);
    QPainterPath path;
    path.moveTo(rect.left(), rect.center().y());
    const auto corner = [&path](double x, double y, double radius, double angle) {
        if (radius > 0)
            path.arcTo(QRectF(x, y, 2 * radius, 2 * radius), angle, -90);
        else
            path.lineTo(x, y);
    };
    corner(rect.left(), rect.top(), upper, 180);
    corner(rect.right() - 2 * upper, rect.top(), upper, 90);
    corner(rect.right() - 2 * lower, rect.bottom() - 2 * lower, lower, 0);
    corner(rect.left(), rect.bottom() - 2 * lower, lower, 270);
    path.closeSubpath();
    return path;
}

// Where a text of that height begins: a lower one in the middle or at the bottom, a higher one shows in full.
QRectF alignedRect(QRectF rect, double height, int lineAlignment)
{
    if (height < rect.height())
        rect.translate(0, (rect.height() - height) / (lineAlignment == Draw::Middle ? 2 : 1));
    else
        rect.setHeight(height);
    return rect;
}

} // namespace

void Draw::drawLine(QPainter *context, const Pen &pen, QPointF from, QPointF to)
{
    const Drawing drawing(context, pen);
    context->drawLine(from, to);
}

void Draw::drawPath(QPainter *context, const QPainterPath &path, const Pen &pen)
{
    const Drawing drawing(context, pen);
    context->drawPath(path);
}

void Draw::drawRectangle(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor)
{
    if (brushColor.isValid())
        plat::Outline{rect}.fill(*context, brushColor);
    drawShape(context, rect, pen, {}, [](const QRectF &area) {
        QPainterPath path;
        path.addRect(area);
        return path;
    });
}

void Draw::drawOval(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor)
{
    drawShape(context, rect, pen, brushColor, [](const QRectF &area) {
        QPainterPath path;
        path.addEllipse(area);
        return path;
    });
}

void Draw::drawRoundSquare(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor)
{
    drawRoundSquare(context, rect, pen, brushColor, VxSize(6, 6));
}

void Draw::drawRoundSquare(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor,
                           const VxSize &radius)
{
    const bool isTooLow = radius.Height() > rect.height() / 2; // the line lies further inside, but gets the same shape
    drawShape(context, rect, pen, brushColor,
              [&](const QRectF &area) { return roundPath(area, radius.Width(), radius.Height(), isTooLow); });
}

void Draw::drawtriangle(QPainter *context, const QRectF &rect, const QColor &color)
{
    const QPointF corner(rect.width() - 15, rect.height() / 2 - 4);
    const std::array<QPointF, 3> points{corner, corner + QPointF(10, 0), corner + QPointF(5, 8)};
    const Drawing drawing(context, {.color = {}});
    context->setBrush(color);
    context->drawPolygon(points.data(), int(points.size()));
}

QRectF Draw::getCorrectedRect(const QRectF &rect, double width)
{
    const double inset = width < 1 || width > 4 ? 0 : width < 3 ? 1 : 2;
    return rect.adjusted(inset, inset, -inset, -inset);
}

void Draw::drawText(QPainter *context, const QRectF &rect, const QString &text, const Font &font, const QColor &color,
                    int alignment, int lineAlignment)
{
    if (text.isEmpty() || rect.isEmpty())
        return;
    context->save();
    context->setPen(color);
    context->setFont(font.toQFont());
    const Qt::Alignment across = alignment == 1 ? Qt::AlignHCenter : alignment == 2 ? Qt::AlignRight : Qt::AlignLeft;
    if (lineAlignment == Middle || lineAlignment == Bottom) {
        const plat::TextLines lines(text, context->font(), rect.width());
        lines.paint(*context, alignedRect(rect, lines.size().height(), lineAlignment), across | Qt::AlignTop);
    } else {
        plat::drawText(*context, rect, text, across | Qt::AlignTop);
    }
    context->restore();
}

QRectF Draw::getAlignedRect(const QRectF &rect, const QString &text, const Font &font, int lineAlignment)
{
    if (lineAlignment != Middle && lineAlignment != Bottom)
        return rect;
    QString lines = text;
    lines.replace("\r\n", "\n");
    const double height = plat::textSize(lines, font.toQFont(), {rect.width(), 0}).height();
    return alignedRect(rect, height, lineAlignment);
}

void Draw::drawImage(QPainter *context, const QImage &image, const QRectF &rect, int contentMode, int displayMode,
                     int orientation)
{
    if (image.isNull() || rect.isEmpty())
        return;
    const QImage upright = oriented(image, orientation);
    context->save();
    context->setRenderHint(QPainter::SmoothPixmapTransform);
    // Smooth edges would let the ground show between two pictures or tiles.
    if (context->transform().type() <= QTransform::TxScale)
        context->setRenderHint(QPainter::Antialiasing, false);
    context->translate(0.001, 0.001); // else an edge in the middle of a pixel may be rounded to either side
    context->setClipRect(rect, Qt::IntersectClip);
    const QSizeF size = upright.deviceIndependentSize();
    switch (displayMode) {
    case Stretch:
    case StretchToo:
        context->drawImage(rect, upright);
        break;
    case Tile: {
        const QSizeF tile = rect.width() < size.width() || rect.height() < size.height() ? rect.size() / 4 : size;
        for (double y = rect.top(); y < rect.bottom(); y += tile.height()) {
            for (double x = rect.left(); x < rect.right(); x += tile.width())
                context->drawImage(QRectF({x, y}, tile), upright);
        }
        break;
    }
    case Fit:
        context->drawImage(getAlignedRectImage(rect, size.scaled(rect.size(), Qt::KeepAspectRatio), contentMode),
                           upright);
        break;
    default:
        context->drawImage(getAlignedRectImage(rect, size, contentMode), upright);
    }
    context->restore();
}

QRectF Draw::getAlignedRectImage(const QRectF &rect, QSizeF image, int contentMode)
{
    double across = 0;
    double down = 0;
    for (int place = 0; place < 12; ++place) {
        if (contentMode == 1 << place && place % 4 < 3) {
            across = (place % 4) / 2.0;
            down = (place / 4) / 2.0;
        }
    }
    const QSizeF room = rect.size() - image;
    return {rect.topLeft() + QPointF(room.width() * across, room.height() * down), image};
}

int Draw::getOrientation(int rotateFlipType)
{
    static constexpr std::array orientations{Up,         Right,        Down,         Left,
                                             UpMirrored, LeftMirrored, DownMirrored, RightMirrored};
    return rotateFlipType >= 0 && rotateFlipType < 8 ? orientations[size_t(rotateFlipType)] : Up;
}

int Draw::getOrientation(int rotation, int flip)
{
    static constexpr int orientations[4][4] = {
        {Up, DownMirrored, UpMirrored, Down},
        {Right, RightMirrored, LeftMirrored, Left},
        {Down, UpMirrored, DownMirrored, Up},
        {Left, LeftMirrored, RightMirrored, Right},
    };
    const bool isKnown = rotation >= 0 && rotation < 4 && flip >= 0 && flip < 4;
    return isKnown ? orientations[rotation][flip] : int(Up);
}

QImage Draw::oriented(const QImage &image, int orientation)
{
    static constexpr std::array turns{0, 180, 270, 90, 0, 180, 90, 270};
    if (orientation <= Up || orientation > RightMirrored)
        return image;
    const QImage turned = image.transformed(QTransform().rotate(turns[size_t(orientation)]));
    return orientation < UpMirrored ? turned : turned.mirrored(true, false);
}

void Draw::drawStretchableImage(QPainter *context, const QString &imageName, const QRectF &rect, int leftCapWidth,
                                int topCapHeight)
{
    VxLog::debug("imageName : " + imageName);
    plat::Picture(plat::Bundle::image(imageName), leftCapWidth, topCapHeight).paint(*context, rect);
}
