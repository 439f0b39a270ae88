#include "store/screens/ScreenLook.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr double kArrowWidth = 16;

} // namespace

plat::Label *ScreenLook::addCaption(plat::View &parent, const QRectF &frame, const QString &caption, double fontSize,
                                    const QColor &colour, Qt::Alignment alignment)
{
    plat::Label *label = StoreLook::addLabel(parent, frame, caption, fontSize, colour, alignment);
    label->setLines(int(caption.count('\n')) + 1);
    label->setFont(StoreLook::fittingFont(caption, fontSize, frame.width()));
    return label;
}

plat::Button *ScreenLook::addButton(plat::View &parent, const QRectF &frame, const QString &title, Fill fill,
                                    std::function<void()> onTap, double fontSize)
{
    static const char *const pictures[] = {"button_green.9", "button_orange.9", "button_bluegray.9"};
    auto *button = parent.add<plat::Button>(frame, title);
    button->setBack({plat::Bundle::image(pictures[fill]), 8, 8});
    button->setTitleColour(Qt::white);
    button->label().setFont(StoreLook::fittingFont(title, fontSize, frame.width() - 8));
    button->onTap = [onTap = std::move(onTap)](plat::Button &) { onTap(); };
    return button;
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
    listButton.label().setFont(StoreLook::fittingFont(choice, 14, listButton.frame().width() - kArrowWidth));
    listButton.setTitle(choice);
}
