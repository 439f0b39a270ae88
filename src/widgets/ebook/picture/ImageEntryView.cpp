/*
 * Builds the whole content of a cell in the constructor: background, title, caption, and the
 * picture inside a holder that is turned. loadPicture() decodes the bytes and applies the effects,
 * and for a moving picture also fills m_gif with the frames and delays. The image view is put into
 * m_gif last, which makes gif() ready for a GifPlayer.
 */
#include "widgets/ebook/picture/ImageEntryView.h"

#include "engine/widget/bases/LookAttrib.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/graphics/VxGifInfo.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/ebook/picture/EBookImageInfo.h"
#include "widgets/ebook/picture/PictureEffects.h"
#include "widgets/ebook/rich/RichTextView.h"

#include <QtMath>

ImageEntryView::ImageEntryView(const EBookImageInfo &info, QSizeF cell, const LookAttrib &record, bool showsPlaceholder)
    : View(QRectF({}, cell))
{
    setAlpha(record.getOpacity() / 100.0); // fades all that the view holds
    if (const ObjectBrush *brush = record.getBrushFill() ? record.getBrush(record.getBrushKey()) : nullptr)
        setBackground(brush->getColor().getColor());
    // In a cell 300 high with a title of 40 and a caption of 60, the caption starts at 240 and the
    // picture gets the 200 between.
    const double captionTop = cell.height() - info.nContentHight;
    if (info.bShowTitle)
        addText(*this, info.rtfTitleData, info.nTitleVerticalAlign, QRectF(0, 0, cell.width(), info.nTitleHeight));
    if (info.bShowContent)
        addText(*this, info.rtfContentData, info.nContentVerticalAlign,
                QRectF(0, captionTop, cell.width(), info.nContentHight));

    QRectF area(0, info.nTitleHeight, cell.width(), captionTop - info.nTitleHeight); // even without texts
    // The effects fit the picture to the holder before it is turned, so the holder must be small
    // enough for its turned corners to stay in the area.
    QSizeF room = PictureEffects::holderSize(area.size(), info.nImageAngle);
    const QImage picture = info.bShowImage ? loadPicture(info, room, record, showsPlaceholder) : QImage();
    const QSizeF size = picture.deviceIndependentSize();
    // Here the picture sets the size instead of the cell: holder, area and the view itself all
    // take it over, and a caller that scrolls must read the view's bounds afterwards.
    if (info.bShowImage && info.nImageStretch == EBookImageInfo::Natural) {
        room = size;
        area.setSize(size);
        setFrame({{}, size});
    }

    auto *holder = add(QRectF({}, room));
    holder->takesTouches = false;
    // Placed by its centre, so that the turn below leaves it in the middle of the area.
    holder->setPosition(area.center());
    holder->setPose({.turnZ = qDegreesToRadians(double(info.nImageAngle % 360))});
    m_gif.view = holder->add<plat::ImageView>(PictureEffects::aligned(size, room, info.nImageAlign), picture);
}

void ImageEntryView::addText(plat::View &parent, const QByteArray &rtf, int verticalAlign, const QRectF &rect)
{
    if (!rtf.isEmpty())
        RichTextView::addRTFView(parent, rtf, verticalAlign, rect);
}

// Answers the first frame, as it is shown.
QImage ImageEntryView::loadPicture(const EBookImageInfo &info, QSizeF base, const LookAttrib &record,
                                   bool showsPlaceholder)
{
    const ObjectImage *object = record.getImage(info.nImageGDIKey);
    const QByteArray bytes = object ? object->imageData() : QByteArray();
    if (VxGifInfo::isGIFImageWithGIFData(bytes)) {
        // Data that passes for a GIF but cannot be read gives no frames, and value(0) then answers
        // a null picture instead of failing.
        const VxGifInfo gif = VxGifInfo::animatedImageInfoWithAnimatedGIFData(bytes).value_or(VxGifInfo());
        m_gif.frames = PictureEffects::setImageEffect(gif.image.images, info, base);
        m_gif.delays = gif.delayTimes;
        return m_gif.frames.value(0);
    }
    QImage still;
    // Decoding is told the most pixels that the effects can use, so a large photo need not be held
    // in full.
    if (!bytes.isEmpty())
        still = plat::decoded(bytes, PictureEffects::mostPixels(info, base));
    else if (showsPlaceholder)
        still = plat::Bundle::image("gallery");
    // A null picture stays null through the effects, and the list has one element for the one put
    // in, so first() is valid.
    return PictureEffects::setImageEffect({still}, info, base).first();
}
