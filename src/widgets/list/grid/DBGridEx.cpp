#include "widgets/list/grid/DBGridEx.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/ListQuery.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/TextBox.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/grid/DBGridExAttrib.h"
#include "widgets/list/grid/GridStatements.h"
#include "widgets/list/grid/UIDBGridExAtom.h"
#include "widgets/list/rows/CellText.h"

namespace {

const QString g_keyboard = QStringLiteral("keyboard"); // the name of a later call
constexpr double KeyboardTime = 0.35;                  // seconds until the form knows its height

} // namespace

// For the grid's view

QString DBGridEx::shownText(int viewRow, int column) const
{
    if (shownRows().isSumRow(viewRow)) // a sum has more decimals than its column
        return CellText::getTextBydataType(shownRows().value(viewRow, column), *findBrowseAtomWithID(column));
    const GridEdits::Row *edit = m_edits.find(shownRows().dataRow(viewRow));
    return edit && edit->typed.contains(column) ? edit->typed[column] : shownRows().unrepeatedValue(viewRow, column);
}

// The display is "$CHECK:Y$N", or without the second value.
bool DBGridEx::isChecked(int row, int column) const
{
    const QString &display = findBrowseAtomWithID(column)->display();
    const bool isSet = display.startsWith(DisplayKind::Check) &&
                       display.sliced(DisplayKind::Check.size()).section(u'$', 0, 0) == editText(row, column);
    const GridEdits::Row *edit = m_edits.find(row);
    return isSet != (edit && edit->toggled.contains(column));
}

void DBGridEx::toggleCheck(int row, int column)
{
    QSet<int> &toggled = openRow(row).toggled;
    if (!toggled.remove(column))
        toggled.insert(column);
}

QString DBGridEx::editText(int row, int column) const
{
    const QString stored = StringLib::nonString(dataTable() ? dataTable()->getAtRowIndex(row, column) : "");
    const GridEdits::Row *edit = m_edits.find(row);
    return edit ? edit->typed.value(column, stored) : stored;
}

void DBGridEx::setTypedText(int row, int column, const QString &text)
{
    if (row >= dataRowCount())
        return;
    GridEdits::Row &edit = openRow(row);
    edit.markChanged();
    if (text == dataTable()->getAtRowIndex(row, column)) // a NULL that the user only looked at stays one
        edit.typed.remove(column);
    else
        edit.typed.insert(column, StringLib::nonString(CellText::isNumeric(*findBrowseAtomWithID(column))
                                                           ? Input::withoutThousands(text)
                                                           : text));
}

// Moving up and down both wait, so that the form stays where it is from one cell to the next.
void DBGridEx::keepAboveKeyboard(std::optional<double> bottom)
{
    const auto move = [this, bottom] {
        FormController *form = isInForm() ? getUIViewController() : nullptr;
        if (form && bottom)
            form->moveViewPosition(getOriginalRectangle().Top() + *bottom, m_objDoc->getKeyBoardHeight());
        else if (form && !plat::TextBox::focused())
            form->restoreViewPosition();
    };
    m_calls.cancel(g_keyboard);
    m_calls.after(bottom ? KeyboardTime : 0, move, g_keyboard);
}

void DBGridEx::takeFocus()
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this); // the widget that loses the focus may raise events
}

void DBGridEx::didSelectRow(int row)
{
    takeFocus();
    if (!isInForm() || row >= getTotalCount())
        return;
    resetSelectedRow(row);
    raiseEvent(WidgetEvent::Click);
}

void DBGridEx::onHeaderTap(int column)
{
    takeFocus();
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (isInForm() && attrib && attrib->isUnlockHeader())
        sortFieldItem(column);
}

void DBGridEx::sortFieldItem(int column)
{
    endEdit();
    if (!m_query.advanceSortOrder(column))
        return;
    if (view())
        view()->restart();
    const QString order = m_query.getOrderByQuery(listQuery(), column);
    if (!m_bCursorRemain || order.isEmpty() || m_edits.hasChanges()) { // the server would answer without the changes
        m_edits.moveRows(m_query.sortByComparingString(column));
        marks() = {};
        showRows();
        return;
    }
    if (const std::shared_ptr<VxDataTable> reply = onSearchDBIO(SearchQuery, m_strWhere, order)) {
        takeReply(reply);
        marks() = {};
        showRows();
    }
    if (isInForm())
        raiseEvent(WidgetEvent::ListLoaded);
}

// As a widget

void DBGridEx::serialize(CArchiveX &archive)
{
    Browse::serialize(archive);
    if (archive.getVersion("__CAtom") < 102)
        return;
    for (int &index : m_nSQLindices)
        index = archive.toInt();
}

bool DBGridEx::setExcelValue(const QList<QStringList> &rows, int, bool)
{
    clear();
    if (rows.isEmpty() || !getAttrib<BrowseAttrib>())
        return false;
    const std::shared_ptr<VxDataTable> table = makeDataTable(false);
    QStringList names;
    for (const auto &column : getColumnList())
        names.append(column->columnName());
    table->setColumnNameList(names);
    for (const QStringList &fields : rows) {
        if (fields.isEmpty())
            continue;
        QStringList cells;
        for (int column = 0; column < columnCount(); ++column)
            cells.append(StringLib::nonString(fields.value(column)));
        m_edits.open(table->getRowCount(), std::nullopt).mark = GridEdits::Added;
        table->addRow(rowFor(cells));
    }
    setDataTable(table);
    showRows();
    return true;
}

