/*
 * Its methods log their name and do no more; current() answers 0, and the constructor logs
 * nothing.
 */
#include "platform/Carousel.h"

#include "platform/NotBuilt.h"

namespace plat {

Carousel::Carousel(const QRectF &, Kind, CarouselOwner *) {}

int Carousel::current() const
{
    notBuilt("Carousel::current");
    return {};
}

void Carousel::show(int, double)
{
    notBuilt("Carousel::show");
}

void Carousel::reload()
{
    notBuilt("Carousel::reload");
}

} // namespace plat
