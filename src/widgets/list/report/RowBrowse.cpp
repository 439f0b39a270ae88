/*
 * Connects a list's rows and marks with the view that shows them. New rows come in through
 * takeRows(), which resets marks and scrolling before the dependent data is queried again. A press
 * goes through selectRow(), which updates the marks and raises the selection events, and then
 * through handlePress(), which raises the click events. Event handlers may close the form or
 * change the rows, so isInForm() and the row count are tested again between steps.
 */
#include "widgets/list/report/RowBrowse.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MsgHandler.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/screen/Controller.h"
#include "widgets/list/report/UIReportBrowse.h"

namespace {

const QString g_moreRows = QStringLiteral("more rows"); // the name of a later call

} // namespace

void RowBrowse::showDataOnControl(const VxDataTable *)
{
    m_bShowsRows = true;
    reloadTableView();
}

void RowBrowse::setRunmode()
{
    Browse::setRunmode();
    prepareSerialSearch();
}

void RowBrowse::initControl()
{
    limitWidth();
    makeView();
}

void RowBrowse::drawItem()
{
    Browse::drawItem();
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!view() || !attrib)
        return;
    // The frame is set only when it differs, which spares the view a needless change on each draw.
    if (const QRectF frame = viewFrame(); frame != view()->frame())
        view()->setFrame(frame);
    view()->follow(*attrib);
    view()->repaintRows();
}

// Opens a form with the values of the last selected row, and answers false without such a row or a
// form name. An empty name falls back on the record's model name. The carriers are fresh objects,
// so renaming them for the other form leaves the list's columns alone.
bool RowBrowse::openDetailForm(const QString &formName)
{
    const QString name = formName.isEmpty() && m_pAttrib ? m_pAttrib->modelName() : formName;
    if (getLastSelectedRow() < 0 || name.isEmpty())
        return false;
    std::vector<std::shared_ptr<CAtom>> carriers = collectRefColumn();
    for (const std::shared_ptr<CAtom> &carrier : carriers)
        carrier->getAttrib()->setProperVar(nameInDetailForm(carrier->getProperVar()));
    std::ranges::copy(collectRefAtom(getRefProperVar()), std::back_inserter(carriers));
    return callReference(name, carriers);
}

void RowBrowse::reloadDataTable()
{
    resetSelectedRow(0);
    restartView();
    showDataOnControl(dataTable());
    showChartSoon();
}

void RowBrowse::clear()
{
    Browse::clear();
    reloadTableView();
}

void RowBrowse::reloadTableView()
{
    if (view())
        view()->reloadTableView();
}

// Row 0 becomes the current row without being marked as selected.
void RowBrowse::resetSelectedRow(int row)
{
    marks().clear(RowMarks::Selected);
    marks().setCurrent(row);
}

void RowBrowse::didSelectedRowByScript(int row)
{
    selectRow(row);
    if (view())
        view()->table()->showRow(shownRows().viewRow(row), plat::Table::Middle, false);
    // selectRow() has set this flag and ignores calls while it is set, so it is released for the
    // next selection.
    m_bSelectedRow = false;
}

void RowBrowse::removeAllUIControl()
{
    marks() = {};
    m_bShowsRows = false;
    restartView();
}

void RowBrowse::onRowPress(int row, ListFrame::Press press)
{
    // A long press selects later, in handlePress(). The flag set by selectRow() stays on until the
    // deferred part has run, so a second tap in between does not select again.
    if (press != ListFrame::Press::Long)
        selectRow(row);
    if (!isInForm())
        return;
    runBehindWaitView([this, row, press] {
        const bool isCovered = screen() && screen()->presented(); // the tap before has opened another form
        if (!isCovered)
            handlePress(row, press);
        m_bSelectedRow = false;
    });
}

void RowBrowse::checkButtonTapped(int row)
{
    const bool isChecked = !marks().has(RowMarks::Checked, row);
    marks().set(RowMarks::Checked, row, isChecked);
    refresh();
    doProcessMangerForCheckClick(row, isChecked);
    // The event just raised may have closed the list or removed rows, so the row is checked before
    // it is selected.
    if (!isInForm() || row >= getTotalCount())
        return;
    setSelectedRowMapAtRowIndex(row);
    doProcessMangerForSelectItemEvent();
}

