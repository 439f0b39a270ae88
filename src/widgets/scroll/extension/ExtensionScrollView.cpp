// An extension scroll on the screen: its four arrangements, the selection and drags.

#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/Events.h"
#include "foundation/graphics/ObjectImage.h"
#include "widgets/scroll/extension/ExtensionItem.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"
#include "widgets/scroll/extension/TilesLayout.h"
#include "widgets/scroll/view/TableLayout.h"

namespace {

QImage imageOf(const Attrib &attrib, int key)
{
    const ObjectImage *image = attrib.getImage(key);
    return image ? image->getImage() : QImage();
}

} // namespace

// The views

void ExtensionScroll::initControl()
{
    prepareRows();
    endEdit();
    const ExtensionScrollAttrib *attrib = record();
    if (!attrib || !getAtomView())
        return;
    m_checkImage = imageOf(*attrib, attrib->checkImageKey());
    m_unCheckImage = imageOf(*attrib, attrib->uncheckImageKey());
    findAutoSizeInputs();

    m_dVisibleHeight = visibleHeight();
    if (CAtom *tabView = isOnTabView() ? getTabViewAtom() : nullptr) {
        tabView->asTabPages()->setScrollViewContentSize({-1, -1});
        m_dVisibleHeight = qMax(0.0, double(getRectangle().Height()) * attrib->pageRow());
    }
    if (isTable())
        makeTable();
    else
        makeTiles();
    const QSizeF size(pageWidth(), m_grownHeight.value_or(m_dVisibleHeight));
    control()->setFrame({getRectangle().getPoint(), size});
    getAtomView()->setFrame({getAtomView()->frame().topLeft(), size});
    layout()->showRow(isTable() ? m_nPageStart * attrib->allColumn() : 0);
}

void ExtensionScroll::makeTable()
{
    const ExtensionScrollAttrib &attrib = *record();
    auto *lines = makeControl<TableLayout>(*this, qMax(getRectangle().Width(), 0), attrib.allColumn());
    lines->barsStay = attrib.VisibleScrollBar() && attrib.allColumn() > attrib.pageColumn();
    lines->table().barsStay = attrib.VisibleScrollBar() && attrib.allRow() > attrib.pageRow();
    lines->table().scrolls = m_bTableScrolls && arrangement() != GrowingTable;
    if (attrib.VisibleScrollBar()) {
        lines->flashBars();
        lines->table().flashBars();
    }
}

void ExtensionScroll::makeTiles()
{
    auto *tiles = makeControl<TilesLayout>(*this, arrangement() == Strip);
    tiles->setBackground(record()->getColorBack().getColor());
    if (arrangement() == Strip)
        tiles->setInset({0, 0, double(correctionWidth()), 0});
    else
        tiles->setAlign(record()->alignment() & Qt::AlignHorizontal_Mask);
}

double ExtensionScroll::pageWidth() const
{
    return record() ? qMax(0.0, double(getRectangle().Width()) * record()->pageColumn()) : 0;
}

// How far the scroll sticks out beyond the right edge of the form.
int ExtensionScroll::correctionWidth() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    const double beyond = frame ? pageWidth() + getOriginalRectangle().Left() - frame->getFrameSize().Width() : 0;
    return int(qBound(0.0, beyond, double(INT_MAX)));
}

// A read-only table of one line scrolls sideways no further than its items go.
double ExtensionScroll::tableContentWidth() const
{
    const double width = getRectangle().Width();
    if (!isReadOnly() || lineCount() != 1 || m_nBuiltContent == 0)
        return width * getCurrentColumn() + correctionWidth();
    const bool isComplete = m_sources || m_cause == Cause::TotalRowCount;
    return width * qMin(m_nBuiltContent + (isComplete ? 0 : 1), getCurrentColumn());
}

void ExtensionScroll::drawItem()
{
    Virtual::drawItem();
    setStructMode();
    if (isTable() && control() && record())
        control()->takesTouches = !record()->isDisabled();
}

RowItem *ExtensionScroll::makeItem()
{
    return new ExtensionItem(*this);
}

void ExtensionScroll::layoutBegins()
{
    const double designed = getRectangle().Height();
    if (arrangement() == GrowingTable) {
        removeEmptyRowFromLastIndex();
        double height = 0;
        for (int line = 0, count = lineCount(); line < count; ++line)
            height += lineHeight(line);
        growTo(qMax(height, designed));
    } else if (const auto *tiles = control<TilesLayout>(); tiles && arrangement() == WrapPanel) {
        growTo(qMax(tiles->contentHeight(), designed));
    }
    if (auto *lines = control<TableLayout>())
        lines->setContentWidth(tableContentWidth());
}

