#pragma once

#include <QRectF>

// The part of the world that a view shows.
struct MapArea
{
    QPointF offset;   // of the view's corner in the scaled world
    double scale = 1; // screen points for each map point

    QPointF inView(QPointF mapPoint) const { return mapPoint * scale - offset; }
    QRectF inView(const QRectF &mapRect) const { return {inView(mapRect.topLeft()), mapRect.size() * scale}; }
    QPointF onMap(QPointF viewPoint) const { return (viewPoint + offset) / scale; }
    QRectF onMap(const QRectF &viewRect) const { return {onMap(viewRect.topLeft()), viewRect.size() / scale}; }
};