void RowBrowse::checkButtonHeaderTapped()
{
    const bool isChecked = !marks().isHeaderChecked();
    marks().setAllChecked(getTotalCount(), isChecked);
    if (view())
        view()->setHeaderChecked(isChecked);
    refresh();
    // The event gets -1 as its row because the check applies to the whole list.
    doProcessMangerForCheckClick(-1, isChecked);
}

void RowBrowse::onHeaderTap(int column)
{
    // Selecting the list can run handlers of the widget that loses the focus, so the form is
    // tested only after it.
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (isInForm() && attrib && attrib->isUnlockHeader())
        sortFieldItem(column);
}

void RowBrowse::doLineBreak()
{
    m_bWrapSwitched = !m_bWrapSwitched;
    reloadTableView();
}

// Puts the request off until the present work is done, because more rows would change the table
// while it is still building cells. Cancelling the waiting call first turns several notices into
// one request.
void RowBrowse::onLastRowBuilt()
{
    const auto askForMore = [this] {
        if (!isInForm() || !view())
            return;
        plat::Table &rows = *view()->table();
        const bool isAtTop = rows.offset().y() <= 0; // where it stays, though its last row may just peek out
        if (!isAtTop && !rows.isDragged() && rows.cellAt(rows.rowCount() - 1))
            rows.showRow(rows.rowCount() - 1, plat::Table::Bottom, true);
        getMoreData();
    };
    m_calls.cancel(g_moreRows);
    m_calls.after(0, askForMore, g_moreRows);
}

void RowBrowse::makeView()
{
    makeControl<UIReportBrowse>(*this, *this);
}

QRectF RowBrowse::viewFrame() const
{
    return getRectangle().getRect().normalized();
}

UIReportBrowse *RowBrowse::view() const
{
    return control<UIReportBrowse>();
}

// Null rows with a statement mean a failed search, and the old list stays untouched. Null rows
// without one empty the list, unless the open API flag is set, in which case the present table
// stays. The flag is therefore read before it is reset.
void RowBrowse::takeRows(const std::shared_ptr<VxDataTable> &rows, bool hasStatement)
{
    if (!rows && hasStatement)
        return;
    if (!rows)
        m_bCursorRemain = false;
    if (rows || !isOpenApi())
        setDataTable(rows);
    removeAllUIControl();
    setIsOpenApi(false);
    if (!rows)
        return;
    // This follows removeAllUIControl(), which replaces the marks and would undo it.
    resetSelectedRow(0);
    if (!m_directExecuteSearch)
        reDBIOWithSelection();
}

void RowBrowse::reDBIOWithSelection()
{
    reDBIO(getRowData(highestSelectedRow()));
}

// Tells whether a form may still be opened: false if the first step cancelled the event or if the
// list left its form during the handlers.
bool RowBrowse::raiseBeforeForm(int eventId, const CVarArrayX &args)
{
    if (processEvent(Processing::Before, eventId) == Processing::Cancelled)
        return false;
    MsgHandler::CALL_MSG_HANDLER(this, eventId, args);
    processEvent(Processing::After, eventId);
    return isInForm();
}

void RowBrowse::doProcessMangerForSelectItemEvent()
{
    raiseEvent(WidgetEvent::SelectionChanged);
    if (isInForm())
        reDBIOWithSelection();
    if (isInForm())
        displayItemCount(getLastSelectedRowData(RowMarks::Selected).value(0, highestSelectedRow()));
    if (isInForm())
        raiseEvent(WidgetEvent::SelectionEnded);
}

void RowBrowse::doProcessMangerForClick()
{
    raiseEvent(WidgetEvent::Click);
}

void RowBrowse::doProcessMangerForDBLClick()
{
    raiseEvent(WidgetEvent::DoubleClick);
}

void RowBrowse::doProcessMangerForLongClick(int row)
{
    if (raiseBeforeForm(WidgetEvent::LongPressed, CVarArrayX::arguments({getRealReturnIndex(row)})))
        openDetailForm("");
}

void RowBrowse::doProcessMangerForCheckClick(int row, bool isChecked)
{
    raiseEvent(WidgetEvent::RowChecked, CVarArrayX::arguments({getRealReturnIndex(row), isChecked}));
}

