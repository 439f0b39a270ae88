#pragma once

#include "engine/app/MarketAppInfo.h"
#include "platform/scroll/ScrollView.h"

#include <QImage>

class MarketManager;

// A strip of apps that scrolls sideways: icon, name, category and price of each.
class DOZStoreHorizontalListView : public plat::ScrollView
{
public:
    static constexpr int Height = 145;

    using ScrollView::ScrollView;
    void makeList(const QList<MarketAppInfo> &list, const MarketManager &market); // once

    std::function<void(const MarketAppInfo &app, const QImage &iconImage)> selectedApp; // null: it has not come

private:
    void addItem(double x, const MarketAppInfo &app, const MarketManager &market);
};
