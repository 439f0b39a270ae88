#pragma once

#include <QColor>
#include <QRectF>
#include <QString>
#include <QVector3D>

#include <optional>

class QPainter;

// A text of a chart. It is centred on a point of the scene, and stays upright and in front however the scene turns.
class TextLabel
{
public:
    TextLabel(QVector3D anchor, const QString &value, const QColor &colour, double unitsPerPoint);

    const QString &value() const { return m_strValue; }
    QVector3D anchor() const { return m_anchor; }
    void setAnchor(QVector3D anchor) { m_anchor = anchor; }
    const std::optional<QVector3D> &pieCentre() const { return m_pieCentre; }
    void setPieCentre(QVector3D centre) { m_pieCentre = centre; } // the label gives way to the pie
    void limitWidth(double units);                                // a wider text ends in dots

    QRectF rect() const; // in scene units, beginning at its upper left corner
    // `push` moves the text away from `centre` by so many halves of its size. Not bold is half transparent.
    void draw(QPainter &painter, QPointF centre, QPointF push, bool bold, double largestScale) const;

private:
    QSizeF size() const; // in points

    QVector3D m_anchor;
    QString m_strValue;
    QRgb m_colour;
    double m_fUnitsPerPoint;
    std::optional<QVector3D> m_pieCentre;
    mutable QSizeF m_size; // measured when it is first needed: most labels of points never show
};
