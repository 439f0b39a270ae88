#include "host/MenuViewController.h"

#include "engine/app/AppSetting.h"
#include "foundation/device/SystemLib.h"
#include "host/AppViewController.h"
#include "host/ModelViewController.h"
#include "host/ScreenParts.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr int rowHeight = 44;
constexpr QColor barColour(248, 248, 248);
constexpr QColor lineColour(230, 230, 230);

} // namespace

std::shared_ptr<MenuViewController> MenuViewController::open(const QString &menuPath, AppViewController &host)
{
    const auto screen = std::make_shared<MenuViewController>(host);
    return screen->m_menu.open(menuPath) && screen->m_menu.getRootOfNode()->hasChildNode() ? screen : nullptr;
}

void MenuViewController::loadView()
{
    Controller::loadView();
    const double top = SystemLib::statusBarHeight();
    addBar(top);
    const double bottom = view()->bounds().bottom() - SystemLib::getHomeIndicatorBottomHeight();
    auto *tree =
        view()->add<UITreeView>(QRectF(QPointF(0, top + rowHeight + 1), QPointF(view()->bounds().right(), bottom)));
    TreeLook look;
    look.imageForOpened = plat::Bundle::image("ic_menu_opened");
    look.imageForClosed = plat::Bundle::image("ic_menu_closed");
    look.imageForClosedSub = plat::Bundle::image("ic_menu_item");
    tree->setLook(look);
    tree->setDelegate(this);
    tree->setTableRowHeight(rowHeight);
    tree->setDepth(12);
    const TreeNodeList items = m_menu.getRootOfNode()->getChildNodeList();
    for (const auto &item : items)
        item->setLevel(1);
    tree->setTreeNodeList(items);
}

void MenuViewController::addBar(double top)
{
    const double width = view()->bounds().width();
    auto *bar = view()->add<plat::View>(QRectF(0, 0, width, top + rowHeight));
    bar->setBackground(barColour);
    view()->add<plat::View>(QRectF(0, top + rowHeight, width, 1))->setBackground(lineColour);

    static constexpr double side = 60; // room for the buttons, on both sides of the title
    const AppSetting &app = *m_host.getAppSetting();
    auto *title = bar->add<plat::Label>(QRectF(side, top, width - 2 * side, rowHeight), app.appName());
    title->setFont(plat::systemFont(17, plat::Bold));
    title->setAlign(Qt::AlignCenter);
    auto *close = bar->add<plat::Button>(QRectF(width - rowHeight, top, rowHeight, rowHeight), QStringLiteral("✕"));
    close->onTap = [this](plat::Button &) { m_host.exitApp(); };
    if (!app.marketUri().isEmpty()) {
        auto *store = bar->add<plat::Button>(QRectF(0, top, side, rowHeight), plat::Bundle::text("Store"));
        store->onTap = [this](plat::Button &) { showMarketView(); };
    }
}

void MenuViewController::actionForSelectedRow(ITreeNode &node)
{
    const QString form = static_cast<MenuItemX &>(node).filePath();
    if (!form.isEmpty())
        ModelViewController::openModel({.model = form, .appSetting = m_host.sharedSetting(), .fromController = this});
}

void MenuViewController::backKeyPressed()
{
    m_host.exitApp();
}

void MenuViewController::showMarketView()
{
    ScreenParts::showMarketView(*this);
}
