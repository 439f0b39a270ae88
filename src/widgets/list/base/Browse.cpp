#include "widgets/list/base/Browse.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/device/SystemLib.h"
#include "foundation/text/StringLib.h"
#include "widgets/list/rows/CellText.h"
#include "widgets/list/search/BrowseFilterView.h"

namespace {

constexpr double WaitViewTime = 0.1; // seconds

// The busy indicator of a form, for as long as this object lives.
class Waiting
{
public:
    explicit Waiting(CAtom &atom) : m_form(shared(atom.getDocument())) { atom.showWaitView(); }
    ~Waiting()
    {
        const std::shared_ptr<VudirERer> form = m_form.lock();
        if (FormController *controller = form ? form->getUIViewController() : nullptr)
            controller->hideWaitView();
    }
    Q_DISABLE_COPY(Waiting)

private:
    std::weak_ptr<VudirERer> m_form;
};

QString typeName(const BrowseAtom &column)
{
    if (column.display().startsWith(DisplayKind::User))
        return QStringLiteral("string");
    return column.dataType() == u"float" ? QStringLiteral("double") : column.dataType();
}

std::shared_ptr<VxDataTable> emptyTable(const QStringList &names, const QStringList &types)
{
    auto table = std::make_shared<VxDataTable>();
    table->setColumnCount(int(names.size()));
    table->setColumnNameList(names);
    table->setColumnTypeList(types);
    return table;
}

} // namespace

void Browse::serialize(CArchiveX &archive)
{
    See::serialize(archive);
    if (archive.getVersion("__CAtom") >= 102)
        m_nSQLIndex = archive.toInt();
    m_shownRows.initSumInfo();
}

QString Browse::getColumnContentString(const QString &name, bool) const
{
    const qsizetype field = getHeaderLoadProperVar(false).indexOf(name);
    return getSelectedRowData().value(field >= 0 ? field : getColIDFromName(name), "");
}

QStringList Browse::getColumnVars() const
{
    QStringList names;
    for (const auto &column : getColumnList()) {
        if (!column->browseVar().isEmpty())
            names.append(column->browseVar());
    }
    return names;
}

void Browse::checkColumnSum(const QString &inputVar, const QString &refVar)
{
    if (const BrowseAtom *column = findBrowseAtomWithName(refVar))
        m_columnSumInfo.append({column->table(), column->field(), inputVar});
}

bool Browse::directExecute()
{
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!attrib || !attrib->directExec())
        return false;
    m_directExecuteSearch = true;
    return browseStart(0);
}

int Browse::getDBIndex() const
{
    const BrowseAtom *first = findBrowseAtomWithID(0);
    return first ? first->DBIndex() : 1;
}

// Columns

const BrowseColumns &Browse::getColumnList() const
{
    static const BrowseColumns none;
    const auto *attrib = getAttrib<BrowseAttrib>();
    return attrib ? attrib->getColumnList() : none;
}

QStringList Browse::columnTitles() const
{
    QStringList titles;
    for (const auto &column : getColumnList())
        titles.append(column->label());
    return titles;
}

int Browse::getColIDFromName(const QString &browseVar) const
{
    const auto *attrib = getAttrib<BrowseAttrib>();
    return attrib ? attrib->getColIDFromName(browseVar) : -1;
}

BrowseAtom *Browse::findBrowseAtomWithID(int index) const
{
    const BrowseColumns &columns = getColumnList();
    return index >= 0 && size_t(index) < columns.size() ? columns[index].get() : nullptr;
}

BrowseAtom *Browse::findBrowseAtomWithName(const QString &browseVar) const
{
    return findBrowseAtomWithID(getColIDFromName(browseVar));
}

QList<int> Browse::getLoadFieldIndexList() const
{
    QList<int> indexes;
    for (int i = 0; i < columnCount(); ++i) {
        if (findBrowseAtomWithID(i)->isLoadField())
            indexes.append(i);
    }
    return indexes;
}

