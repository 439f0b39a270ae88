#pragma once

#include <QImage>
#include <QString>

// Pictures named ".9.png" carry a border of one pixel. Black pixels in its upper and left edge mark what stretches,
// those in its lower and right edge the room for the content.
class NinePatchImage
{
public:
    // A picture of the app, drawn at that size, or large enough for that content. A plain picture stays as it is.
    static QImage imageNamed(const QString &name, QSizeF imageSize);
    static QImage imageNamedForContent(const QString &name, QSizeF contentSize);
    static QImage imageWithImage(const QImage &image, const QString &path, QSizeF size);
    static QSizeF getDefualtImageSize(const QString &name); // with the border; empty: no such picture
    static QSizeF reSizing(QSizeF imageSize, QSizeF srcContentSize, QSizeF realContentSize); // never smaller
};
