#include "widgets/chart/scene/ChartRenderer.h"

#include "platform/drawing/GlPicture.h"

#include <QPainter>

#include <GL/gl.h>

#include <cmath>

namespace {

constexpr QVector3D kRestingEye(0, 0, 10);
constexpr float kNear = 1, kFar = 20;
constexpr double kMostPixels = 4096; // of a side of the picture

void draw(const Primitive &primitive, bool isSelected, double pixelsPerPoint)
{
    const Primitive::Vertex &first = primitive.vertices.front();
    glVertexPointer(3, GL_FLOAT, sizeof first, &first.at);
    if (isSelected && primitive.showsSelection) {
        glDisableClientState(GL_COLOR_ARRAY);
        glColor4ub(255, 210, 190, first.colour[3]);
    } else {
        glEnableClientState(GL_COLOR_ARRAY);
        glColorPointer(4, GL_UNSIGNED_BYTE, sizeof first, first.colour.data());
    }
    glDepthMask(!primitive.isBackdrop);
    const bool isLine = primitive.lineWidth > 0;
    if (isLine)
        glLineWidth(primitive.lineWidth * pixelsPerPoint);
    glDrawElements(isLine ? GL_LINES : GL_TRIANGLES, GLsizei(primitive.indices.size()), GL_UNSIGNED_SHORT,
                   primitive.indices.data());
}

} // namespace

ChartRenderer::ChartRenderer(std::vector<ChartGLFrame> frames, const QColor &background, bool showAllPointLabels)
    : m_glFrame(std::move(frames)), m_background(background), m_bShowAllPointLabel(showAllPointLabels)
{}

QImage ChartRenderer::render(double pixelsPerPoint) const
{
    if (m_size.isEmpty())
        return {};
    const double scale = std::min(pixelsPerPoint, kMostPixels / std::max(m_size.width(), m_size.height()));
    const QSize pixels = (m_size * scale).toSize();
    QImage picture = plat::glPicture(pixels, [&] {
        glClearColor(m_background.redF(), m_background.greenF(), m_background.blueF(), 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE); // the picture stays opaque
        glEnable(GL_DEPTH_TEST);
        glEnable(GL_BLEND);
        glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        glEnableClientState(GL_VERTEX_ARRAY);
        for (const ChartGLFrame &frame : m_glFrame)
            drawPrimitives(frame, pixels);
        glDepthMask(GL_TRUE);
    });
    if (picture.isNull())
        return picture;

    QPainter painter(&picture);
    painter.scale(pixels.width() / m_size.width(), pixels.height() / m_size.height());
    for (const ChartGLFrame &frame : m_glFrame)
        drawLabels(frame, painter);
    painter.end();
    return picture;
}

std::optional<QPointF> ChartRenderer::project(const ChartGLFrame &frame, QVector3D point) const
{
    return pipeline(frame).project(point);
}

std::vector<ChartRenderer::ShownLabel> ChartRenderer::drawList(const ChartGLFrame &frame) const
{
    std::vector<ShownLabel> shown;
    const bool isCrowded = frame.alTextLabels.size() > 3;
    QRectF last, beforeLast;
    const auto add = [&](const TextLabel &label, bool bold) {
        const QRectF rect = label.rect();
        if (isCrowded && (rect.intersects(last) || rect.intersects(beforeLast)))
            return;
        shown.push_back({&label, bold});
        beforeLast = std::exchange(last, rect);
    };

    const bool hasPicked = m_pSelectPrim && size_t(m_pSelectPrim->pointIndex) < frame.alPointLabels.size();
    const ChartGLFrame::PointLabel *picked = hasPicked ? &frame.alPointLabels[m_pSelectPrim->pointIndex] : nullptr;
    if (picked)
        add(picked->category, true);
    for (const TextLabel &label : frame.alTextLabels)
        add(label, true);
    for (const ChartGLFrame::PointLabel &point : frame.alPointLabels) {
        if (m_bShowAllPointLabel ? &point != picked : point.series == m_nSelectedLegendIndex)
            add(point.value, !picked);
    }
    return shown;
}

void ChartRenderer::pick(QPointF at)
{
    const double sure = 5, near = 13; // points
    m_pSelectPrim = nullptr;
    for (const ChartGLFrame &frame : m_glFrame) {
        const Pipeline seen = pipeline(frame);
        for (const Primitive &primitive : frame.alPrimitive) {
            const double distance = seen.getPointLength(primitive, at);
            if (distance < 0 || distance >= near)
                continue;
            m_pSelectPrim = &primitive;
            if (distance < sure)
                break;
        }
    }
}

void ChartRenderer::rotate(QPointF by)
{
    const double degreesPerPoint = 180.0 / 320;
    m_fAngleX += by.x() * degreesPerPoint;
    m_fAngleY += by.y() * degreesPerPoint;
}

