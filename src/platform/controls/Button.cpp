#include "platform/controls/Button.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace plat {

namespace {

// The entry of the look, else that of the look without the finger, else the usual one.
template <class T> T of(const QMap<int, T> &all, int look)
{
    return all.value(look, all.value(look & ~Button::Highlighted, all.value(Button::Normal)));
}

// The start of a length within the room of the button, moved by the insets on both sides.
double start(double room, double length, double before, double after, bool first, bool last)
{
    if (first)
        return before;
    if (last)
        return room - length - after;
    return (room - length + before - after) / 2;
}

} // namespace

Button::Button(const QRectF &frame, const QString &title)
    : View(frame),
      m_titles{{Normal, title}},
      m_colours{{Normal, Colours::accent}},
      m_pIcon(add<ImageView>()),
      m_pLabel(add<Label>())
{
    keepsTaps = true;
    m_pIcon->setMode(ImageView::Fit);
    showLook();
}

void Button::setTitle(const QString &title, int look)
{
    m_titles[look] = title;
    showLook();
}

QString Button::title() const
{
    return of(m_titles, m_nLook);
}

void Button::setTitleColour(const QColor &colour, int look)
{
    m_colours[look] = colour;
    showLook();
}

void Button::setIcon(const Picture &icon, int look)
{
    m_icons[look] = icon;
    showLook();
}

void Button::setBack(const Picture &back, int look)
{
    m_backs[look] = back;
    showLook();
}

void Button::setSelected(bool on)
{
    setLook(Selected, on);
}

void Button::setEnabled(bool on)
{
    setLook(Disabled, !on);
    if (!on)
        setLook(Highlighted, false);
}

void Button::setAlign(Qt::Alignment align)
{
    m_align = align;
    placeLater();
}

void Button::setInsets(const QMarginsF &title, const QMarginsF &icon)
{
    m_titleInsets = title;
    m_iconInsets = icon;
    placeLater();
}

void Button::setIconLast(bool on)
{
    m_bIconLast = on;
    placeLater();
}

void Button::setLook(int look, bool on)
{
    const int next = on ? m_nLook | look : m_nLook & ~look;
    if (next == m_nLook)
        return;
    m_nLook = next;
    showLook();
}

void Button::showLook()
{
    m_pLabel->setText(title());
    m_pLabel->setColour(of(m_colours, m_nLook));
    m_pIcon->setPicture(of(m_icons, m_nLook));
    // A look without anything of its own still shows.
    const int look = m_nLook & Disabled ? Disabled : m_nLook;
    const bool isPlain = !m_colours.contains(look) && !m_icons.contains(look) && !m_backs.contains(look);
    const double alpha = !isPlain || !(m_nLook & (Highlighted | Disabled)) ? 1 : m_nLook & Disabled ? 0.4 : 0.3;
    m_pLabel->setAlpha(alpha);
    m_pIcon->setAlpha(alpha);
    placeLater();
}

// The places follow in refresh(), which comes after that of the views above and in the same frame.
void Button::placeLater()
{
    m_bPlaced = false;
    redraw();
}

void Button::refresh(const QRectF &)
{
    if (!m_bPlaced)
        layout();
}

void Button::layout()
{
    m_bPlaced = true;
    const QSizeF room = bounds().size();
    const Picture icon = m_pIcon->picture();
    QSizeF iconSize = icon.image.deviceIndependentSize();
    if (iconSize.width() > room.width() || iconSize.height() > room.height())
        iconSize.scale(room, Qt::KeepAspectRatio);
    const double widest = room.width() - iconSize.width() - m_titleInsets.left() - m_titleInsets.right();
    QSizeF titleSize = m_pLabel->text().isEmpty() ? QSizeF(0, 0) : m_pLabel->textSize(std::max(1.0, widest));
    const double line = lineHeight(m_pLabel->font());
    // The part of a line that can be cut off without harm to its letters. A centred title loses half of it at each edge.
    const double spare = m_align & (Qt::AlignTop | Qt::AlignBottom) ? 0.2 : 0.5;
    const double highest = line * std::max(1.0, std::floor(room.height() / line + spare));
    if (titleSize.height() > highest) // the first lines show; a hair wider, each keeps its words
        titleSize = {titleSize.width() + 1, highest};
    titleSize.setWidth(qBound(0.0, titleSize.width(), std::max(0.0, widest)));

    const double both = iconSize.width() + titleSize.width();
    const auto place = [&](QSizeF size, const QMarginsF &inset, double before) {
        const double left = before + start(room.width(), both, inset.left(), inset.right(), m_align & Qt::AlignLeft,
                                           m_align & Qt::AlignRight);
        const double top = start(room.height(), size.height(), inset.top(), inset.bottom(), m_align & Qt::AlignTop,
                                 m_align & Qt::AlignBottom);
        return QRectF(QPointF(left, top), size);
    };
    m_pIcon->setFrame(place(iconSize, m_iconInsets, m_bIconLast ? titleSize.width() : 0));
    m_pLabel->setFrame(place(titleSize, m_titleInsets, m_bIconLast ? 0 : iconSize.width()));
}

void Button::paint(QPainter &painter)
{
    of(m_backs, m_nLook).paint(painter, bounds());
}

void Button::touchBegan(const Fingers &)
{
    if (!isEnabled())
        return;
    setLook(Highlighted, true);
    if (const auto press = onPress)
        press(*this);
}

void Button::touchMoved(const Fingers &fingers)
{
    if (isEnabled())
        setLook(Highlighted, bounds().contains(fingers.first().in(this)));
}

void Button::touchEnded(const Fingers &fingers)
{
    const bool isInside = isEnabled() && bounds().contains(fingers.first().in(this));
    setLook(Highlighted, false);
    if (const auto tap = onTap; tap && isInside)
        tap(*this);
}

void Button::touchCancelled(const Fingers &)
{
    setLook(Highlighted, false);
}

} // namespace plat
