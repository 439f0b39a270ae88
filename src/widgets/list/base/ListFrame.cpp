#include "widgets/list/base/ListFrame.h"

#include "engine/widget/bases/LandAttrib.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Pan.h"
#include "platform/touch/Tap.h"

#include <algorithm>

namespace {

// Rows of no height would all need a cell at once.
constexpr double LeastRowHeight = 4;
constexpr double MostHeight = 10000;

// A new frame would end the bounce of a scroll view, even when it is the same.
void place(plat::View *view, const QRectF &frame)
{
    if (view->frame() != frame)
        view->setFrame(frame);
}

} // namespace

ListFrame::ListFrame()
    : m_pHeaderStrip(add<plat::ScrollView>()),
      m_pHeader(m_pHeaderStrip->add()),
      m_pBody(add<plat::ScrollView>()),
      m_pTable(m_pBody->add<plat::Table>()),
      m_pFixedHeader(add()),
      m_pFixedTable(add<plat::Table>())
{
    setClips(true);
    m_pHeaderStrip->horizontalBar = false;
    m_pHeaderStrip->owner = m_pBody->owner = this;
    m_pTable->setOwner(this);
    m_pFixedHeader->setClips(true);
    m_pFixedTable->verticalBar = false;
    // A finger on one table stops the other, too, or the rows would roll on beneath it.
    for (const auto &[touched, other] : {std::pair(m_pTable, m_pFixedTable), {m_pFixedTable, m_pTable}}) {
        touched->pan().mayWatch = [other = other](const plat::Finger &) {
            if (other->offset() == other->inside(other->offset())) // else it springs back
                other->setOffset(other->offset());
            return true;
        };
    }
}

ListFrame::~ListFrame()
{
    m_pHeaderStrip->owner = m_pBody->owner = nullptr;
    m_pTable->setOwner(nullptr);
    m_pFixedTable->setOwner(nullptr);
}

double ListFrame::lineHeight(int pixelSize, int extraPercent)
{
    return (plat::lineHeight(plat::systemFont(pixelSize)) + 6) * (1 + extraPercent / 100.0);
}

QRectF ListFrame::textFrame(const QRectF &cell)
{
    return {cell.x() + TextInset, cell.y(), std::max(0.0, cell.width() - 2 * TextInset), cell.height()};
}

plat::Picture ListFrame::headerPicture(BrowseAtom::SortOrder order)
{
    // The picture names are crossed: they say what the next tap does.
    const char *name = order == BrowseAtom::Unsorted     ? "column_header"
                       : order == BrowseAtom::Descending ? "column_header_asc"
                                                         : "column_header_des";
    return {plat::Bundle::image(name), 7};
}

plat::Picture ListFrame::checkPicture(bool isChecked)
{
    return plat::Bundle::image(isChecked ? "cell_check_on" : "cell_check_off");
}

void ListFrame::setMeasures(const Measures &measures)
{
    const bool hadFixedColumns = hasFixedColumns();
    m_measures = measures;
    m_measures.headerHeight = std::clamp(measures.headerHeight, 0.0, MostHeight);
    m_measures.rowHeight = std::clamp(measures.rowHeight, LeastRowHeight, MostHeight);
    if (!hasFixedColumns())
        m_pFixedTable->setOwner(nullptr);
    layout();
    if (hasFixedColumns() && !hadFixedColumns) {
        m_pFixedTable->setContent({m_measures.fixedWidth, m_pTable->content().height()});
        m_pFixedTable->setOffset(m_pTable->offset());
        m_pFixedTable->setOwner(this);
    }
    reload();
}

double ListFrame::contentWidth() const
{
    return std::max(m_measures.contentWidth, bounds().width());
}

void ListFrame::follow(const LandAttrib &attrib)
{
    setBorder(attrib.getBorderStyle() == 0 ? 0 : 1, Qt::black);
    for (plat::Table *rows : {m_pTable, m_pFixedTable}) {
        rows->setBackground(attrib.getColorBack().getColor());
        rows->takesTouches = !attrib.isDisabled();
    }
}

void ListFrame::clearHeaders()
{
    for (const plat::View *titles : {m_pHeader, m_pFixedHeader}) {
        for (plat::View *view : std::vector(titles->views()))
            view->remove();
    }
}

void ListFrame::reload()
{
    m_pTable->reload();
    m_pFixedTable->reload();
}

void ListFrame::reloadRow(int row)
{
    m_pTable->reloadRow(row);
    m_pFixedTable->reloadRow(row);
}

void ListFrame::showCell(const QRectF &cell)
{
    m_pTable->reveal(cell);
    m_pBody->reveal({cell.left() - m_measures.fixedWidth, 0, cell.width() + m_measures.fixedWidth, 0});
}

void ListFrame::watchPresses(const std::function<void(int, Press)> &onPress)
{
    for (plat::Table *rows : {m_pTable, m_pFixedTable}) {
        const auto tell = [rows, onPress](Press press, plat::Gesture::Phase when) {
            return [=](const plat::Gesture &gesture) {
                const int row = rows->rowAt(gesture.at(rows));
                if (gesture.phase == when && row >= 0 && row < rows->rowCount())
                    onPress(row, press);
            };
        };
        auto *twice = rows->addGesture<plat::Tap>();
        twice->taps = 2;
        twice->onChange = tell(Press::DoubleTap, plat::Gesture::Ended);
        auto *once = rows->addGesture<plat::Tap>();
        once->after = twice;
        once->onChange = tell(Press::Tap, plat::Gesture::Ended);
        rows->addGesture<plat::LongPress>()->onChange = tell(Press::Long, plat::Gesture::Began);
    }
}

void ListFrame::layout()
{
    const double width = bounds().width();
    const double top = m_measures.headerHeight;
    const double height = std::max(0.0, bounds().height() - top);
    const double fixedWidth = std::clamp(m_measures.fixedWidth, 0.0, std::max(0.0, width));

    m_pHeaderStrip->setContent({contentWidth(), top});
    m_pBody->setContent({contentWidth(), height});
    place(m_pHeaderStrip, {0, 0, width, top});
    place(m_pHeader, {0, 0, contentWidth(), top});
    place(m_pBody, {0, top, width, height});
    place(m_pTable, {0, 0, contentWidth(), height});
    place(m_pFixedHeader, {0, 0, fixedWidth, top});
    place(m_pFixedTable, {0, top, fixedWidth, height});
    m_pHeaderStrip->setHidden(top == 0);
    m_pFixedHeader->setHidden(top == 0 || !hasFixedColumns());
    m_pFixedTable->setHidden(!hasFixedColumns());
    placeScrollBar();
}

void ListFrame::scrolled(plat::ScrollView &view)
{
    plat::ScrollView *other = &view == m_pBody          ? m_pHeaderStrip
                              : &view == m_pHeaderStrip ? m_pBody
                              : &view == m_pTable       ? m_pFixedTable
                                                        : m_pTable;
    if (other->owner && other->offset() != view.offset())
        other->setOffset(view.offset());
    placeScrollBar();
}

// The table is wider than what shows of it; its bar stays at the edge of the frame.
void ListFrame::placeScrollBar()
{
    m_pTable->barInset.setRight(std::max(0.0, contentWidth() - bounds().width() - m_pBody->offset().x()));
}
