#pragma once

namespace plat {

class View;

class CarouselOwner
{
public:
    virtual ~CarouselOwner() = default;
    virtual int pageCount() = 0;
    virtual View *page(int index) = 0;
    virtual bool mayTap(int) { return true; }
    virtual void tapped(int) {}
    virtual void dragBegan() {}
    virtual void dragEnded(bool) {} // true: rolls on
    virtual void rollingEnded() {}
};

} // namespace plat
