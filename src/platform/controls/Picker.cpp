#include "platform/controls/Picker.h"

#include "platform/controls/Wheel.h"
#include "platform/screen/Screen.h"

#include <QPainter>

namespace plat {

namespace {

constexpr double kMargin = 9; // left and right of all wheels

} // namespace

Picker::Picker(const QRectF &frame)
    : View(frame.isEmpty() ? QRectF(frame.topLeft(), QSizeF(Screen::root().bounds().width(), 216)) : frame)
{}

void Picker::setWheels(int count)
{
    while (int(m_wheels.size()) > std::max(0, count)) {
        m_wheels.back()->remove();
        m_wheels.pop_back();
    }
    while (int(m_wheels.size()) < count)
        m_wheels.push_back(add<Wheel>(*this, int(m_wheels.size())));
    layout();
}

void Picker::select(int wheel, int row, bool animated)
{
    if (wheel >= 0 && wheel < int(m_wheels.size()))
        m_wheels[wheel]->select(row, animated);
}

int Picker::selected(int wheel) const
{
    return wheel >= 0 && wheel < int(m_wheels.size()) ? m_wheels[wheel]->row() : -1;
}

void Picker::layout()
{
    const double width = (bounds().width() - 2 * kMargin) / std::max<size_t>(1, m_wheels.size());
    double x = kMargin;
    for (Wheel *wheel : m_wheels) {
        wheel->setFrame({x, 0, width, bounds().height()});
        wheel->reload();
        x += width;
    }
}

// The band behind the chosen rows.
void Picker::paint(QPainter &painter)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(118, 118, 128, 31));
    const double top = (bounds().height() - Wheel::rowHeight) / 2;
    painter.drawRoundedRect(QRectF(kMargin, top, bounds().width() - 2 * kMargin, Wheel::rowHeight), 8, 8);
}

} // namespace plat