void DBGridEx::showDataOnControl(const VxDataTable *)
{
    m_bShowsRows = true;
    reloadTableView();
}

void DBGridEx::initControl()
{
    const auto *attrib = getAttrib<DBGridExAttrib>();
    if (!attrib)
        return;
    if (m_headMergePosition.rowCount() == 0)
        m_headMergePosition = GridHeader(getColumnList(), attrib->fixedRow());
    makeControl<UIDBGridExAtom>(*this);
}

void DBGridEx::removeControl()
{
    endEdit();
    Browse::removeControl();
}

bool DBGridEx::resignAtom(CAtom *)
{
    endEdit();
    return true;
}

void DBGridEx::drawItem()
{
    Browse::drawItem();
    if (!view())
        return;
    if (const QRectF frame = getRectangle().getRect().normalized(); frame != view()->frame())
        view()->setFrame(frame);
    view()->draw();
}

bool DBGridEx::canSave() const
{
    const auto *attrib = getAttrib<DBGridExAttrib>();
    return attrib && attrib->canSave();
}

// As a list

bool DBGridEx::browseStartWithWhere(const QString &where, bool isStartedFromScript)
{
    endEdit();
    m_strWhere = where;
    const std::shared_ptr<VxDataTable> reply = onSearchDBIO(SearchQuery, where, "");
    if (reply || !m_query.hasStatement()) // after a failure the rows stay, and what was typed into them
        clear();
    if (reply)
        takeReply(reply);
    if (!isInForm())
        return true;
    if (!isStartedFromScript)
        showDataOnControl(dataTable());
    showChart();
    raiseEvent(WidgetEvent::ListLoaded);
    return true;
}

void DBGridEx::reloadDataTable()
{
    endEdit();
    m_edits = {};
    marks() = {};
    if (view())
        view()->restart();
    showRows();
}

void DBGridEx::clear()
{
    endEdit();
    Browse::clear();
    m_edits = {};
    m_bShowsRows = false;
    m_headMergePosition.resetLabels();
    if (view())
        view()->restart();
}

void DBGridEx::reloadTableView()
{
    if (view())
        view()->reload();
}

void DBGridEx::refreshHeaderColumn()
{
    if (view())
        view()->refreshHeaderColumn();
}

void DBGridEx::resetSelectedRow(int row)
{
    marks().clear(RowMarks::Selected);
    marks().set(RowMarks::Selected, row, true);
    marks().setCurrent(row);
    if (view())
        view()->repaintRows();
}

// Helpers

UIDBGridExAtom *DBGridEx::view() const
{
    return control<UIDBGridExAtom>();
}

void DBGridEx::endEdit()
{
    if (view())
        view()->endEdit();
}

void DBGridEx::showRows()
{
    showDataOnControl(dataTable());
    showChartSoon();
}

GridEdits::Row &DBGridEx::openRow(int row)
{
    return m_edits.open(row, row < dataRowCount() ? std::optional(getRowData(row)) : std::nullopt);
}

QString DBGridEx::getQuery(Query kind, const QString &where, const QString &orderby)
{
    DocQueryMgr *query = getDBMaster() ? getDBMaster()->getSqlManager(SqlKind::List, getSqlIndex(kind)) : nullptr;
    const QString sql = m_query.statement(query, where, orderby);
    if (sql.isEmpty())
        VxLog::info(NoStatementLine);
    return sql;
}

std::shared_ptr<VxDataTable> DBGridEx::onSearchDBIO(Query kind, const QString &where, const QString &orderby)
{
    const QString sql = getQuery(kind, where, orderby);
    if (sql.isEmpty())
        return nullptr;
    RequestInfo info = m_query.requestInfo(BrowseQuery::Plain);
    info.isExact = true;
    return m_query.runSums(sql, info) ? m_query.fetch(sql, BrowseQuery::FirstBlock, info) : nullptr;
}

// The columns of a reply are those of the grid, in their order.
void DBGridEx::takeReply(const std::shared_ptr<VxDataTable> &reply)
{
    reply->setColumnTypeList(makeDataTable(false)->columnTypeList());
    reply->setColumnCount(std::max(reply->columnCount(), columnCount()));
    m_bCursorRemain = reply->cursorRemain();
    m_edits = {};
    trimCells(*reply);
    setDataTable(reply);
}

// A row that shows less than it holds is noted, for the condition that has to find it again.
void DBGridEx::trimCells(VxDataTable &reply)
{
    for (int row = 0; row < reply.getRowCount(); ++row) {
        const QStringList stored = reply.getRow(row)->toStringList();
        QStringList shown;
        for (const QString &text : stored)
            shown.append(shownValue(text, int(shown.size())));
        if (shown == stored)
            continue;
        m_edits.open(row, stored);
        *reply.getRow(row) = VxDataRow(shown);
    }
}

bool DBGridEx::isOnXmlServer() const
{
    const DataSourceInfo *source = m_query.source();
    return source && !source->isLocalDb() && !appSetting()->isJSONServer();
}

QString DBGridEx::shownValue(const QString &stored, int column) const
{
    const BrowseAtom *kind = findBrowseAtomWithID(column);
    return kind ? GridStatements::shown(*kind, stored, isOnXmlServer()) : stored;
}