// Tiles show no empty rows at their end, so a row may come with its first value.
void ExtensionScroll::refreshScrollAtRowIndex(int row)
{
    if (isTable() || !layout() || layout()->shownItem(row))
        Scrollable::refreshScrollAtRowIndex(row);
    else
        layout()->reload();
}

// The selection

void ExtensionScroll::setSelectedIndex(int row)
{
    const int before = std::exchange(m_nRowSel, row);
    if (row == before || (m_checkImage.isNull() && m_unCheckImage.isNull()))
        return;
    refreshScrollAtRowIndex(before);
    refreshScrollAtRowIndex(row);
}

void ExtensionScroll::showBackgroundColor()
{
    if (!record() || !record()->selectedRowBG())
        return;
    const auto refreshMarked = [this] {
        for (RowItem *item : layout() ? layout()->shownItems() : QList<RowItem *>()) {
            if (isMarked(item->rowIndex()))
                item->needsDrawing();
        }
    };
    refreshMarked();
    m_nMarkedRow = m_nRowSel;
    refreshMarked();
}

int ExtensionScroll::callMagHandler(CAtom *atom, int eventId, int parameter)
{
    m_bHasToldClick = m_bHasToldClick || eventId == WidgetEvent::Click;
    return Scrollable::callMagHandler(atom, eventId, parameter);
}

bool ExtensionScroll::isMarked(int row) const
{
    const int slotCount = getCurrentColumn();
    return isTable() && m_nMarkedRow >= 0 && slotCount > 0 && row / slotCount == m_nMarkedRow / slotCount;
}

// Scrolling

void ExtensionScroll::dragBegan(plat::ScrollView &view)
{
    m_previousTrans = view.pan().moved(getMainView());
}

// A drag beyond the top moves the form, and so does one beyond the bottom once no more rows can come.
void ExtensionScroll::scrolled(plat::ScrollView &view)
{
    const auto *lines = control<TableLayout>();
    FormController *form = getUIViewController();
    if (!lines || !form || !view.isDragged())
        return;
    const QPointF moved = view.pan().moved(getMainView());
    const double step = moved.y() - std::exchange(m_previousTrans, moved).y();
    const plat::Table &table = lines->table();
    const bool isAtBottom = table.offset().y() >= table.content().height() - table.frame().height();
    if (step != 0 && (moved.y() < 0 ? isAtBottom && m_blocks.hasEnded() : moved.y() > 0 && table.offset().y() <= 0))
        form->setScrollViewOffset(step);
}

void ExtensionScroll::dragEnded(plat::ScrollView &view, bool rollsOn)
{
    if (&view == control<TableLayout>())
        return; // sideways
    if (!rollsOn)
        doScrollToRowAtIndexPath();
    if (m_nBuiltContent > 0)
        loadMoreOfExtensionScroll();
}

void ExtensionScroll::rollingEnded(plat::ScrollView &view)
{
    Scrollable::rollingEnded(view);
    if (&view != control<TableLayout>() && m_nBuiltContent > 0)
        loadMoreOfExtensionScroll();
}

bool ExtensionScroll::isMorePosition() const
{
    constexpr double near = 10;
    if (const auto *lines = control<TableLayout>()) {
        const plat::Table &table = lines->table();
        return table.content().height() - table.frame().height() - table.offset().y() <= near;
    }
    const auto *strip = arrangement() == Strip ? control<TilesLayout>() : nullptr;
    return !strip || strip->content().width() - strip->frame().width() - strip->offset().x() <= near;
}

void ExtensionScroll::setScrollEnabledOfTableView()
{
    const ExtensionScrollAttrib *attrib = record();
    auto *lines = control<TableLayout>();
    if (!attrib || !lines)
        return;
    m_bTableScrolls =
        attrib->pageRow() != attrib->allRow() || m_nBuiltContent / qMax(attrib->allColumn(), 1) >= attrib->pageRow();
    lines->table().scrolls = m_bTableScrolls && arrangement() != GrowingTable;
}

void ExtensionScroll::movePage(int direction)
{
    const ExtensionScrollAttrib *attrib = record();
    if (!attrib)
        return;
    const auto moved = [direction](double offset, double page, double content) {
        return qMax(0.0, direction < 0 ? offset - page : qMin(offset + page, content - page));
    };
    if (const auto *lines = control<TableLayout>(); lines && attrib->VertScroll()) {
        plat::Table &table = lines->table();
        const double page = double(getRectangle().Height()) * attrib->pageRow();
        table.setOffset({table.offset().x(), moved(table.offset().y(), page, table.content().height())}, true);
    } else if (auto *strip = control<TilesLayout>(); strip && arrangement() == Strip && !attrib->VertScroll()) {
        strip->setOffset({moved(strip->offset().x(), pageWidth(), strip->content().width()), 0}, true);
    }
}
