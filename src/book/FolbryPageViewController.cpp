#include "book/FolbryPageViewController.h"

#include "book/BookPage.h"
#include "engine/roles/FormController.h"
#include "platform/io/Defaults.h"
#include "platform/scroll/ScrollView.h"

#include <cmath>

namespace {

constexpr const char *alignKey = "PageScreenAlign";

void addStrip(plat::View &page, const QRectF &frame)
{
    auto *strip = page.add<plat::View>(frame);
    strip->setBackground(Qt::black);
    strip->tag = FolbryPageViewController::stripTag;
}

} // namespace

int FolbryPageViewController::loadPageScreenAlign()
{
    return plat::Defaults::value(alignKey).toInt();
}

void FolbryPageViewController::savePageScreenAlign(int align)
{
    plat::Defaults::set(alignKey, align);
}

// The page is fitted to the room between status bar and home indicator, so that neither they nor a strip hide any of it.
void FolbryPageViewController::setScreenAlign()
{
    m_dBookBottomCoverViewHeight = 0;
    plat::ScrollView *scroll = m_pCurrentModel ? m_pCurrentModel->form().scrollView() : nullptr;
    if (!scroll)
        return;
    FormController &form = m_pCurrentModel->form();
    plat::View &page = *form.screen()->view();
    const QRectF room = scroll->frame();
    const double height = form.contentHeight() * form.initialScale();
    if (height < 1 || room.isEmpty() || qAbs(room.height() - height) < 1)
        return;
    const double factor = room.height() / height;
    const double spare = std::trunc(room.height() - height);

    if (m_nPageAlign == Full) {
        scroll->setPose({.scaleY = factor});
        scroll->setFrame(room);
    } else if (m_nPageAlign == Top && spare > 0) {
        addStrip(page, {0, room.bottom() - spare, room.width(), spare});
    } else if (m_nPageAlign == Center && spare > 0) {
        const double half = std::trunc(spare / 2);
        for (plat::View *part : page.views()) { // not the page's view itself, on which dialogs find their places
            const bool isAtTheTop = qAbs(part->frame().top() - room.top()) < 1; // unlike status strip and bottom bar
            if (isAtTheTop)
                part->setFrame(part->frame().translated(0, half));
        }
        scroll->setFrame(scroll->frame().adjusted(0, 0, 0, -half)); // what flies in shows on the page only
        scroll->scrolls = false;
        addStrip(page, {0, room.top(), room.width(), half});
        addStrip(page, {0, room.bottom() - spare + half, room.width(), half});
        m_dBookBottomCoverViewHeight = half;
    } else if (m_nPageAlign == Center) {
        const double side = room.width() * (1 - factor) / 2;
        scroll->setPose({.scaleX = factor, .scaleY = factor});
        scroll->setFrame(room.adjusted(side, 0, -side, 0));
        addStrip(page, {0, room.top(), side, room.height()});
        addStrip(page, {room.right() - side, room.top(), side, room.height()});
    }
}

void FolbryPageViewController::viewLoaded()
{
    view()->setBackground(Qt::black);
}

bool FolbryPageViewController::hidesStatusBar() const
{
    return m_pCurrentModel && m_pCurrentModel->form().screen()->hidesStatusBar();
}
