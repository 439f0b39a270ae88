#pragma once

#include "platform/view/View.h"

class FormController;
class WebBoardAttrib;

namespace plat {
class Button;
class Label;
class TextBox;
} // namespace plat

// What a search bar tells its board.
class SearchControlDelegate
{
public:
    virtual ~SearchControlDelegate() = default;

    virtual void onSearchClick(const QString &text, int entry) = 0;
    virtual void shouldBeginEditing() = 0;
    virtual void didEndEditing() = 0;
    virtual FormController *pickerHost() const = 0; // its screen shows the wheel; nullptr: none
};

// The search bar under a board: a choice of columns, a text and a button. It only collects what is entered.
class SearchControl : public plat::View
{
public:
    static constexpr double Height = 30;

    struct Input
    {
        QString text;
        int entry = 0;
    };

    SearchControl(const WebBoardAttrib &attrib, const QStringList &entries, SearchControlDelegate &delegate);
    ~SearchControl() override;

    Input input() const;
    void setInput(const Input &input);
    void resignView(); // closes the wheel and ends the edit
    void layout() override;

private:
    void chooseEntry(int entry);
    void openPicker();
    void closePicker();

    SearchControlDelegate &m_delegate;
    QStringList m_entries;
    int m_nEntry = 0;
    // These belong to this view.
    plat::View *m_pComboBox;
    plat::Label *m_pComboValue;
    plat::TextBox *m_pTextField;
    plat::Button *m_pButton;
    QPointer<plat::View> m_pPicker; // belongs to the form's screen
};
