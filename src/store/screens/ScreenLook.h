#pragma once

#include "store/look/StoreLook.h"

// The colours and controls that the screens and dialogs of the first generation have in common.
struct ScreenLook
{
    static constexpr QColor background{242, 242, 242};
    static constexpr QColor text{38, 38, 38};
    static constexpr QColor softText{77, 77, 77};
    static constexpr QColor faintText{128, 128, 128};
    static constexpr QColor line{170, 170, 170};
    static constexpr QColor green{102, 153, 0};

    static StoreLook::Stars stars(double side = 16) { return {"star_full", "star_half", "star_emty", side}; }
    static void addScore(plat::View &parent, QPointF at, const QString &score); // 60 by 12
    static QString priceText(int price);                                        // with commas

    // A caption whose letters get smaller where they have no room.
    static plat::Label *addCaption(plat::View &parent, const QRectF &frame, const QString &caption, double fontSize,
                                   const QColor &colour = text, Qt::Alignment alignment = Qt::AlignLeft);

    // A grey band with a title across the parent. Answers its frame.
    static QRectF addBand(plat::View &parent, double y, const QString &title, const QColor &colour);

    enum Fill { Green, Orange, BlueGrey, Grey, Blue };
    static plat::Button *addButton(plat::View &parent, const QRectF &frame, const QString &title, Fill fill,
                                   std::function<void()> onTap, double fontSize = 16);

    struct Choice
    {
        QString title;
        std::function<void()> onTap;
    };
    static void addBottomButtons(plat::View &parent, const Choice &left, const Choice &right);

    // Shows a choice beside an arrow; `onTap` offers the others.
    static plat::Button *addListButton(plat::View &parent, const QRectF &frame, const QString &choice,
                                       std::function<void(plat::Button &)> onTap);
    static void showChoice(plat::Button &listButton, const QString &choice);
};
