#pragma once

#include "widgets/chart/scene/ChartGLFrame.h"

#include <QImage>
#include <QMatrix4x4>

// Draws a scene as the user has turned, moved and zoomed it, and finds the point under a finger.
class ChartRenderer
{
public:
    ChartRenderer(std::vector<ChartGLFrame> frames, const QColor &background, bool showAllPointLabels);
    Q_DISABLE_COPY(ChartRenderer)

    const std::vector<ChartGLFrame> &glFrame() const { return m_glFrame; }
    void resize(QSizeF size) { m_size = size; } // of the view, in points
    QImage render(double pixelsPerPoint) const; // null without OpenGL

    // Where a point of a frame shows in the view; nothing when it lies behind the eye.
    std::optional<QPointF> project(const ChartGLFrame &frame, QVector3D point) const;
    struct ShownLabel
    {
        const TextLabel *label;
        bool bold;
    };
    std::vector<ShownLabel> drawList(const ChartGLFrame &frame) const; // without those that would overlap

    void pick(QPointF at); // a point of the view
    const Primitive *selectPrim() const { return m_pSelectPrim; }
    int selectedLegendIndex() const { return m_nSelectedLegendIndex; }
    void setSelectedLegendIndex(int series) { m_nSelectedLegendIndex = series; } // -1: none

    void rotate(QPointF by); // a finger's way, in points
    void move(QPointF by);
    void zoom(bool in);

private:
    // How a frame is seen.
    struct Pipeline
    {
        std::optional<QPointF> project(QVector3D point) const;
        double getPointLength(const Primitive &primitive, QPointF touch) const; // -1: cannot be picked

        QRectF viewport; // in points of the view; empty: the frame has no room
        QMatrix4x4 projection, modelView;
    };

    double shrinking(const ChartGLFrame &frame) const; // the factor by which the frame's scene fits into its rectangle
    Pipeline pipeline(const ChartGLFrame &frame) const;
    void drawPrimitives(const ChartGLFrame &frame, QSize pixels) const;
    void drawLabels(const ChartGLFrame &frame, QPainter &painter) const;

    const std::vector<ChartGLFrame> m_glFrame;
    QColor m_background;
    bool m_bShowAllPointLabel;
    QSizeF m_size;
    QVector3D m_eye{0, 0, 10};
    float m_fAngleX = 0, m_fAngleY = 0; // in degrees: about the upright axis, and about the level one
    const Primitive *m_pSelectPrim = nullptr;
    int m_nSelectedLegendIndex = -1;
};
