#pragma once

#include "engine/roles/KeyboardField.h"
#include "widgets/input/Entry.h"

class SpinnerView;

// A whole number that the user types, or changes step by step with two buttons.
class InputSpinner : public Entry, public KeyboardField
{
    STORED_CLASS(InputSpinner, Entry)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void initControl() override;
    void drawItem() override;
    bool becomeFirstResponder() override;
    bool resignAtom(CAtom *nextAtom) override;

    KeyboardField *asKeyboardField() override { return this; }
    void keyboardButton(Button button) override;
    void setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar) override;

private:
    bool isEditing() const;
    void showValue();
    void step(int way);
    void endEdit();
};
