#pragma once

#include "platform/view/View.h"

namespace plat {

class Wheel;

// The wheel picker; dates and times are three wheels. 216 points high when nobody says otherwise.
class Picker : public View
{
public:
    explicit Picker(const QRectF &frame = {});
    std::function<int(int wheel)> rowCount;
    std::function<QString(int wheel, int row)> title;
    std::function<void(int wheel, int row)> onTurn; // by finger only, once the wheel is at rest
    void setWheels(int count);                      // also asks again for rows and titles
    void select(int wheel, int row, bool animated = false);
    int selected(int wheel) const; // the row in the middle; -1: there is none

    void layout() override;
    void paint(QPainter &painter) override;

private:
    std::vector<Wheel *> m_wheels; // belong to this view
};

} // namespace plat
