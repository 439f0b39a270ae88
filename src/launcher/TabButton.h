#pragma once

#include "platform/controls/Button.h"

// One tab of the launcher: an icon with its name below. Both are blue while it is chosen.
class TabButton : public plat::Button
{
public:
    TabButton(const QRectF &frame, const QString &title, const QImage &icon);
};
