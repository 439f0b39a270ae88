#pragma once

#include "platform/controls/Button.h"

// A filter of a list: it shows the choice in force, and offers the others in a popup.
class StoreComboButton : public plat::Button
{
public:
    explicit StoreComboButton(const QRectF &frame, const QString &background = "spinner_launcher_store_round_rect");

    void showChoice(const QString &text) { setTitle(' ' + text); }

    QStringList texts;
    std::function<void(int row)> onChoice;
};
