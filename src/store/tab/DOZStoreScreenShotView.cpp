/*
 * Covers the screen with a dimmed ground, a pager of screenshots, and dots that follow the pager's
 * current page.
 */
#include "store/tab/DOZStoreScreenShotView.h"

#include "foundation/device/SystemLib.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "store/look/PageDots.h"
#include "store/look/ScreenShotPages.h"
#include "store/look/StoreLook.h"

DOZStoreScreenShotView::DOZStoreScreenShotView(const QList<QImage> &images)
    : View({{0, 0}, plat::Device::current().shownScreen()})
{
    const double width = bounds().width();
    const double height = SystemLib::getDeviceWindowRect().height();
    // With a screen of 800, a window of 776 and a home indicator of 34, top is 24 and bottom 766;
    // the pages then run from 44 to 746.
    const double top = bounds().height() - height; // below the status bar
    const double bottom = bounds().height() - SystemLib::getHomeIndicatorBottomHeight();
    // A sibling of the label and the pages, so that the alpha applies to the black ground and not
    // to them.
    plat::View *dimmed = add(QRectF(0, top, width, height));
    dimmed->setBackground(Qt::black);
    dimmed->setAlpha(0.8);
    StoreLook::addLabel(*this, {width - 70, top + 5, 60, 20}, plat::Bundle::text("Close"), 15, Qt::white,
                        Qt::AlignRight);
    auto *pages = add<ScreenShotPages>(QRectF(0, top + 20, width, bottom - top - 40), images);
    auto *dots = add<PageDots>(QRectF(0, bottom - 25, width, 20), int(images.size()));
    pages->onPage = [dots](int page) { dots->setCurrentPage(page); };
}
