/*
 * Builds the page buttons of a slide show, dresses them and places the bar at one edge of the
 * widget. The constructor runs in a fixed order: addButtons fills m_buttons, setLooks takes the
 * picture size from the first button, and place measures the last one. A button's tag is its
 * slide's index; a tap only passes it to onChoice, and the mark moves when select is called.
 * Thumbnails start without pictures, which setThumbnail supplies slide by slide.
 */
#include "widgets/ebook/slides/SlideBar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/view/Renderer.h"
#include "widgets/ebook/picture/PictureEffects.h"
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"

#include <QPainter>

namespace {

using Record = EBookSlideImageAttrib;

constexpr double Gap = 2;
constexpr QColor Resting(128, 128, 128);
constexpr QColor Chosen(18, 131, 137);

// The shape fills the whole size, so a button of 20 by 10 gets a flat ellipse, not a circle.
QImage dot(QSizeF size, bool isSquare, const QColor &colour)
{
    return PictureEffects::drawn(size, [&](QPainter &painter) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        if (isSquare)
            painter.drawRect(QRectF({}, size));
        else
            painter.drawEllipse(QRectF({}, size));
    });
}

void setPictures(plat::Button &button, const QImage &resting, const QImage &chosen)
{
    button.setBack(resting);
    button.setBack(chosen, plat::Button::Selected);
    button.setBack(chosen, plat::Button::Highlighted);
}

} // namespace

SlideBar::SlideBar(const EBookSlideImageAttrib &attrib, QSizeF widget)
{
    // Any other position makes no buttons, and place then returns its default strip along the
    // bottom.
    if (attrib.hasColumn() || attrib.hasRow())
        addButtons(attrib, widget);
    setLooks(attrib.nButtonType);
    select(0);
    setFrame(place(attrib, widget));
    setHidden(attrib.nButtonType == Record::Arrows || attrib.nButtonType == Record::NoButtons);
}

void SlideBar::select(int index)
{
    // An index that matches no tag leaves all buttons unselected.
    for (plat::Button *button : std::as_const(m_buttons))
        button->setSelected(button->tag == index);
}

void SlideBar::setThumbnail(int index, plat::View &slide)
{
    plat::Button *button = m_buttons.value(index);
    // value() gives null for an index out of range, and an empty slide has nothing to draw.
    if (!button || slide.bounds().isEmpty())
        return;
    // The slide is drawn at its full size first and scaled down afterwards, so its layout is not
    // touched.
    const QImage whole = PictureEffects::drawn(slide.bounds().size(), [&](QPainter &painter) {
        plat::Renderer(painter, QRegion(slide.bounds().toAlignedRect())).drawContent(slide, slide.bounds());
    });
    const QImage small = PictureEffects::drawn(button->bounds().size(), [&](QPainter &painter) {
        // The device counts real pixels while bounds() is in view units; scaling to the device
        // keeps the small picture sharp on dense screens.
        const QSize pixels(painter.device()->width(), painter.device()->height());
        painter.drawImage(button->bounds(), whole.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    });
    setPictures(*button, small.convertToFormat(QImage::Format_Grayscale8), small);
}

void SlideBar::addButtons(const EBookSlideImageAttrib &attrib, QSizeF widget)
{
    const int count = int(attrib.imageInfoDic.size());
    const bool isColumn = attrib.hasColumn();
    // A column begins below the title.
    const double edge = isColumn ? qMax(0.0, widget.height() - attrib.titleHeight()) : widget.width();
    // Whole units for each button: 7 buttons on an edge of 300 get 42 each. With no entries the
    // divisor is 1, not 0.
    const double share = std::trunc(edge / qMax(count, 1));
    const bool spreads = attrib.nButtonAlign == Record::Spread;
    double length = isColumn ? attrib.nButtonHeight : attrib.nButtonWidth;
    // Only spread buttons shrink: 5 of 80 need 400, so on an edge of 300 each becomes 60 long.
    if (spreads && edge < count * length)
        length = share;

    for (int index = 0; index < count; ++index) {
        // Spread buttons sit in the middle of their shares: 5 of length 20 on 300 start at 30 - 10
        // = 20, then 80, 140 and so on. Otherwise they are packed from the start, at 2, 24, 46.
        const double start =
            spreads ? std::trunc(share / 2) + index * share - std::trunc(length / 2) : index * (length + Gap) + Gap;
        auto *button = add<plat::Button>(isColumn ? QRectF(Gap, start, attrib.nButtonWidth, length)
                                                  : QRectF(start, Gap, length, attrib.nButtonHeight));
        button->tag = index;
        // onChoice is looked up at the time of the tap, so it may be set after construction, but
        // must be set before the first tap.
        button->onTap = [this](plat::Button &tapped) { onChoice(tapped.tag); };
        m_buttons.append(button);
    }
}

void SlideBar::setLooks(int buttonType)
{
    // The test for an empty list also protects the call of first() below.
    if (m_buttons.isEmpty() || buttonType == Record::Thumbnails || buttonType == Record::Arrows)
        return;
    if (buttonType == Record::Numbers) {
        for (plat::Button *button : std::as_const(m_buttons)) {
            button->setTitle(QString::number(button->tag + 1));
            button->label().setFont(plat::systemFont(18, plat::Bold));
            button->setTitleColour(Resting);
            button->setTitleColour(Chosen, plat::Button::Selected);
            button->setTitleColour(Chosen, plat::Button::Highlighted);
        }
        return;
    }
    // The buttons have equal sizes, so one pair of pictures serves them all.
    const QSizeF size = m_buttons.first()->bounds().size();
    const QImage resting = dot(size, buttonType == Record::Squares, Resting);
    const QImage chosen = dot(size, buttonType == Record::Squares, Chosen);
    for (plat::Button *button : std::as_const(m_buttons))
        setPictures(*button, resting, chosen);
}

QRectF SlideBar::place(const EBookSlideImageAttrib &attrib, QSizeF widget) const
{
    const double height = attrib.nButtonHeight + 2 * Gap;
    QRectF frame(0, widget.height() - height, widget.width(), height);
    if (m_buttons.isEmpty())
        return frame;
    const QRectF last = m_buttons.last()->frame();
    const double top = attrib.titleHeight();
    // The part of the free room that goes before the bar. Start and Spread give 0.
    const double share = attrib.nButtonAlign == Record::Centre ? 0.5 : attrib.nButtonAlign == Record::End ? 1 : 0;
    if (attrib.hasColumn()) {
        frame.setSize({attrib.nButtonWidth + 2 * Gap, last.bottom() + Gap});
        // A column moves within the room below the title: with a widget 400 high, a title of 40
        // and a bar of 112, End gives 40 + 248 = 288 and Centre 164.
        frame.moveTo(attrib.nButtonPosition == Record::Right ? widget.width() - attrib.nButtonWidth : 0,
                     top + share * (widget.height() - top - frame.height()));
    } else {
        frame.setWidth(last.right() + Gap);
        // A row at the bottom keeps the y computed at the start; one at the top begins below the
        // title.
        frame.moveTo(share * (widget.width() - frame.width()), attrib.nButtonPosition == Record::Top ? top : frame.y());
    }
    return frame;
}
