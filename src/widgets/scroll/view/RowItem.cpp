/*
 * Shows one row of a scroll through its own copies of the column widgets and serves other rows
 * later on. setRowIndex() closes what belongs to the old row, binds the copies to the new one and
 * asks for a redraw. refresh() then binds them again, loads lookups and pictures and refreshes the
 * controls, with a second pass if widgets have moved meanwhile. A touch is tied to the id of its
 * row, because handlers may change the rows between two widgets. The scroll is held weakly and may
 * be gone before this view.
 */
#include "widgets/scroll/view/RowItem.h"

#include "engine/roles/OpenInput.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "platform/controls/TextBox.h"
#include "widgets/input/text/LabelNum.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"

#include <QScopedValueRollback>

#include <cmath>

RowItem::RowItem(Scrollable &scroll)
    : m_pScroll(&scroll), m_atomList(scroll.columns().copyRow(scroll)), m_options(scroll.itemOptions())
{
    setClips(true); // also the touch effect
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        widget->setViewIndex(scroll.getViewIndex());
        widget->setMainView(this);
        widget->initControl();
        // A widget without a control gets an entry too, so that m_poses and m_atomList keep the
        // same indexes for undoAnimations().
        m_poses.push_back(widget->getOwnView() ? widget->getOwnView()->state().pose : plat::Pose());
    }
}

// Input is closed while the widgets are still bound to the old row, so this has to come before the
// index changes. For the same row that part is skipped: the widgets are only bound and drawn
// again, and typing can go on.
void RowItem::setRowIndex(int row)
{
    if (row != m_nRowIndex) { // what was typed or drawn belongs to the row before
        finishInput();
        plat::TextBox::leaveAll(this);
        undoAnimations();
    }
    m_nRowIndex = row;
    // A line that is not full has items without a row, which have to disappear.
    setHidden(m_pScroll && !m_pScroll->hasItem(row));
    bindWidgets();
    redraw();
}

CAtom *RowItem::widgetAt(int column) const
{
    // Column 1 is element 0; column 0 and numbers beyond the last widget give nullptr.
    return column >= 1 && size_t(column) <= m_atomList.size() ? m_atomList[size_t(column - 1)].get() : nullptr;
}

void RowItem::finishInput()
{
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        if (auto *input = dynamic_cast<OpenInput *>(widget.get()))
            input->finishInput();
    }
}

void RowItem::needsDrawing()
{
    // A widget may ask for a drawing while it is being refreshed; granting that would ask for one
    // drawing after another.
    if (!m_bIsDrawing)
        redraw();
}

void RowItem::widgetsMoved()
{
    // The flag is set first because needsDrawing() ignores the call during a drawing. refresh()
    // looks at the flag after its first pass.
    m_bHaveMoved = true;
    needsDrawing();
}

void RowItem::refresh(const QRectF &)
{
    if (!m_pScroll || !m_pScroll->record() || m_nRowIndex < 0)
        return;
    // Also reset by the early return below.
    const QScopedValueRollback drawing(m_bIsDrawing, true);
    drawRow();
    // The flag is cleared before the second pass. A move that is reported during that pass waits
    // for the next refresh(), so the passes cannot go on without end.
    if (!std::exchange(m_bHaveMoved, false))
        return;
    for (const std::shared_ptr<CAtom> &widget : m_atomList) { // a new control stands in front of the others
        if (plat::View *view = widget->getOwnView())
            view->toFront();
    }
    drawRow();
}

void RowItem::touchBegan(const plat::Fingers &touches)
{
    Scrollable *scroll = m_pScroll;
    if (!scroll)
        return;
    // The id is taken before the selection changes, since the index may name another row once
    // handlers have run.
    m_nTouchedId = scroll->rows().idAt(m_nRowIndex);
    scroll->setSelectedIndex(m_nRowIndex);
    if (m_options.isRow) {
        scroll->setIsTouched(true);
        scroll->scrollDisabledModelViewControllerForIPad();
        scroll->showBackgroundColor();
        scroll->doProcessManagerForClick();
    }
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        // Asked again before each widget, as the one before may have deleted the row.
        if (showsTouchedRow())
            widget->hitTestBegan(touches);
    }
}

