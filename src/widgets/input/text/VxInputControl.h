#pragma once

#include "platform/controls/TextBox.h"

// The text box of an input, with a button at its right end when the input has something to choose from.
class VxInputControl : public plat::TextBox
{
public:
    explicit VxInputControl(bool manyLines) : TextBox({}, manyLines) {}
    void setMenu(std::function<void()> open);
    void showMenu(bool on);     // shows or hides the button
    double roomForMenu() const; // the button's room at the right
    static QImage menuSign();   // an arrow that points down: there is a list to choose from

    void layout() override;

private:
    QPointer<plat::Button> m_pMenu;
};
