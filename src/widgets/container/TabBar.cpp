#include "widgets/container/TabBar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/container/TabViewAttrib.h"

namespace {

using Record = TabViewAttrib;

constexpr QColor Unselected(230, 230, 230);

// White stands for a colour that nobody has set, and would not be seen.
QColor markColour(const CTabPageItem &item)
{
    return item.colorBack().toArgb() == -1 ? QColor(Qt::black) : item.colorBack().getColor();
}

} // namespace

TabBar::TabBar(std::shared_ptr<const TabViewAttrib> attrib) : m_pAttrib(std::move(attrib))
{
    setClips(true);
    setAlpha(m_pAttrib->getOpacity() / 100.0);
    for (const CTabPageItem &item : m_pAttrib->tabPageItem()) {
        const int page = int(views().size());
        auto *tab = add<plat::Button>();
        tab->onTap = [this, page](plat::Button &) { onTap(page); };
        if (m_pAttrib->pageStyle() == Record::Tabs) {
            tab->setTitle(item.tabName());
            tab->setTitleColour(item.colorFore().getColor());
            tab->label().setFont(getFont(page));
            tab->label().setLines(0);
            tab->label().setAlign(Qt::AlignCenter);
        } else if (m_pAttrib->pageStyle() == Record::Numbers) {
            tab->setTitle(QString::number(page + 1));
        }
    }
    select(0);
}

plat::Button *TabBar::button(int page) const
{
    return page >= 0 && page < int(views().size()) ? static_cast<plat::Button *>(views()[page]) : nullptr;
}

QFont TabBar::getFont(int page) const
{
    const Font &font = m_pAttrib->tabPageItem()[page].font();
    return Font::systemFont(font.style(), font.getPixelSize());
}

void TabBar::select(int page)
{
    for (int i = 0; i < int(views().size()); ++i)
        showLook(i, i == page);
}

QRectF TabBar::getTabTitleViewRect(QSizeF widget) const
{
    const int count = int(views().size());
    const int perRow = tabsPerRow(widget);
    const int rows = count == 0 ? 0 : perRow == 0 ? 1 : (count - 1) / perRow + 1;
    const QSizeF room = m_pAttrib->isBarUpright() ? widget.transposed() : widget;
    const double thickness = qBound(0.0, double(m_pAttrib->tabHeight()) * rows, room.height());
    const double start = m_pAttrib->tabStart();
    const double length = qMax(0.0, room.width() - start);
    switch (m_pAttrib->tabAlignment()) {
    case Record::Top:
        return {start, 0, length, thickness};
    case Record::Left:
        return {0, start, thickness, length};
    case Record::Right:
        return {widget.width() - thickness, start, thickness, length};
    default:
        return {start, widget.height() - thickness, length, thickness};
    }
}

void TabBar::changeTabButtonPosition(QSizeF widget)
{
    const bool hasDots = m_pAttrib->pageStyle() == Record::Dots;
    for (int page = 0; page < int(views().size()); ++page) {
        const QRectF place = getTabTitleButtonRect(page, widget);
        button(page)->setFrame(hasDots ? dotIn(place) : place);
        if (hasDots)
            button(page)->setCorner(button(page)->frame().height() / 2);
    }
}

int TabBar::tabsPerRow(QSizeF widget) const
{
    const int length = int(m_pAttrib->isBarUpright() ? widget.height() : widget.width());
    return m_pAttrib->tabWidth() > 0 ? length / m_pAttrib->tabWidth() : 0;
}

QRectF TabBar::getTabTitleButtonRect(int page, QSizeF widget) const
{
    const int perRow = tabsPerRow(widget);
    const int row = perRow == 0 ? 0 : page / perRow;
    const int column = perRow == 0 ? page : page % perRow;
    const double length = qMax(0, m_pAttrib->tabWidth());
    const double thickness = qMax(0, m_pAttrib->tabHeight());
    if (m_pAttrib->isBarUpright())
        return {row * thickness, column * length, thickness, length};
    return {column * length, row * thickness, length, thickness};
}

QRectF TabBar::dotIn(const QRectF &place) const
{
    const int alignment = m_pAttrib->tabAlignment();
    const double away = alignment == Record::Top || alignment == Record::Left ? 0 : 1.5; // from the pages
    const double width = place.width(), height = place.height();
    if (m_pAttrib->isBarUpright())
        return {place.x() + away, place.y() + (height - width) / 2, 0.8 * width, 0.8 * width};
    return {place.x() + (width - height) / 2, place.y() + away, 0.8 * height, 0.8 * height};
}

plat::Picture TabBar::getTabImage(bool isSelected) const
{
    const int alignment = m_pAttrib->tabAlignment();
    if (m_pAttrib->isBarUpright()) {
        const QImage image = plat::Bundle::image(alignment == Record::Left ? "tab_on_left" : "tab_on_right");
        return isSelected ? plat::Picture(image) : plat::Picture(image, 5, 10);
    }
    return {plat::Bundle::image(alignment == Record::Top ? "tab_on_top" : "tab_on_bottom"), 10, isSelected ? 0 : 5};
}

void TabBar::showLook(int page, bool isSelected)
{
    const CTabPageItem &item = m_pAttrib->tabPageItem()[page];
    plat::Button &tab = *button(page);
    switch (m_pAttrib->pageStyle()) {
    case Record::Tabs:
        tab.setBackground(isSelected ? item.colorBack().getColor() : Unselected);
        tab.setBack(getTabImage(isSelected));
        break;
    case Record::Dots:
        tab.setBackground(isSelected ? markColour(item) : Unselected);
        break;
    case Record::Numbers:
        tab.label().setFont(plat::systemFont(item.font().getPixelSize(), isSelected ? plat::Bold : plat::Regular));
        tab.setTitleColour(isSelected ? markColour(item) : Unselected);
        break;
    default:
        break;
    }
}
