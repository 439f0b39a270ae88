/*
 * Its methods log their name and change nothing; selected() answers 0 for any wheel.
 */
#include "platform/Picker.h"

#include "platform/NotBuilt.h"

namespace plat {

Picker::Picker(const QRectF &) {}

void Picker::setWheels(int)
{
    notBuilt("Picker::setWheels");
}

void Picker::select(int, int, bool)
{
    notBuilt("Picker::select");
}

int Picker::selected(int) const
{
    notBuilt("Picker::selected");
    return {};
}

} // namespace plat
