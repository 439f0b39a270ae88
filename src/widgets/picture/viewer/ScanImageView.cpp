/*
 * Shows one picture in a zooming scroll view below a Close button and, unless it is read-only, a
 * Delete button. A swipe asks getSwipeImageData for other bytes and lets it move the row and
 * column, which a later delete then reports. Both buttons end in closeView(), which leaves the
 * removal of the view to its owner.
 */
#include "widgets/picture/viewer/ScanImageView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/picture/viewer/ViewerButton.h"

namespace {

constexpr double kMaxZoom = 2;

double statusBarOffset()
{
    if (!ViewerButton::isStatusBarShown())
        return 0;
    return SystemLib::checkFixScreenSize() ? 20 : SystemLib::statusBarHeight();
}

} // namespace

ScanImageView::ScanImageView(const QRectF &frame) : View(frame.adjusted(0, 0, 0, statusBarOffset())) {}

void ScanImageView::modifyLayout()
{
    const double width = bounds().width();
    const double button = ViewerButton::getButtonWidth();
    const double top = statusBarOffset();
    setBackground(Qt::black);
    if (!isReadOnly)
        add<ViewerButton>(ViewerButton::Delete, QPointF(width - button - 5, top), [this] { deleteAndClose(); });
    add<ViewerButton>(ViewerButton::Close, QPointF(width - 5, top), [this] { closeView(); });

    // With a height of 500, a button of 35 and an offset of 20, the picture gets 445, from y = 55
    // to the bottom.
    const QSizeF room(width, bounds().height() - button - top);
    auto *scrollView = add<plat::ScrollView>(QRectF({0, button + top}, room));
    scrollView->owner = this;
    scrollView->maxZoom = kMaxZoom;
    scrollView->setContent(room);
    m_pImageView = scrollView->add<plat::ImageView>(QRectF({0, 0}, room));
    m_pImageView->setMode(plat::ImageView::Fit);
    show(imageData);

    for (const plat::Swipe::Way way : {plat::Swipe::Left, plat::Swipe::Right}) {
        auto *swipe = scrollView->addGesture<plat::Swipe>();
        swipe->way = way;
        swipe->onChange = [this, way](plat::Gesture &) { handleSwipe(way); };
    }
}

plat::View *ScanImageView::zoomed(plat::ScrollView &)
{
    return m_pImageView;
}

void ScanImageView::closeView()
{
    // The owner may have removed the view while it handled deleteImage; it is then not asked again
    // to close it.
    if (!plat::isRemoved(*this))
        plat::notify(closeScanImageView);
}

void ScanImageView::deleteAndClose()
{
    plat::notify(deleteImage, imageRowIndex, imageColIndex);
    closeView();
}

void ScanImageView::handleSwipe(plat::Swipe::Way way)
{
    // The copy keeps the function alive while it runs, even if the call replaces the member.
    const auto ask = getSwipeImageData;
    const QByteArray bytes = ask ? ask(way, imageRowIndex, imageColIndex) : QByteArray();
    if (!bytes.isEmpty())
        show(bytes);
}

void ScanImageView::show(const QByteArray &bytes)
{
    // Sized for the largest zoom, so that an enlarged picture stays sharp: 300 points at a scale
    // of 3 ask for 1800 pixels.
    const QSizeF pixels = m_pImageView->bounds().size() * plat::Device::current().scale * kMaxZoom;
    m_pImageView->setPicture(plat::decoded(bytes, pixels.toSize()));
}
