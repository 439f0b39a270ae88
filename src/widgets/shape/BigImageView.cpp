/*
 * Dims the page with half-transparent black, centres the picture within nine tenths of the frame
 * and puts a button over everything, so that a tap anywhere removes the view.
 */
#include "widgets/shape/BigImageView.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "widgets/shape/DecorPicture.h"

BigImageView::BigImageView(const QRectF &frame, const DecorPicture &picture) : View(frame)
{
    setBackground(QColor::fromRgbF(0, 0, 0, 0.5));
    auto *image = add<plat::ImageView>(QRectF({0, 0}, frame.size() * 0.9));
    image->setPosition(bounds().center());
    image->setMode(plat::ImageView::Fit);
    picture.showIn(*image);
    add<plat::Button>(bounds())->onTap = [this](plat::Button &) { remove(); };
}
