/*
 * Composes the recurring captions, bands and buttons of the screens from StoreLook's labels,
 * images and fitted fonts. Each function adds its control to the parent it is given, placed in
 * that parent's coordinates, and nothing is stored here. The list button is the one control that
 * changes later: addListButton() builds it and leaves the first title to showChoice(), which
 * callers use again for a new choice.
 */
#include "store/screens/ScreenLook.h"

#include "foundation/text/StringLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr double kArrowWidth = 16;

} // namespace

void ScreenLook::addScore(plat::View &parent, QPointF at, const QString &score)
{
    StoreLook::addImage(parent, {at, QSizeF(60, 12)}, StoreLook::getScoreImage(score, stars()));
}

QString ScreenLook::priceText(int price)
{
    // A price of 12000 gives "₩12,000"; zero and negative values get their wording from StoreLook.
    return price > 0 ? "₩" + StringLib::insertComma(QString::number(price)) : StoreLook::priceText(price);
}

plat::Label *ScreenLook::addCaption(plat::View &parent, const QRectF &frame, const QString &caption, double fontSize,
                                    const QColor &colour, Qt::Alignment alignment)
{
    plat::Label *label = StoreLook::addLabel(parent, frame, caption, fontSize, colour, alignment);
    // The label gets one line for each line break and one more, so "a\nb" has 2; the font is then
    // fitted to the width of the frame.
    label->setLines(int(caption.count('\n')) + 1);
    label->setFont(StoreLook::fittingFont(caption, fontSize, frame.width()));
    return label;
}

QRectF ScreenLook::addBand(plat::View &parent, double y, const QString &title, const QColor &colour)
{
    const QRectF frame(0, y, parent.bounds().width(), 30);
    parent.add<plat::ImageView>(frame, plat::Bundle::image("store_tltlebar_gray.9"));
    StoreLook::addLabel(parent, frame.adjusted(10, 0, -10, 0), title, 14, colour);
    return frame;
}

plat::Button *ScreenLook::addButton(plat::View &parent, const QRectF &frame, const QString &title, Fill fill,
                                    std::function<void()> onTap, double fontSize)
{
    // Indexed by Fill, so the pictures must keep the order of that enum, and a new Fill needs its
    // picture at the same place.
    static const char *const pictures[] = {"button_green.9", "button_orange.9", "button_bluegray.9", "button_gray.9",
                                           "button_blue.9"};
    auto *button = parent.add<plat::Button>(frame, title);
    button->setBack({plat::Bundle::image(pictures[fill]), 8, 8});
    button->setTitleColour(Qt::white);
    button->label().setFont(StoreLook::fittingFont(title, fontSize, frame.width() - 8));
    button->onTap = [onTap = std::move(onTap)](plat::Button &) { onTap(); };
    return button;
}

void ScreenLook::addBottomButtons(plat::View &parent, const Choice &left, const Choice &right)
{
    // Two equal buttons with 10 at both edges and between them: in a parent 320 wide each gets
    // (320 - 30) / 2 = 145, the left one from 10 to 155, the right one from 165 to 310.
    const QRectF frame(10, parent.bounds().height() - 50, (parent.bounds().width() - 30) / 2, 40);
    addButton(parent, frame, left.title, BlueGrey, left.onTap);
    addButton(parent, frame.translated(frame.width() + 10, 0), right.title, BlueGrey, right.onTap);
}

plat::Button *ScreenLook::addListButton(plat::View &parent, const QRectF &frame, const QString &choice,
                                        std::function<void(plat::Button &)> onTap)
{
    auto *button = parent.add<plat::Button>(frame);
    button->setBack({plat::Bundle::image("combo_dropdown_normal_off"), 18});
    button->setTitleColour(text);
    button->setInsets({0, 0, kArrowWidth, 0}, {0, 0, kArrowWidth, 0});
    button->onTap = std::move(onTap);
    showChoice(*button, choice);
    return button;
}

void ScreenLook::showChoice(plat::Button &listButton, const QString &choice)
{
    // Fitted anew for each choice, since a longer text may need smaller letters. The arrow's width
    // is taken off first: a button 90 wide leaves 74 for the text.
    listButton.label().setFont(StoreLook::fittingFont(choice, 14, listButton.frame().width() - kArrowWidth));
    listButton.setTitle(choice);
}
