#pragma once

#include "platform/screen/Controller.h"

// A full screen with a close button at the top right.
class ClosableScreen : public plat::Controller
{
public:
    void loadView() override;
    void resized() override;

protected:
    virtual void fill(plat::View &room) = 0; // once; views in the room keep its size

private:
    QPointer<plat::View> m_pRoom;
    QPointer<plat::View> m_pClose;
};
