#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

#include <functional>

// Covers the window, and shows a picker with Cancel and Done at its foot. A touch beside them is Cancel.
class BackgroundView : public plat::View, public plat::BackKeyTaker
{
public:
    // A selected row of -1: none.
    BackgroundView(const QRectF &frame, double pickerHeight, const QStringList &rows, int selected,
                   const std::function<void(int row)> &done);

    void backKeyPressed() override { remove(); }
    void touchEnded(const plat::Fingers &fingers) override;
};
