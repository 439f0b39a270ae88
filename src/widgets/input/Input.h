#pragma once

#include "engine/document/KeyboardField.h"
#include "widgets/input/Entry.h"
#include "widgets/input/VxInputControl.h"

class InputAttrib;

// A text or a number that the user types, in one line or many.
class Input : public Entry, public KeyboardField
{
    STORED_CLASS(Input, Touch)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    bool loadEnding() override;
    void initControl() override;
    void drawItem() override;
    bool becomeFirstResponder() override;
    bool resignAtom(CAtom *nextAtom) override;

    KeyboardField *asKeyboardField() override { return this; }
    void keyboardButton(Button button) override;
    void setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar) override;
    void setRequiredInputBorderColor() override; // until the next edit

    void nextMovement(); // what follows a finished entry: the record of a load field, and the formulas
    VxInputControl *VxTextView() const { return control<VxInputControl>(); } // its setText() leaves the value alone

protected:
    QString shownText() const override;

private:
    QString getPrefix() const;
    QString withoutPrefix(const QString &text) const;
    QString editedText() const; // the value as it is typed
    bool isEditing() const;
    void showValue();

    bool mayEdit();
    void beginEdit();
    bool mayChange(int from, int length, const QString &text);
    void endEdit();
    void checkRule(const QString &text);
    void moveNextTabAtom();

    QString m_strBeforeEdit;
    bool m_bIsMissing = false; // shows that it needs another value
};
