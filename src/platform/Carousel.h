#pragma once

#include "platform/CarouselOwner.h"
#include "platform/View.h"

namespace plat {

// Views side by side in depth: flat covers left and right of the middle one, or a ring.
class Carousel : public View
{
public:
    enum Kind { Covers, Ring, RingDown };
    Carousel(const QRectF &frame, Kind kind, CarouselOwner *owner);
    int current() const;
    void show(int index, double seconds);
    void reload();
};

} // namespace plat
