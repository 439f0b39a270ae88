#include "platform/controls/Spinner.h"

#include <QPainter>

namespace plat {

namespace {

constexpr int kSpokes = 8;

} // namespace

Spinner::Spinner(bool large) : View(QRectF(0, 0, large ? 37 : 20, large ? 37 : 20))
{
    takesTouches = false;
    setHidden(true);
}

void Spinner::start()
{
    if (!isHidden())
        return;
    setHidden(false);
    m_calls.every(1.0 / kSpokes, [this] {
        m_nStep = (m_nStep + 1) % kSpokes;
        redraw();
    });
}

void Spinner::stop()
{
    m_calls.cancelAll();
    setHidden(true);
}

void Spinner::paint(QPainter &painter)
{
    const double size = std::min(bounds().width(), bounds().height());
    painter.save();
    painter.translate(bounds().center());
    painter.setPen(Qt::NoPen);
    const QRectF spoke(-size / 20, -size / 2, size / 10, size / 3.6);
    for (int i = 0; i < kSpokes; ++i) {
        const int age = (m_nStep - i + kSpokes) % kSpokes;
        QColor colour(142, 142, 147);
        colour.setAlphaF(float(std::max(0.25, 1 - age * 0.13)));
        painter.setBrush(colour);
        painter.drawRoundedRect(spoke, size / 20, size / 20);
        painter.rotate(360.0 / kSpokes);
    }
    painter.restore();
}

} // namespace plat
