#pragma once

#include <QPointF>

namespace plat {

class ScrollView;
class View;

// What a scroll view tells. One owner may serve several.
class ScrollOwner
{
public:
    virtual ~ScrollOwner() = default;
    virtual void scrolled(ScrollView &) {} // a new offset, by finger or by code
    virtual void dragBegan(ScrollView &) {}
    // `target` is where the content will rest, and may be changed. The speed is that of the offset, in points a second.
    virtual void chooseTarget(ScrollView &, QPointF /*speed*/, QPointF & /*target*/) {}
    virtual void dragEnded(ScrollView &, bool /*rollsOn*/) {}
    virtual void rollingEnded(ScrollView &) {}             // the rolling after a drag is over
    virtual View *zoomed(ScrollView &) { return nullptr; } // the view inside that two fingers scale
    virtual void zoomChanged(ScrollView &) {}              // by finger or by code
};

} // namespace plat
