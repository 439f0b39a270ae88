#pragma once

#include "platform/drawing/Picture.h"

#include <QFont>
#include <QImage>

#include <functional>
#include <memory>

class QPainter;
class QTextDocument;

namespace plat {

QImage drawn(QSizeF size, const std::function<void(QPainter &)> &draw, double scale = 0,
             bool opaque = false); // 0: the device's
// Upright, 1 pixel a point; null when unreadable. A picture with more pixels than `largest` is made to fit into it,
// a photo as nearly as that goes without a loss of time: it may stay larger. `part`: of the upright picture in its own
// size, nothing else is decoded.
QImage decoded(const QByteArray &bytes, QSize largest = {}, const QRect &part = {});
QSize sizeOf(const QByteArray &picture); // upright, without decoding; empty: unreadable

struct Frames
{
    QList<QImage> images;
    QList<double> seconds; // as in the file, 0 too
};

Frames frames(const QByteArray &gif);                 // the first ones, as many as fit into 256 MB
QByteArray png(const QImage &image);                  // the same bytes for the same pixels
QByteArray jpeg(const QImage &image, double quality); // 0 to 1

enum Face { Regular = 0, Bold = 1, Italic = 2 };

QFont systemFont(double points, int face = Regular);
QFont fontNamed(const QString &family, double points, int face = Regular); // the system font when there is none
QStringList facesOf(const QString &family);                                // empty: unknown family
QList<int> addFonts(const QStringList &files); // without the unreadable, and those that would replace the system font
void removeFont(int id);
double lineHeight(const QFont &font); // of every line in this font, wherever it is drawn
QSizeF textSize(const QString &text, const QFont &font,
                QSizeF limit = {0, 0}); // wraps at words; 0: no limit; with leading
void drawText(QPainter &painter, const QRectF &area, const QString &text, Qt::Alignment align);
std::unique_ptr<QTextDocument> styled(const QString &text, const QFont &font); // no margin, our line height

} // namespace plat