std::vector<std::shared_ptr<CAtom>> RowBrowse::collectRefColumn() const
{
    const QStringList cells = getRowData(getLastSelectedRow());
    std::vector<std::shared_ptr<CAtom>> carriers;
    for (int index : getLoadFieldIndexList()) {
        const BrowseAtom &column = *findBrowseAtomWithID(index);
        const auto record = std::make_shared<InputScndAttrib>();
        record->setTableName(column.table(), true);
        record->setFieldName(column.field(), true);
        record->setProperVar(column.browseVar());
        CAtom &carrier = *carriers.emplace_back(std::make_shared<CAtom>());
        carrier.setAttrib(record);
        // A row with too few cells gives an empty text.
        carrier.setDisplayData(cells.value(index, ""));
    }
    return carriers;
}

// The reference variable holds pairs of names: "CODE=DEPT_CODE, NAME=DEPT_NAME".
QString RowBrowse::nameInDetailForm(const QString &column) const
{
    // By default CODE becomes DEPT_CODE; when the form's names come first, DEPT_CODE becomes CODE.
    // A piece that is not exactly one pair is skipped, the last match wins, and a name without a
    // match stays as it is.
    const int from = namesDetailFormFirst() ? 1 : 0;
    QString name = column;
    for (const QString &piece : getRefProperVar().split(u',')) {
        if (const QStringList pair = piece.split(u'='); pair.size() == 2 && pair[from].trimmed() == column)
            name = pair[1 - from].trimmed();
    }
    return name;
}

void RowBrowse::limitWidth()
{
    const plat::Device &device = plat::Device::current();
    // A shown width of 300 at scale 2 allows 1000. A wider list is cut to 990 and keeps its left
    // edge.
    const double most = device.shownScreen().width() * device.scale * 5 / 3;
    if (m_rc.Width() > most)
        m_rc.setRight(m_rc.Left() + int(most - 10));
}

// The columns stay where they are scrolled to, so that a sorted one is still under the finger.
void RowBrowse::restartView()
{
    // A waiting request for more belongs to the old rows and must not run against the new ones.
    m_calls.cancel(g_moreRows);
    m_bWrapSwitched = false;
    if (view())
        view()->table()->setOffset({0, 0});
    reloadTableView();
}

void RowBrowse::handlePress(int row, ListFrame::Press press)
{
    switch (press) {
    case ListFrame::Press::Tap:
        doProcessMangerForClick();
        break;
    case ListFrame::Press::DoubleTap:
        doProcessMangerForDBLClick();
        break;
    case ListFrame::Press::Long:
        selectRow(row);
        // Selecting raises events, so the row may no longer exist by now.
        if (isInForm() && row < getTotalCount())
            doProcessMangerForLongClick(row);
        break;
    }
}

void RowBrowse::selectRow(int row)
{
    if (m_bSelectedRow || !m_objDoc)
        return;
    // Set before the focus moves, so that an event raised by that cannot start a second selection.
    m_bSelectedRow = true;
    m_objDoc->setSelectedAtom(this); // the widget that loses the focus may raise events
    if (!isInForm() || row < 0 || row >= getTotalCount())
        return;
    setSelectedRowMapAtRowIndex(row);
    doProcessMangerForSelectItemEvent();
}

void RowBrowse::setSelectedRowMapAtRowIndex(int row)
{
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!attrib || !attrib->isMultiSelect())
        marks().clear(RowMarks::Selected);
    // With multiple selection a tap toggles: from rows 2 and 5, a tap on 5 leaves 2, though 5
    // becomes the current row. With single selection the marks were just cleared, so the tapped
    // row always ends up selected.
    marks().set(RowMarks::Selected, row, !marks().has(RowMarks::Selected, row));
    marks().setCurrent(row);
    refresh();
}

int RowBrowse::highestSelectedRow() const
{
    const std::set<int> &rows = marks().rows(RowMarks::Selected);
    // The set is ordered, so its last element is the highest row. With nothing selected the answer
    // is 0, which makes the first row the default for dependent queries.
    return rows.empty() ? 0 : *rows.rbegin();
}
