#pragma once

#include "engine/app/MarketAppInfo.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"
#include "store/market/PageLoad.h"

#include <QImage>

class MarketManager;

// The first page of an app's details: its screenshots, descriptions and facts. It is as high as they need, and has no
// height until the market has told how many screenshots there are.
class AppFactsPage : public plat::View, private plat::ScrollOwner
{
public:
    // The strip of screenshots is `stripWidth` wide, and as high.
    AppFactsPage(int width, int stripWidth, const MarketManager &market, const MarketAppInfo &app);

    std::function<void()> onGrown;

private:
    void makeContentView(int stripWidth, const MarketManager &market);
    void addScreenShots(int stripWidth, const MarketManager &market);
    void addHeading(const QString &key);
    void addSection(const QString &key, const QString &text);
    void addFact(const QString &key, const QString &value, bool wraps = false);
    void onActionForScreenShot() const;

    void chooseTarget(plat::ScrollView &strip, QPointF speed, QPointF &target) override;

    MarketAppInfo m_appInfo;
    QMap<int, QImage> m_screenShotImages; // the ones that could be read, by their place
    int m_nStep = 1;                      // from one screenshot to the next
    int m_nYPos = 0;                      // the next free place
    PageLoad m_load;
};
