/*
 * Lays pictures out as the pages of a scroll view and keeps only those near the shown page
 * decoded. Both modifyLayout() build the pages first and then go to one through
 * setSlideImageIndex(), which the arrows and the end of a drag use too. The current page is not
 * stored but worked out from the scroll offset by position(). Closing only notifies the opener.
 */
#include "widgets/picture/viewer/MultiMediaImageView.h"

#include "foundation/device/SystemLib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/picture/viewer/ViewerButton.h"

#include <cmath>

namespace {

constexpr double kMargin = 10; // around the picture of a page
// Kept in the tag of each page, so that loadNearPages() touches a picture only when its state
// changes.
enum PageTag { Blank, Loaded };

} // namespace

void MultiMediaImageView::modifyLayout()
{
    setBackground(Qt::black);
    addPages();
    m_pScrollView->setBackground(Qt::blue);
    setSlideImageIndex(imgNum, true);
    addCloseButton(5);
}

void MultiMediaImageView::modifyLayout(const QByteArrayList &pictures, int index)
{
    imgData = pictures;
    setBackground(Qt::white);
    addPages();

    const int factor = SystemLib::getUIUserInterfaceIdiom() == 1 ? 7 : 5;
    VxLog::debug(QStringLiteral("Ebook image arrow size (5=iPhone, 7=iPad) : %1").arg(factor));
    // At a height of 700 and a factor of 7 an arrow is 100 wide and high and starts at y = 200.
    const double side = bounds().height() / factor;
    const QRect left(0, int(2 * side), int(side), int(side));
    m_pLeftArrow = addArrow("button_slide_left", left, -1);
    m_pRightArrow = addArrow("button_slide_right", left.translated(int(bounds().width() - side), 0), 1);
    // Has to follow addArrow(), because it also hides the arrow that leads nowhere from the first
    // page.
    setSlideImageIndex(index, false);
    addCloseButton(8);
}

void MultiMediaImageView::backKeyPressed()
{
    plat::notify(closeMultiMediaImageView);
}

void MultiMediaImageView::scrolled(plat::ScrollView &)
{
    loadNearPages();
}

void MultiMediaImageView::dragEnded(plat::ScrollView &scrollView, bool rollsOn)
{
    // While the view rolls on its offset is not final, so the page is settled in rollingEnded().
    if (!rollsOn)
        rollingEnded(scrollView);
}

void MultiMediaImageView::rollingEnded(plat::ScrollView &scrollView)
{
    VxLog::debug(QString::asprintf("스크롤 이동 완료 : x = %f", scrollView.offset().x())); // "scrolling is over"
    // Settles on the nearest page, so 1.6 becomes page 2, and brings the arrows up to date.
    setSlideImageIndex(qRound(position()), false);
}

void MultiMediaImageView::addPages()
{
    const QSizeF size = bounds().size();
    m_pScrollView = add<plat::ScrollView>(bounds());
    m_pScrollView->owner = this;
    m_pScrollView->pages = true;
    m_pScrollView->horizontalBar = m_pScrollView->verticalBar = false;
    for (qsizetype i = 0; i < imgData.size(); ++i) {
        // With a view 400 wide, page 2 starts at x = 800 and its picture at 810, 380 wide.
        const QRectF page({size.width() * double(i), 0}, size);
        m_pages.push_back(m_pScrollView->add<plat::ImageView>(page.adjusted(kMargin, kMargin, -kMargin, -kMargin)));
        m_pages.back()->setMode(plat::ImageView::Fit);
    }
    m_pScrollView->setContent({size.width() * totalPages(), size.height()});
}

plat::Button *MultiMediaImageView::addArrow(const char *picture, const QRect &place, int step)
{
    auto *arrow = add<plat::Button>(QRectF(place));
    arrow->add<plat::ImageView>(arrow->bounds(), plat::Bundle::image(picture))->setMode(plat::ImageView::Fit);
    arrow->onTap = [this, step](plat::Button &) { turnPage(step); };
    return arrow;
}

void MultiMediaImageView::addCloseButton(double margin)
{
    const QPointF corner(bounds().width() - margin, ViewerButton::isStatusBarShown() ? 20 : 0);
    add<ViewerButton>(ViewerButton::Close, corner, [this] { backKeyPressed(); });
}

double MultiMediaImageView::position() const
{
    // The left edge of the bounds moves with the scroll offset: 600 at a width of 400 is position
    // 1.5.
    const QRectF shown = m_pScrollView->bounds();
    return shown.width() > 0 ? shown.left() / shown.width() : 0;
}

void MultiMediaImageView::turnPage(int step)
{
    const int page = qRound(position());
    // A tap while the pages slide is dropped, since a step from a rounded position could skip or
    // repeat a page. The tolerance absorbs the rounding of the division.
    const bool isMoving = std::abs(position() - page) > 1e-6;
    if (!isMoving)
        setSlideImageIndex(page + step, true);
}

void MultiMediaImageView::setSlideImageIndex(int index, bool animated)
{
    const int last = qMax(0, totalPages() - 1);
    // An index out of range lands on the first or last page; without pages both are 0.
    const int page = qBound(0, index, last);
    m_pScrollView->setOffset({m_pScrollView->bounds().width() * page, 0}, animated);
    loadNearPages();
    // The plain layout has no arrows; the other one makes both before it comes here.
    if (!m_pLeftArrow)
        return;
    m_pLeftArrow->setHidden(page == 0);
    m_pRightArrow->setHidden(page == last);
}

// Only the pages that show and their neighbours hold pixels, however many photos there are.
void MultiMediaImageView::loadNearPages()
{
    const plat::Device &device = plat::Device::current();
    const QSize pixels = (device.shownScreen() * device.scale).toSize();
    for (int i = 0; i < totalPages(); ++i) {
        // At position 3.4 pages 2, 3 and 4 are wanted. A page is decoded when it enters this range
        // and gets a null picture when it leaves.
        const PageTag wanted = std::abs(i - qRound(position())) <= 1 ? Loaded : Blank;
        if (std::exchange(m_pages[i]->tag, wanted) != wanted)
            m_pages[i]->setPicture(wanted == Loaded ? plat::decoded(imgData.value(i), pixels) : QImage());
    }
}
