#pragma once

#include <QString>

#include <memory>

namespace plat {
class Toolbar;
}

// What a form asks of the widget that the keyboard writes into.
class KeyboardField
{
public:
    virtual ~KeyboardField() = default;

    // What the buttons above the keyboard do.
    enum Button {
        OpenPopup,
        CallPhone,
        ShowSmsModalView,
        ShowEmailModalView,
        ShowLocationOnMap,
        ShowLocationDistance,
        FindRoute,
        ShowWebsiteModalView,
        MoveNextTabAtom,
        TextViewDoneAction
    };

    virtual void keyboardButton(Button button) = 0;
    virtual void setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar) = 0; // shown above the keyboard

    // A spinner has no link and always a value.
    virtual void executeLink() {} // what its record says: a call, a mail, a place, a web page
    virtual void setRequiredInputBorderColor() {}
};
