#pragma once

#include "foundation/graphics/VxSize.h"

#include <QColor>
#include <QImage>
#include <QRectF>

class Font;
class QPainter;
class QPainterPath;

// Turns pens, brushes, fonts and images of the GDI tables into pixels.
class Draw
{
public:
    // The line around a shape. The lengths of a dash come from DashStyle.
    struct Pen
    {
        QColor color = Qt::black;
        double width = 1;
        const double *dashStyle = nullptr;
        int dashCount = 0; // 0: solid
    };

    // Shapes. An invalid colour leaves that part out.
    static void drawLine(QPainter *context, const Pen &pen, QPointF from, QPointF to);
    static void drawPath(QPainter *context, const QPainterPath &path, const Pen &pen);
    static void drawRectangle(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor);
    static void drawOval(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor);
    static void drawRoundSquare(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor);
    // Width of the radius: the upper corners; its height: the lower ones.
    static void drawRoundSquare(QPainter *context, const QRectF &rect, const Pen &pen, const QColor &brushColor,
                                const VxSize &radius);
    static void drawtriangle(QPainter *context, const QRectF &rect, const QColor &color); // marks a list that opens
    static QRectF getCorrectedRect(const QRectF &rect, double width); // thin lines lie inside their rectangle

    // Text
    enum LineAlignment { Top, Middle, Bottom };
    static void drawText(QPainter *context, const QRectF &rect, const QString &text, const Font &font,
                         const QColor &color, int alignment, int lineAlignment); // alignment: 0 left, 1 centre, 2 right
    static QRectF getAlignedRect(const QRectF &rect, const QString &text, const Font &font, int lineAlignment);

    // Images
    enum DisplayMode { Stretch = 1, Tile = 2, Fit = 3, Natural = 4, StretchToo = 5 };
    enum Orientation { Up, Down, Left, Right, UpMirrored, DownMirrored, LeftMirrored, RightMirrored };
    // contentMode: 1, 2, 4 top left, centre and right; 16, 32, 64 middle; 256, 512, 1024 bottom.
    static void drawImage(QPainter *context, const QImage &image, const QRectF &rect, int contentMode,
                          int displayMode = Natural, int orientation = Up);
    static QRectF getAlignedRectImage(const QRectF &rect, QSizeF image, int contentMode);
    static int getOrientation(int rotateFlipType);
    static int getOrientation(int rotation, int flip);
    static QImage oriented(const QImage &image, int orientation);
    static void drawStretchableImage(QPainter *context, const QString &imageName, const QRectF &rect, int leftCapWidth,
                                     int topCapHeight);
};
