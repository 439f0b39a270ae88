/*
 * The setters and value() each pass their own name to notBuilt(), and the return in value() gives
 * 0.
 */
#include "platform/Slider.h"

#include "platform/NotBuilt.h"

namespace plat {

Slider::Slider(const QRectF &) {}

void Slider::setRange(double, double)
{
    notBuilt("Slider::setRange");
}

void Slider::setValue(double)
{
    notBuilt("Slider::setValue");
}

double Slider::value() const
{
    notBuilt("Slider::value");
    return {};
}

void Slider::setTints(const QColor &, const QColor &, const QColor &)
{
    notBuilt("Slider::setTints");
}

} // namespace plat
