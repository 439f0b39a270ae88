#pragma once

#include "platform/view/View.h"

// Four sample lines, one for each stroke width.
class UISignatureLinePicker : public plat::View
{
public:
    explicit UISignatureLinePicker(const QRectF &frame);

    std::function<void(double)> setLineWidth;
};