QStringList Browse::getHeaderLoadProperVar(bool loadFieldsOnly) const
{
    QStringList fields;
    for (const auto &column : getColumnList())
        fields.append(loadFieldsOnly && !column->isLoadField() ? "" : column->field());
    return fields;
}

std::shared_ptr<VxDataTable> Browse::makeDataTable(bool loadFieldsOnly) const
{
    QStringList names;
    QStringList types;
    for (const auto &column : getColumnList()) {
        if (loadFieldsOnly && !column->isLoadField())
            continue;
        names.append(column->field().isEmpty() ? column->label() : column->field());
        types.append(typeName(*column));
    }
    return emptyTable(names, types);
}

std::shared_ptr<VxDataTable> Browse::makeDataTableForColumn(const BrowseAtom &column)
{
    return emptyTable({column.field()}, {typeName(column)});
}

// Rows

void Browse::setDataTable(std::shared_ptr<VxDataTable> table)
{
    m_dataTable = std::move(table);
    m_shownRows.forgetSums();
}

QStringList Browse::getRowData(int row) const
{
    const VxDataTable::Row cells = m_dataTable ? m_dataTable->getRow(row) : nullptr;
    return cells ? cells->toStringList() : QStringList();
}

void Browse::clear()
{
    if (m_dataTable)
        m_dataTable->clear();
    m_shownRows.forgetSums();
    m_bCursorRemain = false;
    m_marks = {};
}

void Browse::setData(const QString &text, int rowIndex, int columnIndex)
{
    if (rowIndex >= 0 && columnIndex >= 0)
        TableEdits::setCell(editTable(), rowIndex, columnIndex, cellFor(text, columnIndex));
}

void Browse::setData(const QString &text, int rowIndex, const QString &itemName)
{
    setData(text, rowIndex, getColIDFromName(itemName));
}

bool Browse::setRowData(int row, const std::optional<QStringList> &cells, bool isInsertMode)
{
    if (!cells)
        return false;
    if (isInsertMode && row >= 0 && row < dataRowCount())
        m_marks.rowInserted(row);
    return TableEdits::setRow(editTable(), row, rowFor(*cells), isInsertMode);
}

bool Browse::setColumnData(int column, QStringList cells, bool isInsertMode)
{
    for (QString &cell : cells)
        cell = cellFor(cell, column);
    return TableEdits::setColumn(editTable(), column, cells, isInsertMode);
}

void Browse::deleteRows(const QList<int> &rows)
{
    QList<int> inside = rows;
    inside.removeIf([count = dataRowCount()](int row) { return row < 0 || row >= count; });
    if (inside.isEmpty())
        return;
    TableEdits::removeRows(editTable(), inside);
    m_marks.rowsRemoved(inside);
}

void Browse::limitRows(int count)
{
    QList<int> rows;
    for (int row = count; row < dataRowCount(); ++row)
        rows.append(row);
    deleteRows(rows);
}

void Browse::setIsOpenApi(bool isOpenApi)
{
    m_bOpenApi = isOpenApi;
    if (isOpenApi)
        m_bCursorRemain = false; // what the server still holds belongs to the rows before
}

// Display values

QString Browse::getCellDataAtRowIndex(int rowIndex, int colIndex) const
{
    const QString value = StringLib::nonString(m_dataTable ? m_dataTable->getAtRowIndex(rowIndex, colIndex) : "");
    const BrowseAtom *column = findBrowseAtomWithID(colIndex);
    return column ? CellText::modifyDataValue(value, *column) : value;
}

QString Browse::getCellDataAtRowIndex(int rowIndex, const QString &colName) const
{
    return getCellDataAtRowIndex(rowIndex, getColIDFromName(colName));
}

QStringList Browse::modifyColDataValueByType(QStringList cells, int colIndex) const
{
    if (const BrowseAtom *column = findBrowseAtomWithID(colIndex)) {
        for (QString &cell : cells)
            cell = CellText::modifyDataValue(cell, *column);
    }
    return cells;
}

