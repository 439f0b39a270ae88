#include "book/EBookNavigationBar.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr int barHeight = 40;
constexpr int tabWidth = 17;
constexpr int tabHeight = 13;
constexpr int side = barHeight - tabHeight - 10; // of a button

QRectF placeOn(QSizeF page)
{
    const int width = int(qMax(page.width() / 2.5, 300.0));
    const double indicator = page.width() > page.height() ? SystemLib::getHomeIndicatorBottomHeight() : 0;
    return QRectF(page.width() / 2 - int(width / 2), page.height() - barHeight - indicator, width, barHeight);
}

} // namespace

EBookNavigationBar::EBookNavigationBar(QSizeF pageSize, int pageNumber, bool hidden)
    : View(placeOn(pageSize)),
      m_pBottomView(add<plat::ImageView>(bounds().adjusted(0, tabHeight, 0, 0),
                                         plat::Picture(plat::Bundle::image("toolbar_bg"), 13, 0))),
      m_pTopView(add<plat::Button>()),
      m_bHide(hidden)
{
    m_pBottomView->tag = 1;
    m_pBottomView->takesTouches = true;
    m_pTopView->onTap = [this](plat::Button &) { changeBottomView(); };
    showFolding();

    const double width = bounds().width();
    addButton(0, "toolbar_student", 20, side);
    addButton(1, "toolbar_left", side + 25, side)->onTap = [this](plat::Button &) { onPrev(); };
    plat::Button *page = addButton(2, "toolbar_title", 2 * side + 30, width - 4 * side - 60);
    addButton(3, "toolbar_right", width - 2 * side - 25, side)->onTap = [this](plat::Button &) { onNext(); };
    addButton(4, "toolbar_page2", width - side - 20, side);
    page->setTitle(plat::Bundle::text("Page").arg(pageNumber));
    page->setTitleColour(Qt::white);
    page->label().setFont(plat::systemFont(int(2 * side / 3)));
    page->onTap = [this](plat::Button &) { onPageList(); };
}

void EBookNavigationBar::changeBottomView()
{
    m_bHide = !m_bHide;
    showFolding();
    if (onFold)
        onFold(m_bHide);
}

// Beside the tab the page shows, and takes its touches.
plat::View *EBookNavigationBar::hit(QPointF point)
{
    plat::View *view = View::hit(point);
    return view == this ? nullptr : view;
}

plat::Button *EBookNavigationBar::addButton(int tag, const QString &image, double x, double width)
{
    auto *button = m_pBottomView->add<plat::Button>(QRectF(x, 5, width, side));
    button->tag = tag;
    button->setBack(plat::Picture(plat::Bundle::image(image), width > side ? side / 2 : 0, 0));
    return button;
}

void EBookNavigationBar::showFolding()
{
    m_pBottomView->setHidden(m_bHide);
    m_pTopView->setFrame(
        QRectF(bounds().width() - tabWidth - 15, m_bHide ? barHeight - tabHeight : 0, tabWidth, tabHeight));
    m_pTopView->setBack(plat::Bundle::image(m_bHide ? "toolbar_hidden_up" : "toolbar_hidden_down"));
}
