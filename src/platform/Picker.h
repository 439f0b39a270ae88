#pragma once

#include "platform/View.h"

namespace plat {

// The wheel picker; dates and times are three wheels.
class Picker : public View
{
public:
    explicit Picker(const QRectF &frame = {});
    std::function<int(int wheel)> rowCount;
    std::function<QString(int wheel, int row)> title;
    std::function<void(int wheel, int row)> onTurn; // by finger only
    void setWheels(int count);
    void select(int wheel, int row, bool animated = false);
    int selected(int wheel) const;
};

} // namespace plat
