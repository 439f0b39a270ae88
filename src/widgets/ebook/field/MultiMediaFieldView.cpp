/*
 * Builds the stack of views of a multimedia field and switches it between two states: empty, with
 * the kind buttons in sight, and filled, with the container lying over them. The lasting views are
 * made once in the constructor and then hidden, shown or moved, while whatever is put into the
 * content view goes with clearContent(). Taps are passed on through the callbacks, so the owner
 * decides what follows. m_size stays the size without the caption, and the layout is worked out
 * from it.
 */
#include "widgets/ebook/field/MultiMediaFieldView.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/field/MultiMediaContent.h"
#include "widgets/picture/viewer/MultiMediaImageView.h"

#include <cmath>

namespace {

constexpr double CaptionHeight = 80;
constexpr double LeastButton = 44; // points, for a finger

plat::TextBox *addTextBox(plat::View &parent, const QRectF &frame)
{
    auto *box = parent.add<plat::TextBox>(frame, true);
    box->setFont(plat::systemFont(18));
    box->setBackground(Qt::white);
    box->setBorder(1, Qt::black);
    box->setPadding({3, 3, 3, 3});
    box->setHidden(true);
    return box;
}

} // namespace

MultiMediaFieldView::MultiMediaFieldView(QSizeF size) : m_size(size)
{
    const QRectF whole({}, size);
    m_pDrawView = add(whole);
    // Each button carries its kind, as the row does not follow the order of Kind: sound stands
    // before video.
    const std::pair<const char *, int> kinds[] = {{"multimedia_text", MultiMediaContent::Text},
                                                  {"multimedia_image", MultiMediaContent::Images},
                                                  {"multimedia_sound", MultiMediaContent::Sound},
                                                  {"multimedia_video", MultiMediaContent::Video}};
    for (int place = 0; const auto &entry : kinds) {
        plat::Button *button = addButton(entry.first);
        const QSizeF used = button->bounds().size();
        // In a field of 320 by 160 the buttons are 44 wide and start at 10, 56, 102 and 148.
        button->setFrame({QPointF(size.width() / 32 + place * (used.width() + 2), size.height() / 32), used});
        button->setBorder(1.5, Qt::black);
        // The kind is copied into the closure, since the table is gone when the constructor ends.
        button->onTap = [this, kind = entry.second](plat::Button &) { plat::notify(onKind, kind); };
        ++place;
    }

    // Added after the buttons and filled with white, so that it covers them while it shows.
    m_pContainerView = add(whole);
    m_pContainerView->setBackground(Qt::white);
    m_pContainerView->setBorder(1, Qt::black);
    m_pContainerView->setClips(true);
    m_pMultiMediaView = m_pContainerView->add(whole);
    m_pThumbnailView = m_pContainerView->add<plat::ImageView>(whole);
    m_pThumbnailView->setMode(plat::ImageView::Fit);
    m_pThumbnailView->takesTouches = true;
    m_pThumbnailView->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { plat::notify(onThumbnail); };
    m_pSubInputTextView = addTextBox(*m_pContainerView, {0, 0, size.width(), CaptionHeight});
    // A child of the whole view and not of the container, so it can show while the container is
    // hidden.
    m_pInputTextView = addTextBox(*this, whole);
    m_pInputTextView->setPadding({3, 1, 3, 3}); // the first line stands where the finished text has it

    m_pMenuButton = addButton("multimedia_menu");
    const QSizeF menu = m_pMenuButton->bounds().size();
    m_pMenuButton->setFrame({QPointF(size.width() - menu.width() - 8, 13), menu});
    m_pMenuButton->setBackground(QColor(255, 255, 255, 200)); // the icon is dark, as photos and films may be
    m_pMenuButton->setCorner(4);
    m_pMenuButton->onTap = [this](plat::Button &) { plat::notify(onMenu); };
    // Needs the container and the menu button, so it stands after both are made.
    showEmpty();
}

// Hiding the container uncovers the kind buttons. The content stays in its view until
// clearContent().
void MultiMediaFieldView::showEmpty()
{
    m_pDrawView->setBorder(1, Qt::black);
    m_pContainerView->setHidden(true);
    m_pMenuButton->setHidden(true);
}

