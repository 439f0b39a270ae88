#pragma once

#include "host/ScreenParts.h"
#include "platform/screen/Controller.h"

// The launcher's main screen, from which the store opens.
class MainViewController : public plat::Controller
{
public:
    void showMarketView() { ScreenParts::showMarketView(*this); }
};
