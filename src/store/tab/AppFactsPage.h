#pragma once

#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

#include <QImage>

class MarketManager;
struct MarketAppInfo;

// The first page of an app's details: its screenshots, descriptions and facts. It is as high as they need.
class AppFactsPage : public plat::View, private plat::ScrollOwner
{
public:
    // Blocks while it fetches the screenshots. Their strip is `stripWidth` wide, and as high.
    AppFactsPage(int width, int stripWidth, const MarketManager &market, MarketAppInfo app);

private:
    void addScreenShots(int stripWidth, const MarketManager &market, const MarketAppInfo &app);
    void addHeading(const QString &key);
    void addSection(const QString &key, const QString &text);
    void addFact(const QString &key, const QString &value, bool wraps = false);
    void onActionForScreenShot() const;

    void chooseTarget(plat::ScrollView &strip, QPointF speed, QPointF &target) override;

    QList<QImage> m_screenShotImages; // those that could be read
    int m_nStep = 1;                  // from one of them to the next
    int m_nYPos = 0;                  // the next free place
};
