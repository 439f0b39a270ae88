#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

class MarketManager;

// The base of the first generation's screens: a grey ground, a black band behind the status bar, and a title bar.
class StoreScreen : public plat::Controller, public plat::BackKeyTaker
{
public:
    explicit StoreScreen(std::shared_ptr<MarketManager> market) : m_pMarket(std::move(market)) {}

    virtual void close();

    void loadView() override; // subclasses go on with makeTopMenuView()
    void backKeyPressed() override { close(); }
    bool isPrivate() const override { return true; }

protected:
    enum Logo { LogoLeft, LogoRight, LogoAlone }; // alone: in the middle, without a back button
    void makeTopMenuView(Logo logo);
    Logo marketLogo() const; // at the right on a premium market

    static double barTop();
    QRectF contentArea(); // all below the title bar

    std::shared_ptr<MarketManager> m_pMarket;
};