void ChartRenderer::move(QPointF by)
{
    m_eye += QVector3D(-by.x(), by.y(), 0) * m_eye.z() / 100; // the same way on the screen at every zoom
}

void ChartRenderer::zoom(bool in)
{
    m_eye.setZ(std::clamp(m_eye.z() + (in ? -2 : 2), 2.0F, 18.0F));
}

std::optional<QPointF> ChartRenderer::Pipeline::project(QVector3D point) const
{
    const QVector4D seen = projection * (modelView * QVector4D(point, 1));
    if (viewport.isEmpty() || seen.w() <= 0)
        return {};
    return viewport.center() + QPointF(seen.x() * viewport.width(), -seen.y() * viewport.height()) / (2 * seen.w());
}

double ChartRenderer::Pipeline::getPointLength(const Primitive &primitive, QPointF touch) const
{
    if (primitive.pointIndex < 0)
        return -1;
    const auto from = project(primitive.touchPoint), to = project(primitive.touchPoint + primitive.touchDirection);
    if (!from || !to || *from == *to)
        return -1;
    const QPointF axis = *to - *from, way = touch - *from;
    return std::abs(axis.x() * way.y() - axis.y() * way.x()) / std::hypot(axis.x(), axis.y());
}

double ChartRenderer::shrinking(const ChartGLFrame &frame) const
{
    const QRectF &area = frame.rectangle;
    return frame.fixScale ? 1 : std::min(area.width() / m_size.width(), area.height() / m_size.height());
}

ChartRenderer::Pipeline ChartRenderer::pipeline(const ChartGLFrame &frame) const
{
    const QRectF &area = frame.rectangle;
    Pipeline seen;
    if (area.width() < 1 || area.height() < 1 || m_size.isEmpty())
        return seen;
    // Whole points, counted from the lower edge as OpenGL does.
    const double bottom = m_size.height() - std::trunc(m_size.height() - area.bottom() - 1);
    seen.viewport = {std::trunc(area.x()), bottom - std::trunc(area.height()), std::trunc(area.width()),
                     std::trunc(area.height())};

    // On the near plane the shorter side of the view reaches from -1 to 1.
    const QSizeF half = area.size() / (shrinking(frame) * std::min(m_size.width(), m_size.height()));
    seen.projection.frustum(-half.width(), half.width(), -half.height(), half.height(), kNear, kFar);

    seen.modelView.translate(-(frame.moves ? m_eye : kRestingEye));
    if (frame.moves) {
        seen.modelView.rotate(m_fAngleX, 0, 1, 0);
        seen.modelView.rotate(m_fAngleY, 1, 0, 0);
    }
    return seen;
}

void ChartRenderer::drawPrimitives(const ChartGLFrame &frame, QSize pixels) const
{
    const Pipeline seen = pipeline(frame);
    if (seen.viewport.isEmpty())
        return;
    const double scale = pixels.width() / m_size.width();
    const auto inPixels = [scale](double points) { return qRound(std::clamp(points * scale, -1e6, 1e6)); };
    glViewport(inPixels(seen.viewport.x()), pixels.height() - inPixels(seen.viewport.bottom()),
               inPixels(seen.viewport.width()), inPixels(seen.viewport.height()));
    glMatrixMode(GL_PROJECTION);
    glLoadMatrixf(seen.projection.constData());
    glMatrixMode(GL_MODELVIEW);
    glLoadMatrixf(seen.modelView.constData());
    for (const Primitive &primitive : frame.alPrimitive)
        draw(primitive, &primitive == m_pSelectPrim, scale);
}

void ChartRenderer::drawLabels(const ChartGLFrame &frame, QPainter &painter) const
{
    const Pipeline seen = pipeline(frame);
    const QRectF visible = seen.viewport & QRectF({}, m_size);
    if (visible.isEmpty())
        return;
    painter.setClipRect(visible);
    const QRectF reach = visible.adjusted(-500, -500, 500, 500); // no label is wider than 1000
    // The texts of a plot shrink with it, else they would run into each other; but they stay legible.
    const double largestScale = frame.moves ? std::max(shrinking(frame), 0.7) : 1;
    for (const auto [label, bold] : drawList(frame)) {
        const auto centre = seen.project(label->anchor());
        if (!centre || !reach.contains(*centre))
            continue;
        QPointF push;
        if (label->pieCentre()) // labels go outwards at the sides; inwards at top and bottom, where the frame ends
            push =
                (seen.modelView.map(label->anchor()) + label->anchor() - *label->pieCentre()).normalized().toPointF();
        label->draw(painter, *centre, push, bold, largestScale);
    }
}
