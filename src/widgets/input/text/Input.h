#pragma once

#include "engine/roles/KeyboardField.h"
#include "foundation/dialogs/SimplePopupView.h"
#include "widgets/input/Entry.h"
#include "widgets/input/text/VxInputControl.h"

#include <optional>

class InputAttrib;

// A text or a number that the user types, in one line or many.
class Input : public Entry, public KeyboardField, private SimplePopupViewDelegate
{
    STORED_CLASS(Input, Entry)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void loadEnding() override;
    void initControl() override;
    void drawItem() override;
    ScriptResult raw_MoveAtom(const CVarArrayX &args, VariantX &value) override;
    bool becomeFirstResponder() override;
    bool resignAtom(CAtom *nextAtom) override;

    KeyboardField *asKeyboardField() override { return this; }
    void keyboardButton(Button button) override;
    void setKeyboardToolbar(std::unique_ptr<plat::Toolbar> toolbar) override;
    void setRequiredInputBorderColor() override; // the border shows until the next edit
    void executeLink() override;

    static QString withoutThousands(const QString &number);                  // for a typed number, such as "1,234"
    VxInputControl *VxTextView() const { return control<VxInputControl>(); } // setText() there leaves the value alone

protected:
    QString shownText() const override;
    void openPopup() override;

private:
    QString getPrefix() const;
    bool takesPrefixOff() const;
    QString enteredText(const QString &text) const; // the user's text in the form that setContentString() takes
    QString withoutPrefix(const QString &text) const;
    QString withPeriod(const QString &text) const;
    bool isEditing() const;
    void showValue();
    void fitHeight(); // makes the widget as high as its text, when the record wants that
    void fitInRow(int height);

    void beginEdit();
    bool mayChange(int from, int length, const QString &text);
    void endEdit();
    void endMissing();
    void checkRule(const QString &text);
    void selectedSimplePopupRow(int row) override;

    QString m_strBeforeEdit;
    std::optional<int> m_missingRow;   // the row that needs another value; a list uses the widget for other rows too
    int m_nGrowth = 0;                 // how much higher than designed, as the neighbours know
    QPointer<SimplePopupView> m_pMenu; // belongs to the form's screen
};
