/*
 * Builds a front page from top to bottom: a banner, a bar of categories and, once loaded, up to
 * two strips of apps. m_nYPos holds the next free place, so the order of the add calls is the
 * order on the screen. loadAppList() asks for the newest apps and then for the recommended ones,
 * and the second answer leads to displayData(). Taps on a category or on a section's button leave
 * through onOpenList, while a tap on an app opens its details over the tab.
 */
#include "store/tab/DOZStoreAppBookView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreLook.h"
#include "store/market/DOZStoreHelper.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/tab/DOZStoreHorizontalListView.h"

#include <cmath>

namespace {

constexpr int kBarHeight = 44;

struct Tile
{
    QString icon;
    int category;
};

const QList<Tile> g_appTiles = {{"enter", 4}, {"edu", 3}, {"life", 1}, {"biz", 2}};
const QList<Tile> g_bookTiles = {{"enter", 5}, {"edu", 6}};

double widestName(const QList<Tile> &tiles, double fontSize)
{
    double widest = 0;
    for (const Tile &tile : tiles) {
        const QString name = DOZStoreHelper::getCategoryName(tile.category);
        // Rounded up, so that a label of this width is not narrower than its text.
        widest = qMax(widest, std::ceil(plat::textSize(name, plat::systemFont(fontSize, plat::Bold)).width()));
    }
    return widest;
}

// The names stand beside their icons where all have room for that, and else below them.
void fillTile(plat::View &view, const Tile &tile, const QList<Tile> &all)
{
    const QImage icon = plat::Bundle::image("ic_store_app_category_" + tile.icon);
    const QString name = DOZStoreHelper::getCategoryName(tile.category);
    // Measured over the whole bar and not by this tile's name, so that neighbouring tiles get the
    // same layout.
    const double width = view.frame().width(), nameWidth = qMax(46.0, widestName(all, 12));
    // What is left beside the icon of 20 and the name, halved. With names up to 46 wide, a tile of
    // 100 leaves 17 and puts the name beside the icon; a tile of 80 leaves 7, which is below 8,
    // and the name goes underneath.
    const double left = (width - nameWidth - 20) / 2;
    if (left >= 8) {
        StoreLook::addImage(view, {left, 12, 20, 20}, icon);
        StoreLook::addBoldLabel(view, {left + 22, 0, nameWidth, kBarHeight}, name, 12, StoreLook::darkGrey);
    } else {
        // One name that is too wide makes the names of all tiles smaller.
        const double fontSize = widestName(all, 12) < width - 4 ? 12 : 10;
        StoreLook::addImage(view, {width / 2 - 10, 4, 20, 20}, icon);
        StoreLook::addBoldLabel(view, {0, 25, width, 16}, name, fontSize, StoreLook::darkGrey, Qt::AlignHCenter);
    }
    view.add(QRectF(width, 12, 1, 20))->setBackground(StoreLook::line);
}

} // namespace

DOZStoreAppBookView::DOZStoreAppBookView(const QRectF &frame, int listType, std::shared_ptr<MarketManager> market,
                                         plat::View &tab)
    : VeltraToolbarView(frame, true),
      m_bBooks(listType != AppTag),
      m_pMarket(market),
      m_newest(market),
      m_favorites(market),
      m_details(tab, market)
{
    const double bannerHeight = 0.4 * frame.width();
    add<plat::ImageView>(QRectF(0, 0, frame.width(), bannerHeight), plat::Bundle::image("img_store_banner"));
    // The banner is two fifths as high as it is wide, 128 for a width of 320; a fraction is cut
    // off, since places are counted in whole numbers.
    m_nYPos += int(bannerHeight);
    addLine();
    addCategoryBar();
    addLine();
}

void DOZStoreAppBookView::loadAppList()
{
    if (m_bDisplayed)
        return;
    // Both handlers are set before the first request. The second request starts from the first
    // one's answer, so displayData() finds both results settled.
    m_favorites.onAnswer = [this] { displayData(); };
    m_newest.onAnswer = [this] {
        m_favorites.refresh({.condition = MarketQuery::recommendedCondition(),
                             .order = MarketQuery::order(StoreSortOption::Popular).trimmed(),
                             .isBook = m_bBooks});
    };
    m_newest.refresh({.order = MarketQuery::order(StoreSortOption::Newest).trimmed(), .isBook = m_bBooks});
}

void DOZStoreAppBookView::addCategoryBar()
{
    plat::View *bar = add(QRectF(0, m_nYPos, frame().width(), kBarHeight));
    bar->setBackground(StoreLook::bar);
    m_nYPos += kBarHeight;

    const QList<Tile> &tiles = m_bBooks ? g_bookTiles : g_appTiles;
    // The tiles share the bar evenly: on 320 that is 80 for each of four, or 160 for each of two.
    const double width = frame().width() / double(tiles.size());
    for (int i = 0; i < tiles.size(); ++i) {
        plat::View *view = bar->add(QRectF(width * i, 0, width, kBarHeight));
        fillTile(*view, tiles[i], tiles);
        view->addGesture<plat::Tap>()->onChange = [this, category = tiles[i].category](plat::Gesture &) {
            plat::notify(onOpenList, StoreListContent{.category = category});
        };
    }
}

void DOZStoreAppBookView::displayData()
{
    m_bDisplayed = true;
    if (!m_newest.apps().isEmpty()) {
        addSection(m_newest.apps(), {.title = plat::Bundle::text("New"), .namesKind = true});
        addLine();
    }
    if (!m_favorites.apps().isEmpty()) {
        // Passes on the condition that loadAppList() used for this strip, so that the list behind
        // the button can select by it too.
        addSection(m_favorites.apps(), {.title = plat::Bundle::text("Recommend"),
                                        .namesKind = true,
                                        .conditionEx = MarketQuery::recommendedCondition(),
                                        .useCursor = false,
                                        .useConditionExOnly = true});
    }
    // The message needs both requests to have failed. If one of them failed, the other's apps
    // still show; if both came back empty, the page ends below the categories.
    if (m_newest.isFailed() && m_favorites.isFailed()) {
        StoreLook::addLabel(*this, QRectF(0, m_nYPos, frame().width(), 120), m_newest.emptyText(), 15, StoreLook::grey,
                            Qt::AlignHCenter);
    }
    // Comes last, when m_nYPos has reached the end of the page.
    setContent(QSizeF(frame().width(), m_nYPos));
}

void DOZStoreAppBookView::addSection(const QList<MarketAppInfo> &apps, const StoreListContent &more)
{
    const double width = frame().width();
    m_nYPos += 10;
    // Leaves 15 free at the left and 80 at the right for the button.
    StoreLook::addLabel(*this, QRectF(15, m_nYPos, width - 95, 30), more.shownTitle(m_bBooks), 17, StoreLook::darkGrey);
    // Copies `more`, because the caller's object is gone by the time of a tap.
    StoreLook::addMoreButton(*this, QRectF(width - 80, m_nYPos, 80, 30),
                             [this, more] { plat::notify(onOpenList, more); });
    m_nYPos += 30;

    auto *strip = add<DOZStoreHorizontalListView>(QRectF(15, m_nYPos, width - 15, DOZStoreHorizontalListView::Height));
    strip->selectedApp = [this](const MarketAppInfo &app, const QImage &icon) { m_details.open(app, icon); };
    strip->makeList(apps, *m_pMarket);
    // Read after makeList(), so that the strip's real content decides where the next section
    // begins.
    m_nYPos += int(strip->content().height());
}
