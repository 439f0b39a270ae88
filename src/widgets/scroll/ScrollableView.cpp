// A scroll on the screen: its table, the selected row, and the events of rows.

#include "engine/document/page/OrderAtom.h"
#include "engine/roles/FormController.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "engine/widget/MsgHandler.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/TableLayout.h"

// The table

void Scrollable::initControl()
{
    prepareRows(); // the page of a book shows before it starts
    endEdit();
    const ScrollAttrib *attrib = record();
    const double itemWidth = qMax(getRectangle().Width(), 0);
    auto *table = attrib ? makeControl<TableLayout>(*this, itemWidth, attrib->allColumn()) : nullptr;
    if (!table)
        return;
    const QSizeF size(itemWidth * attrib->pageColumn(), visibleHeight());
    table->setFrame({getRectangle().getPoint(), size});
    table->showRow(m_nPageStart * attrib->allColumn());
    getAtomView()->setFrame({getAtomView()->frame().topLeft(), size});
    fitPane(*this);
}

// The height of the visible rows, as far as the page has room for them.
double Scrollable::visibleHeight() const
{
    if (!record() || !getMainView() || !getAtomView())
        return 0;
    const double rows = qMax(0.0, double(getRectangle().Height()) * record()->pageRow());
    double page = getMainView()->bounds().height();
    if (CAtom *container = isOnTabView() ? getTabViewAtom() : nullptr)
        page = container->asTabPages()->openPageHeight(page);
    return qBound(0.0, page - getAtomView()->frame().top(), rows);
}

void Scrollable::drawItem()
{
    Virtual::drawItem();
    if (!control() || !record())
        return;
    control()->takesTouches = !record()->isDisabled();
    if (auto *table = control<TableLayout>())
        table->table().setBackground(record()->getColorBack().getColor());
}

int Scrollable::lineCount() const
{
    return record() ? record()->allRow() : 0;
}

double Scrollable::lineHeight(int) const
{
    return getRectangle().Height();
}

void Scrollable::reloadData()
{
    if (RowLayout *shown = layout())
        shown->reload();
}

void Scrollable::refreshScrollAtRowIndex(int row)
{
    const RowLayout *shown = layout();
    if (RowItem *item = shown ? shown->shownItem(row) : nullptr)
        item->needsDrawing();
}

void Scrollable::refreshCell(CAtom *atom)
{
    if (!atom || !layout())
        return;
    if (auto *item = dynamic_cast<RowItem *>(atom->getMainView())) {
        item->needsDrawing();
    } else if (atom->getMainView()) { // a designed widget, whose record all rows share
        for (RowItem *shown : layout()->shownItems())
            shown->needsDrawing();
    } else {
        refreshScrollAtRowIndex(atom->rowIndex());
    }
}

// The selected row

void Scrollable::showBackgroundColor()
{
    if (!record() || !record()->selectedRowBG())
        return;
    refreshScrollAtRowIndex(std::exchange(m_nMarkedRow, m_nRowSel));
    refreshScrollAtRowIndex(m_nMarkedRow);
}

CAtom *Scrollable::getNextRowFocusAtom(bool keepSelection, CAtom *atom)
{
    const int itemsInLine = record() && control<TableLayout>() ? record()->allColumn() : 1;
    const int rowCount = qMin(lineCount() * itemsInLine, m_rows.size());
    const bool movesOn = atom && atom->asRowScroll();
    if (movesOn && m_nRowSel < rowCount)
        setSelectedIndex(m_nRowSel + 1);
    else if (!movesOn && !keepSelection)
        setSelectedIndex(-1);

    const int row = qMax(m_nRowSel, 0);
    if (!layout() || !layout()->shownItem(row) || !hasItem(row)) {
        if (m_nRowSel >= rowCount)
            return getOrderAtom() ? getOrderAtom()->getAtomFromIndex(0) : nullptr;
        if (movesOn)
            focusUnseenRow(row);
        return nullptr;
    }
    for (int column = 1; column <= m_columns.count(); ++column) {
        CAtom *input = m_columns.at(column)->isInput ? widgetOfCell(row, column) : nullptr;
        if (input && !input->getAttrib()->isReadOnly() && !input->getAttrib()->isHidden() &&
            (movesOn || takesFocusFrom(*input, atom))) {
            showBackgroundColor();
            return input;
        }
    }
    return nullptr;
}

// The row comes into sight first, and has widgets only then.
void Scrollable::focusUnseenRow(int row)
{
    for (int column = 1; column <= m_columns.count(); ++column) {
        const RowTemplate::Column &kind = *m_columns.at(column);
        if (kind.isInput && !kind.record->isReadOnly() && !kind.record->isHidden())
            return focusCell(kind.widget->getProperVar(), row);
    }
}

// Events

int Scrollable::callMagHandler(CAtom *atom, int eventId, int parameter)
{
    if (!atom)
        return 0;
    const int row = getRealReturnIndex(atom->rowIndex());
    const CVarArrayX args = parameter >= 0 ? CVarArrayX::arguments({row, atom->getProperVar(), parameter})
                                           : CVarArrayX::arguments({row, atom->getProperVar()});
    return MsgHandler::CALL_MSG_HANDLER(this, eventId, args);
}

void Scrollable::doProcessManagerForClick(CAtom *atom)
{
    if (!record() || !record()->selectedRowBG())
        return;
    setRowIndex(m_nRowSel);
    if (processEvent(Processing::Before, WidgetEvent::Click) == Processing::Cancelled)
        return;
    callMagHandler(atom ? atom : this, WidgetEvent::Click, -1);
    processEvent(Processing::After, WidgetEvent::Click);
}

void Scrollable::dragEnded(plat::ScrollView &view, bool rollsOn)
{
    if (!rollsOn)
        rollingEnded(view);
}

void Scrollable::rollingEnded(plat::ScrollView &)
{
    releaseForm();
    if (getColumnCount() < 2)
        doScrollToRowAtIndexPath();
}

void Scrollable::releaseForm()
{
    if (FormController *form = getUIViewController())
        form->setScrollable(true);
}

void Scrollable::doScrollToRowAtIndexPath()
{
    const QList<int> lines = layout() ? layout()->visibleLines() : QList<int>();
    if (lines.isEmpty() || !record())
        return;
    m_nPageStart = lines.first();
    if (m_nPageStart == 0)
        raiseEvent(WidgetEvent::FirstRowReached);
    if (lines.last() == record()->allRow() - 1)
        raiseEvent(WidgetEvent::LastRowReached);
}
