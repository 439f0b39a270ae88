/*
 * Shows a row of four image buttons around the page numbers of the present group, and turns taps
 * into page changes. A tap never changes the pager itself: it moves a copy of the paging and hands
 * that to onPageClick. What is shown changes only when the owner calls refreshPager() with the
 * paging it has settled on. onPageClick must be set before the first tap, since calling an empty
 * std::function throws.
 */
#include "widgets/board/PageControl.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/touch/Tap.h"
#include "widgets/board/WebBoardAttrib.h"
#include "widgets/board/centreRow.h"

namespace {

constexpr double ItemHeight = 37;
constexpr double NumberGap = 5;

void onTap(plat::View *view, const std::function<void()> &call)
{
    view->takesTouches = true;
    view->addGesture<plat::Tap>()->onChange = [call](const plat::Gesture &) { call(); };
}

} // namespace

PageControl::PageControl(const WebBoardAttrib &attrib)
    : m_font(attrib.pageNumFont()),
      m_colour(attrib.pageNumColor().getColor()),
      m_pNumbers(add(QRectF(0, 0, NumberGap, ItemHeight)))
{
    const CPagerImageInfo &images = attrib.pPagerImageInfo();
    addButton(First, images.imageFirst);
    addButton(Previous, images.imagePrev);
    addButton(Next, images.imageNext);
    addButton(Last, images.imageLast);
}

void PageControl::refreshPager(const Paging &paging)
{
    // Equal paging would give the same numbers, so the views are kept.
    if (paging == m_paging)
        return;
    m_paging = paging;
    // Walks over a copy of the list, because remove() takes views out of the one that the
    // container holds.
    for (plat::View *number : std::vector(m_pNumbers->views()))
        number->remove();
    // Starts with one gap, and addNumber() moves it on by each number's width and a further gap.
    // In the end it is the width of the whole strip, with a gap at both ends.
    double left = NumberGap;
    for (int i = 0; i < paging.getVisiblePageCount(); ++i)
        addNumber(paging.startPage() + i, left);
    m_pNumbers->setFrame({0, 0, left, ItemHeight});
    layout();
}

void PageControl::layout()
{
    centreRow(*this, {m_buttons[First], m_buttons[Previous], m_pNumbers, m_buttons[Next], m_buttons[Last]});
}

void PageControl::addButton(Button button, const QByteArray &image)
{
    const double width = button == First || button == Last ? 47 : 37;
    m_buttons[button] = add<plat::ImageView>(QRectF(0, 0, width, ItemHeight), plat::decoded(image));
    m_buttons[button]->tag = button;
    onTap(m_buttons[button], [this, button] { onPageImageClick(button); });
}

void PageControl::addNumber(int page, double &left)
{
    const QString text = QString::number(page);
    const bool isCurrent = page == m_paging.currentPage();
    QFont bold = plat::systemFont(m_font.size(), plat::Bold);
    // Measured in bold for every number, so that a number takes the same room whether or not it is
    // the current one.
    const double width = plat::textSize(text, bold).width() + 8;
    bold.setUnderline(true);

    auto *number = m_pNumbers->add<plat::Label>(QRectF(left, 0, width, ItemHeight), text);
    number->setFont(isCurrent ? bold : plat::systemFont(m_font.size(), m_font.style() & (Font::Bold | Font::Italic)));
    number->setColour(isCurrent ? QColor(Qt::black) : m_colour);
    number->setAlign(Qt::AlignCenter);
    // The page is fixed when the label is made, but the paging is copied at the moment of the tap.
    onTap(number, [this, page] {
        Paging moved = m_paging;
        moved.goToPage(page);
        onPageClick(moved);
    });
    left += width + NumberGap;
}

void PageControl::onPageImageClick(Button button)
{
    Paging moved = m_paging;
    // Next in the last group reports nothing. The other buttons report even if the page stays the
    // same, and so does Next before the rows are counted; the owner then gets an uncounted paging
    // and can tell that a count is needed.
    if (button == First)
        moved.goToPage(1);
    else if (button == Previous)
        moved.goPrevGroup();
    else if (button == Last)
        moved.goLastGroup();
    else if (!moved.goNextGroup())
        return;
    onPageClick(moved);
}
