#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

namespace plat {
class Picker;
} // namespace plat

// A wheel of years and one of months below a toolbar, along the lower edge of a screen. Both buttons remove it.
class MonthYearDatePicker : public plat::View, public plat::BackKeyTaker
{
public:
    MonthYearDatePicker(const QRectF &screen, double wheelHeight);

    std::function<void(int year, int month)> onDone;

    void setDate(int year, int month);
    void backKeyPressed() override { remove(); }

private:
    void clickPickerDone();

    plat::Picker *m_pWheels; // belongs to this view
};
