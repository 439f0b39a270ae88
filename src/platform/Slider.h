/*
 * Declares a view with a range, a value and three tints, whose callback receives the slider
 * itself, so one handler can serve several.
 */
#pragma once

#include "platform/View.h"

namespace plat {

class Slider : public View
{
public:
    explicit Slider(const QRectF &frame = {});
    std::function<void(Slider &)> onChange;
    void setRange(double least, double most); // clamps the value
    void setValue(double value);
    double value() const;
    void setTints(const QColor &before, const QColor &after, const QColor &thumb);
};

} // namespace plat
