#include "widgets/container/API_AccordionView.h"

#include "platform/controls/Button.h"

#include <QPainter>

#include <cmath>

namespace {

// Points to the right for a closed page, and down for an open one.
class Arrow : public plat::View
{
public:
    void paint(QPainter &painter) override
    {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(128, 128, 128));
        painter.drawPolygon(isOpen ? QPolygonF({{0, 5}, {7.5, 15}, {15, 5}}) : QPolygonF({{5, 0}, {5, 15}, {15, 7.5}}));
    }

    bool isOpen = false;
};

} // namespace

API_AccordionView::API_AccordionView(const QRectF &frame, int headerMargin, bool hasArrows)
    : ScrollView(frame), m_nHeaderMargin(headerMargin), m_bHasArrows(hasArrows)
{
    owner = this;
    setClips(true);
}

void API_AccordionView::addHeader(plat::Button *header, plat::View *page)
{
    const int index = int(m_sections.size());
    insert(page);
    insert(header);
    header->tag = index;
    barInset.setTop(header->frame().height()); // the heading of the page in sight stays there
    header->onTap = [this, index](plat::Button &) { touchDown(index); };
    plat::View *arrow = m_bHasArrows ? header->add<Arrow>() : nullptr;
    if (arrow)
        arrow->takesTouches = false;
    m_sections.push_back({header, page, arrow, page->frame().height(), index == 0});
}

void API_AccordionView::arrange()
{
    const double height = placePages();
    animationDone();
    setContent({bounds().width(), height});
}

void API_AccordionView::open(int index)
{
    if (index >= 0 && index < int(m_sections.size()) && !m_sections[index].isOpen)
        setOpen(index, true);
}

void API_AccordionView::setOriginalSize(int index, double height)
{
    if (std::exchange(m_sections[index].openHeight, height) != height && m_sections[index].isOpen)
        arrange();
}

void API_AccordionView::scrolled(plat::ScrollView &)
{
    placeHeaders();
}

void API_AccordionView::touchDown(int index)
{
    if (!m_sections[index].isOpen || std::ranges::count(m_sections, true, &Section::isOpen) > 1)
        setOpen(index, !m_sections[index].isOpen);
}

void API_AccordionView::setOpen(int index, bool isOpen)
{
    m_sections[index].isOpen = isOpen;
    const auto change = [this] { setContent({bounds().width(), placePages()}); };
    plat::animate({.duration = 0.3, .curve = plat::Curve::EaseIn}, change,
                  [self = QPointer<API_AccordionView>(this)](bool hasEnded) {
                      if (self && hasEnded)
                          self->animationDone();
                  });
}

double API_AccordionView::placePages()
{
    const double width = bounds().width();
    double y = 0;
    for (const Section &section : m_sections) {
        const double top = std::trunc(y + section.header->frame().height());
        const double height = section.isOpen ? section.openHeight : 1;
        section.page->setFrame({0, top, width, height});
        if (section.isOpen)
            section.page->setHidden(false);
        if (auto *arrow = static_cast<Arrow *>(section.arrow)) {
            arrow->isOpen = section.isOpen;
            arrow->setFrame({width - 35, (section.header->frame().height() - 15) / 2, 15, 15});
            arrow->redraw();
        }
        y = std::trunc(top + height + m_nHeaderMargin);
    }
    placeHeaders();
    return y;
}

// A header stays at the upper edge while its page scrolls by.
void API_AccordionView::placeHeaders()
{
    const double seen = offset().y();
    for (const Section &section : m_sections) {
        const QRectF page = section.page->frame();
        const double height = section.header->frame().height();
        const bool sticks = seen >= page.top() - height && seen < page.bottom();
        const double top = sticks ? qMin(seen, page.bottom() - height) : page.top() - height;
        section.header->setFrame({0, top, page.width(), height});
    }
}

void API_AccordionView::animationDone()
{
    for (const Section &section : m_sections)
        section.page->setHidden(!section.isOpen);
}
