#pragma once

#include "platform/controls/Button.h"

// A button in the upper right corner of a picture viewer.
class ViewerButton : public plat::Button
{
public:
    enum Kind { Close, Delete };
    ViewerButton(Kind kind, QPointF topRight, const std::function<void()> &tapped);

    static int getButtonWidth(); // the height is the same
    static bool isStatusBarShown();
};
