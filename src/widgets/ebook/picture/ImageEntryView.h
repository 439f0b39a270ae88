#pragma once

#include "widgets/ebook/picture/GifPlayer.h"

class LookAttrib;
struct EBookImageInfo;

// One picture of a book page in its cell, with its title above and its caption below.
class ImageEntryView : public plat::View
{
public:
    // The record gives the picture's bytes, the opacity and the fill. A picture of natural size sets the view's size.
    ImageEntryView(const EBookImageInfo &info, QSizeF cell, const LookAttrib &record, bool showsPlaceholder);

    static void addText(plat::View &parent, const QByteArray &rtf, int verticalAlign, const QRectF &rect);

    const GifPlayer::Gif &gif() const { return m_gif; } // a still picture has its view there too

private:
    QImage loadPicture(const EBookImageInfo &info, QSizeF base, const LookAttrib &record, bool showsPlaceholder);

    GifPlayer::Gif m_gif;
};
