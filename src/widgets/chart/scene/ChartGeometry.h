#pragma once

#include <QSizeF>
#include <QVector3D>

#include <algorithm>

// Where the plot lies in the scene. The shorter side of the view holds 20 units; 0 is its middle, and y grows upwards.
struct ChartGeometry
{
    explicit ChartGeometry(QSizeF view)
        : unitsPerPoint(20 / std::min(view.width(), view.height())),
          widthRatio(10 * std::max(view.width() / view.height(), 1.0)),
          heightRatio(10 * std::max(view.height() / view.width(), 1.0))
    {}

    // The extent of a plot whose values grow in `direction`: along that direction, and across.
    double valueExtent(Qt::Orientation direction) const { return direction == Qt::Vertical ? heightArea : widthArea; }
    double crossExtent(Qt::Orientation direction) const { return direction == Qt::Vertical ? widthArea : heightArea; }
    // The point at these distances from the lower left corner of a plot whose values grow in `direction`.
    QVector3D point(Qt::Orientation direction, double across, double along, double z = 0) const
    {
        return direction == Qt::Vertical ? QVector3D(xBase + across, yBase + along, z)
                                         : QVector3D(xBase + along, yBase + across, z);
    }

    double unitsPerPoint;
    double widthRatio, heightRatio; // half the extent of the plot with its margins
    double xBase = 5.5 - widthRatio;
    double yBase = 3.5 - heightRatio;
    double widthArea = 2 * widthRatio - 9;
    double heightArea = 2 * heightRatio - 8;
};
