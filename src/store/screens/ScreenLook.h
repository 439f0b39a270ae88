#pragma once

#include "store/look/StoreLook.h"

// The colours and controls that the screens and dialogs of the first generation have in common.
struct ScreenLook
{
    static constexpr QColor background{242, 242, 242};
    static constexpr QColor text{38, 38, 38};
    static constexpr QColor green{102, 153, 0};

    static StoreLook::Stars stars(double side = 16) { return {"star_full", "star_half", "star_emty", side}; }

    // Its letters get smaller where they have no room.
    static plat::Label *addCaption(plat::View &parent, const QRectF &frame, const QString &caption, double fontSize,
                                   const QColor &colour = text, Qt::Alignment alignment = Qt::AlignLeft);

    enum Fill { Green, Orange, BlueGrey };
    static plat::Button *addButton(plat::View &parent, const QRectF &frame, const QString &title, Fill fill,
                                   std::function<void()> onTap, double fontSize = 16);

    // Shows a choice beside an arrow; `onTap` offers the others.
    static plat::Button *addListButton(plat::View &parent, const QRectF &frame, const QString &choice,
                                       std::function<void(plat::Button &)> onTap);
    static void showChoice(plat::Button &listButton, const QString &choice);
};