void RowItem::touchEnded(const plat::Fingers &touches)
{
    Scrollable *scroll = m_pScroll;
    if (!scroll || !scroll->record())
        return;
    if (m_options.isRow) {
        showTouch(touches, *this);
        scroll->releaseForm();
    }
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        // The row is checked first, so that no widget hears of a touch that belonged to another
        // row.
        if (!showsTouchedRow() || (widget->hitTestEnded(touches) && m_options.isRow))
            return;
    }
}

// A long press or a drag has taken the touch.
void RowItem::touchCancelled(const plat::Fingers &)
{
    if (m_pScroll && m_options.isRow)
        m_pScroll->releaseForm();
}

void RowItem::drawRow()
{
    const bool isMarked = m_options.isRow && m_pScroll->markedRow() == m_nRowIndex;
    // Transparent has to be set as well, because the item may still have the background of a
    // marked row.
    setBackground(isMarked ? m_pScroll->record()->getColorBack().getColor() : Qt::transparent);
    drawWidgets();
}

void RowItem::loadPicture(CAtom &widget)
{
    const bool isText = isA(&widget, AtomKind::Scan) && widget.getAttrib() && widget.getAttrib()->isCharType();
    if (dynamic_cast<RecordFileOwner *>(&widget) && !isText)
        widget.loadEnding();
    else if (isA(&widget, AtomKind::Picture)) // from the file server
        widget.asyncLoadEnding();
}

void RowItem::drawWidgets()
{
    // The values of the row may have been replaced since setRowIndex(), and the lookups need the
    // widgets bound.
    bindWidgets();
    loadLookups();
    for (const std::shared_ptr<CAtom> &widget : m_atomList)
        drawWidget(*widget);
}

void RowItem::showTouch(const plat::Fingers &touches, plat::View &area) const
{
    constexpr double behind = -1;
    // No two points of the area lie further apart than this: 300 by 400 gives 500.
    const double diagonal = std::hypot(area.bounds().width(), area.bounds().height());
    for (const plat::Finger &touch : touches)
        CAtom::clickEffect(touch, &area, m_pScroll->record()->getEffectStyle(), diagonal, behind);
}

void RowItem::undoAnimations()
{
    for (size_t i = 0; i < m_atomList.size(); ++i) {
        if (plat::View *view = m_atomList[i]->getOwnView()) {
            // Stopped first, so that no running animation changes the pose that is put back.
            view->stopAll();
            view->setPose(m_poses[i]);
        }
    }
}

void RowItem::bindWidgets()
{
    Scrollable *scroll = m_pScroll;
    if (!scroll)
        return;
    for (const std::shared_ptr<CAtom> &widget : m_atomList)
        scroll->columns().bind(*widget, m_nRowIndex, scroll->rows().at(m_nRowIndex));
}

// All rows share a popup. The dialog may be open for another row, which is to get the chosen values.
void RowItem::loadLookups()
{
    const CAtom *before = nullptr;
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        CAtom *popup = widget->isBindedPopup() ? widget->getAtomtoPatchOccur() : nullptr;
        // Only neighbours are compared: widgets with the popups A, A, B, A load A, B and A.
        if (!popup || popup == before)
            continue;
        before = popup;
        const int row = popup->rowIndex();
        popup->setRowIndex(m_nRowIndex);
        popup->loadEnding();
        popup->setRowIndex(row);
    }
}

void RowItem::drawWidget(CAtom &widget)
{
    if (isExactly<LabelNum>(&widget))
        static_cast<LabelNum &>(widget).setLabelNum(m_nRowIndex);
    if (auto *field = isA(&widget, AtomKind::Scan) ? widget.getAttrib<InputScndAttrib>() : nullptr) {
        const CAtom *last = m_pLastInLine ? m_pLastInLine->widgetAt(widget.getScrollIndex()) : nullptr;
        const auto *lastField = last ? last->getAttrib<InputScndAttrib>() : nullptr;
        // A field of character type takes the type of the same column in the line's last item if
        // that one differs. The last item compares with itself, so nothing changes there. This has
        // to precede loadPicture(), which asks for the type.
        if (field->isCharType() && lastField && !lastField->isCharType())
            field->setType(lastField->getType());
    }
    loadPicture(widget);
    widget.refreshControl();
}

bool RowItem::showsTouchedRow() const
{
    return m_pScroll && m_pScroll->getDocument() && m_pScroll->rows().idAt(m_nRowIndex) == m_nTouchedId;
}
