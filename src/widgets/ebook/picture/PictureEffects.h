#pragma once

#include <QImage>
#include <QRectF>

#include <functional>

struct EBookImageInfo;

// How a picture of a book page is fitted into its cell, decorated and placed. All sizes are points.
namespace PictureEffects {

// The frames of one picture fitted, decorated and mirrored. Null pictures: the entry's fit gives none.
QList<QImage> setImageEffect(const QList<QImage> &frames, const EBookImageInfo &info, QSizeF base);
QSize mostPixels(const EBookImageInfo &info, QSizeF base); // the most that the effects can use; empty: all there are

QSizeF holderSize(QSizeF area, int degrees); // of a rectangle that stays inside the area when it is turned so far
QRectF aligned(QSizeF picture, QSizeF holder, int align);

QImage drawn(QSizeF size, const std::function<void(QPainter &)> &draw); // for sizes from files: huge ones get coarse

} // namespace PictureEffects
