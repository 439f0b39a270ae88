#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

// A full screen with a close button at the top right.
class ClosableScreen : public plat::Controller, public plat::BackKeyTaker
{
public:
    void loadView() override;
    void resized() override;
    void backKeyPressed() override { dismiss(true); }

protected:
    virtual void fill(plat::View &room) = 0; // once; views in the room keep its size

private:
    QPointer<plat::View> m_pRoom;
    QPointer<plat::View> m_pClose;
};
