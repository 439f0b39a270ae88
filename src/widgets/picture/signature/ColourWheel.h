#pragma once

#include "platform/view/View.h"

// A disc of colours: the hue goes round, the saturation grows outwards. A finger sets the mark.
class ColourWheel : public plat::View
{
public:
    explicit ColourWheel(const QRectF &frame);

    std::function<void()> onChange;

    QColor colourAtMark(double brightness) const;
    void setBrightness(double brightness); // of the disc, 0 to 1

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override { touchMoved(fingers); }
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &) override {}
    void touchCancelled(const plat::Fingers &) override {}

private:
    double radius() const { return bounds().width() / 2; }

    plat::View *m_pMark; // belongs to this view
    double m_dHue = 0, m_dSaturation = 0, m_dBrightness = 1;
};
