#pragma once

#include "platform/scroll/Cell.h"

#include <QImage>

class MarketManager;
struct MarketAppInfo;

namespace plat {
class ImageView;
class Label;
} // namespace plat

// A row of an app list: icon, name, category, description, stars, and a tag with the price or "Installed".
class DOZStoreListCell : public plat::Cell
{
public:
    static constexpr int Height = 92;
    static inline const QString Kind = "DOZStoreListCell";

    explicit DOZStoreListCell(double width);

    void loadCell(const MarketAppInfo &app, const MarketManager &market);
    QImage getIconImage() const; // null: it has not come

private:
    double m_dWidth;
    plat::ImageView *m_iconImageView, *m_scoreImageView; // all belong to the content
    plat::Label *m_name, *m_categoryName, *m_description, *m_price;
};
