#pragma once

#include <QStringList>

// The kinds of organisations and the areas of their business, in the device's language.
class MarketCategory
{
public:
    static QStringList getMarketCategoryItem();
    static QStringList getMarketPartItem(); // a "Part" heads the areas that follow it
};
