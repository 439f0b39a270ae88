#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

namespace plat {
class Button;
}

// Lets the user choose how the pages of books are fitted to the screen. The choice holds for books opened afterwards.
class EBookSettingViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    void loadView() override;
    void backKeyPressed() override { dismiss(true); }

private:
    void addTitle(double top);
    void addChoices(double top);
    void select(int align);

    QList<plat::Button *> m_choices; // belong to the view
};