QStringList Browse::modifyRowDataValueByType(QStringList cells) const
{
    const BrowseColumns &columns = getColumnList();
    for (qsizetype i = 0; i < qMin(cells.size(), qsizetype(columns.size())); ++i)
        cells[i] = CellText::modifyDataValue(cells[i], *columns[i]);
    return cells;
}

std::shared_ptr<VxDataTable> Browse::modifyDataTableByType(const VxDataTable &table) const
{
    auto shown = std::make_shared<VxDataTable>(table);
    shown->removeAllRows();
    for (const VxDataTable::Row &row : table.rowList())
        shown->addRow(modifyRowDataValueByType(row->toStringList()));
    return shown;
}

// Selected and checked rows

QList<int> Browse::getSelectedIndices(RowMarks::Kind kind) const
{
    const std::set<int> &rows = m_marks.rows(kind);
    return {rows.lower_bound(0), rows.lower_bound(getTotalCount())};
}

QList<int> Browse::getLastSelectedRowData(RowMarks::Kind kind) const
{
    const int row = getLastSelectedRow();
    return m_marks.has(kind, row) ? QList{row} : QList<int>();
}

QStringList Browse::getSelectedColData(int column, RowMarks::Kind kind) const
{
    QStringList cells;
    for (int index : getSelectedIndices(kind)) {
        const VxDataTable::Row row = m_dataTable ? m_dataTable->getRow(index) : nullptr;
        if (row && column >= 0 && column < row->getCount())
            cells.append(row->getAt(column));
    }
    return cells;
}

QList<QStringList> Browse::getSelectedRowData(RowMarks::Kind kind, bool loadFieldsOnly, bool isMulti) const
{
    const QList<int> loadFields = getLoadFieldIndexList();
    QList<QStringList> rows;
    for (int index : isMulti ? getSelectedIndices(kind) : getLastSelectedRowData(kind)) {
        const QStringList cells = getRowData(index);
        if (!loadFieldsOnly) {
            rows.append(cells);
            continue;
        }
        QStringList &keys = rows.emplaceBack();
        for (int column : loadFields)
            keys.append(cells.value(column, ""));
    }
    return rows;
}

void Browse::runBehindWaitView(std::function<void()> call)
{
    m_calls.after(WaitViewTime, [this, call = std::move(call), waiting = std::make_shared<Waiting>(*this)]() mutable {
        const std::shared_ptr<Waiting> untilDone = std::move(waiting);
        if (isInForm())
            call();
    });
}

// The query and the dialogs

DocQueryMgr *Browse::listQuery() const
{
    return getDBMaster() ? getDBMaster()->getSqlManager(SqlKind::List, m_nSQLIndex) : nullptr;
}

DataSourceInfo *Browse::dataSource() const
{
    const AppSetting *setting = appSetting();
    return setting ? setting->getDataSourceInfoWithDBIndex(getDBIndex()) : nullptr;
}

void Browse::showBrowseFilterView()
{
    (new BrowseFilterView(*this))->showOnFormOf(*this);
}

QRectF Browse::getDialogViewDefaultRect()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1 ? QRectF(0, 0, 384, 502) : QRectF(0, 0, 250, 320);
}

VxDataTable &Browse::editTable()
{
    if (!m_dataTable || (m_dataTable->columnCount() == 0 && m_dataTable->getRowCount() == 0))
        m_dataTable = makeDataTable(false);
    m_shownRows.forgetSums();
    return *m_dataTable;
}

void Browse::replaceRows(const QList<QStringList> &rows)
{
    initControl();
    clear();
    setDataTable(makeDataTable(false));
    for (const QStringList &row : rows)
        m_dataTable->addRow(rowFor(row));
}

QStringList Browse::rowFor(QStringList cells) const
{
    for (int column = 0; column < cells.size(); ++column)
        cells[column] = cellFor(cells[column], column);
    return cells;
}

QString Browse::cellFor(const QString &text, int column) const
{
    const BrowseAtom *described = text.contains(u',') ? findBrowseAtomWithID(column) : nullptr;
    return described && CellText::isNumeric(*described) ? StringLib::removeComma(text) : text;
}
