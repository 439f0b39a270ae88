/*
 * Lays out a row of tappable apps, one column of 80 each at steps of 100. makeList() starts at x 0
 * and only adds, so a second call would lay its items over the first ones.
 */
#include "store/tab/DOZStoreHorizontalListView.h"

#include "platform/core/Handler.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreLook.h"
#include "store/market/DOZStoreHelper.h"

void DOZStoreHorizontalListView::makeList(const QList<MarketAppInfo> &list, const MarketManager &market)
{
    double x = 0;
    for (const MarketAppInfo &app : list) {
        addItem(x, app, market);
        x += 100;
    }
    // Three apps give a content 300 wide; an empty list gives one of 0 by 10.
    setContent(QSizeF(x, list.isEmpty() ? 10 : Height));
}

void DOZStoreHorizontalListView::addItem(double x, const MarketAppInfo &app, const MarketManager &market)
{
    plat::View *item = add(QRectF(x, 0, 80, 135));
    plat::ImageView *icon = StoreLook::addImage(*item, {5, 5, 70, 70});
    StoreLook::loadIcon(*icon, market, app);
    const auto addText = [item](double y, const QString &text, double size, const QColor &colour) {
        StoreLook::addBoldLabel(*item, {0, y, 80, 15}, text, size, colour, Qt::AlignHCenter);
    };
    addText(90, app.appName, 14, StoreLook::darkGrey);
    addText(105, DOZStoreHelper::getCategoryNameWithGroupCode(app.category), 12, StoreLook::grey);
    addText(120, StoreLook::priceText(app.price), 12, StoreLook::pink);
    // The handler keeps its own copy of the app, but reads the icon only at the tap, as it can
    // arrive after the item was made.
    item->addGesture<plat::Tap>()->onChange = [this, app, icon](plat::Gesture &) {
        plat::notify(selectedApp, app, StoreLook::loadedIcon(*icon));
    };
}