// hasMenu is kept because openViewer() hides the menu button for a time and must know whether to
// bring it back. The outer border turns transparent, as the container has its own.
void MultiMediaFieldView::showFilled(bool hasMenu)
{
    m_bHasMenu = hasMenu;
    m_pDrawView->setBorder(1, Qt::transparent);
    m_pContainerView->setHidden(false);
    m_pMenuButton->setHidden(!hasMenu);
}

// For a field of 300 by 200, Above puts the caption at 0 and the content at 80, and Below the
// content at 0 and the caption at 200; both answer 280. Since m_size does not change, repeated
// calls do not add up.
double MultiMediaFieldView::placeCaption(Caption caption)
{
    const double height = m_size.height() + (caption == NoCaption ? 0 : CaptionHeight);
    const QRectF content(QPointF(0, caption == Above ? CaptionHeight : 0), m_size);
    m_pSubInputTextView->setHidden(caption == NoCaption);
    m_pSubInputTextView->setFrame({0, caption == Below ? m_size.height() : 0, m_size.width(), CaptionHeight});
    m_pMultiMediaView->setFrame(content);
    m_pThumbnailView->setFrame(content);
    m_pContainerView->setFrame({0, 0, m_size.width(), height});
    setFrame({frame().topLeft(), QSizeF(m_size.width(), height)});
    return height;
}

// Either the thumbnail or the content is visible, not both. They lie in the container, so neither
// shows before showFilled().
void MultiMediaFieldView::setThumbnail(const QImage &picture)
{
    m_pThumbnailView->setPicture(picture);
    m_pThumbnailView->setHidden(picture.isNull());
    m_pMultiMediaView->setHidden(!picture.isNull());
}

void MultiMediaFieldView::clearContent()
{
    // The loop ends because remove() takes the view out of views(). An open viewer goes as well;
    // showFilled() then sets the menu button anew.
    while (!m_pMultiMediaView->views().empty())
        m_pMultiMediaView->views().back()->remove();
}

// Covers the lower right quarter, where the last of four pictures in a square lies: 301 by 201
// gives a label of 150 by 100 at 150, 100. It has to come after the pictures to lie above them,
// and clearContent() removes it with them.
void MultiMediaFieldView::addMoreLabel(int count)
{
    const QSizeF half(std::trunc(m_size.width() / 2), std::trunc(m_size.height() / 2));
    auto *label = m_pMultiMediaView->add<plat::Label>(QRectF(QPointF(half.width(), half.height()), half),
                                                      plat::Bundle::text("MoreSheets").arg(count));
    label->setFont(plat::systemFont(25, plat::Bold));
    label->setColour(Qt::white);
    label->setAlign(Qt::AlignCenter);
    label->setBackground(QColor(0, 0, 0, 128));
    label->setBorder(1, Qt::white);
    label->takesTouches = true;
    label->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { plat::notify(onMore); };
}

void MultiMediaFieldView::openViewer(const QByteArrayList &pictures, int index)
{
    auto *viewer = m_pMultiMediaView->add<MultiMediaImageView>(m_pMultiMediaView->bounds());
    viewer->closeMultiMediaImageView = [this, viewer] {
        m_pMenuButton->setHidden(!m_bHasMenu);
        // The viewer holds this closure, so its removal comes last and nothing captured is read
        // afterwards.
        viewer->remove();
    };
    viewer->modifyLayout(pictures, index);
    m_pMenuButton->setHidden(true);
}

plat::Button *MultiMediaFieldView::addButton(const char *picture)
{
    const QSizeF share(std::trunc(m_size.width() / 16), std::trunc(m_size.height() / 16));
    // A button takes a sixteenth of the field but no less than this. The sixth of the width lets
    // four buttons stand in a row in a small field: 120 by 100 gives 20 by 20.
    const double least = std::min({LeastButton, m_size.width() / 6, m_size.height() / 2});
    auto *button = add<plat::Button>(QRectF({}, share.expandedTo({least, least})));
    auto *icon = button->add<plat::ImageView>(button->bounds(), plat::Bundle::image(picture));
    icon->setMode(plat::ImageView::Fit);
    return button;
}
