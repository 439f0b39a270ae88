#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"
#include "widgets/map/VxMarker.h"
#include "widgets/map/native/MapArea.h"

#include <QImage>

// A marker as the map shows it.
struct VxMKAnnotation
{
    VxMarker marker;
    QPointF mapPoint;
    QImage image;
    QRectF box; // of the image, around the marker's place
    bool hasOwnImage = false;
    double dropsAt = 0; // the time at which it begins to fall into place
};

// Paints the markers or the path of a map. They are no views of their own, so that a thousand can be dragged along.
class MarkerLayer : public plat::View
{
public:
    MarkerLayer();

    void showArea(const MapArea &area);
    void setMarkers(const QList<VxMarker> &markers, const QString &appId); // removes the path; setPath() the markers
    void setPath(const QList<VxMarker> &points);
    void drop(const MapArea &area); // the markers in this area fall from the upper edge, one after the other

    const VxMKAnnotation &annotation(int index) const { return m_annotation[index]; }
    int indexAt(QPointF point) const; // the front-most one; -1: none
    QRectF frameOf(int index) const;

    void paint(QPainter &painter) override;

private:
    MapArea m_area;
    QList<VxMKAnnotation> m_annotation;
    QList<QPointF> m_linePath; // in map points
    plat::Calls m_calls;
};
