/*
 * Paints a disc of colours and turns a touch into a hue and a saturation. A first touch is handled
 * like a move: touchMoved() stores both values, places the mark and calls onChange last, so a
 * handler that reads colourAtMark() gets the new colour. The brightness set for the disc only
 * changes the painting; colourAtMark() takes its own.
 */
#include "widgets/picture/signature/ColourWheel.h"

#include "platform/core/Handler.h"
#include "platform/touch/StrokeGesture.h"

#include <QPainter>

ColourWheel::ColourWheel(const QRectF &frame) : View(frame), m_pMark(add(QRectF(0, 0, 16, 16)))
{
    addGesture<plat::StrokeGesture>();
    m_pMark->takesTouches = false;
    m_pMark->setCorner(8);
    m_pMark->setBorder(2, Qt::darkGray);
    m_pMark->setPosition(bounds().center());
}

QColor ColourWheel::colourAtMark(double brightness) const
{
    return QColor::fromHsvF(float(m_dHue), float(m_dSaturation), float(brightness)).toRgb();
}

void ColourWheel::setBrightness(double brightness)
{
    m_dBrightness = brightness;
    redraw();
}

void ColourWheel::paint(QPainter &painter)
{
    QConicalGradient hues(bounds().center(), 0);
    // Stop 6 has hue 6 % 6 * 60 = 0 again, which closes the ring without a seam.
    for (int sixth = 0; sixth <= 6; ++sixth)
        hues.setColorAt(sixth / 6.0, QColor::fromHsv(sixth % 6 * 60, 255, 255));
    QRadialGradient paleness(bounds().center(), radius());
    paleness.setStops({{0, Qt::white}, {1, QColor(255, 255, 255, 0)}});
    const QColor shade = QColor::fromRgbF(0, 0, 0, float(1 - m_dBrightness));

    painter.setPen(Qt::NoPen);
    // The order counts: white fades out over the hues, then black covers both. A brightness of
    // 0.25 gives black with an opacity of 0.75.
    for (const QBrush &layer : {QBrush(hues), QBrush(paleness), QBrush(shade)}) {
        painter.setBrush(layer);
        painter.drawEllipse(bounds());
    }
}

void ColourWheel::touchMoved(const plat::Fingers &fingers)
{
    QLineF spoke(bounds().center(), fingers.first().in(this));
    // A finger outside the disc counts as one on the rim. The angle runs counter-clockwise from
    // the right, as in the conical gradient, so the mark lies on the colour it stands for.
    if (spoke.length() > radius())
        spoke.setLength(radius());
    m_dHue = spoke.angle() / 360;
    m_dSaturation = std::min(1.0, spoke.length() / radius());
    m_pMark->setPosition(spoke.p2());
    plat::notify(onChange);
}
