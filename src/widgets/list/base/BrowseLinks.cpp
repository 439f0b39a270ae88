// What a list does to other widgets: those that take its row, the lists that follow it, its count, its charts.

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/page/AtomList.h"
#include "engine/document/page/AtomMap.h"
#include "engine/widget/bases/Look.h"
#include "foundation/io/VxLog.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/base/ListChart.h"
#include "widgets/list/rows/CellText.h"

// Works in two passes: all cells are handed out first, and only then do the key fields load, so
// that none of them starts while the row is half written. The lists that follow search last.
void Browse::reDBIO(const QStringList &cells)
{
    // Every step may raise events, which may remove any of the widgets.
    std::vector<WeakPointer<Touch>> keys;
    for (int i : getLoadFieldIndexList()) {
        // A row may be shorter than the column list; columns beyond its end are skipped, as are
        // those without a target.
        CAtom *target = i < cells.size() ? findLoadTarget(findBrowseAtomWithID(i)->browseVar()) : nullptr;
        if (!target)
            continue;
        target->setContentString(cells[i], true);
        if (auto *field = dynamic_cast<Touch *>(target)) {
            field->onRunOperate();
            if (field->isLoadField())
                keys.emplace_back(field);
        }
    }
    for (const WeakPointer<Touch> &key : keys) {
        // The pointer is null when an earlier step has removed the widget.
        if (key)
            key->onLoadAllField();
    }
    serialSearch();
}

// Gives a pattern that fillWhere() completes later: table T and field F become "T.F ='#VALUE'", or
// "F ='#VALUE'" without a table. The operator depends on the asking widget `atom`, not on this
// list. An unknown column or one without a field gives "".
QString Browse::makeWhereClause(CAtom *atom, const QString &browseVar)
{
    const BrowseAtom *column = findBrowseAtomWithName(browseVar);
    if (!column || column->field().isEmpty())
        return "";
    const QString table = column->table().isEmpty() ? "" : column->table() + '.';
    const DataList *source = atom ? atom->asDataList() : nullptr;
    const QLatin1StringView tail(source && source->isTree() ? " LIKE '#VALUE%%'" : " ='#VALUE'"); // a key and all below
    return table + column->field() + tail;
}

void Browse::displayItemCount(int row)
{
    if (row == -1)
        return;
    // The widget found is remembered through a weak pointer, so it is searched for again once it
    // has gone, and at every call while there is none.
    if (!m_pCountAtom)
        m_pCountAtom = searchCountAtom();
    CAtom *atom = m_pCountAtom;
    if (!atom)
        return;
    const int count = dataRowCount();
    // Rows count from 0 but are shown from 1: row 4 of 20 appears as 5 of 20, padded to a fixed
    // width.
    atom->setContentString(count == 0 ? "[  0/  0]" : QString::asprintf("[  %4d/  %4d]", row + 1, count), true);
}

bool Browse::showChart()
{
    bool isShown = false;
    for (CAtom *atom : getAllAtomList()) {
        auto *chart = dynamic_cast<ListChart *>(atom);
        if (chart && chart->showsList(getProperVar())) {
            // Each matching chart gets a table of its own. The table is null when the list shows
            // no rows, and the result is still true.
            chart->showRows(makeChartDataTable(), makeChartBrowseVarOfColumnList());
            isShown = true;
        }
    }
    return isShown;
}

void Browse::showChartSoon()
{
    const QString name = QStringLiteral("charts");
    // A call still waiting under this name is replaced, so three changes in a row lead to one
    // showChart().
    m_calls.cancel(name);
    const auto handOver = [this] {
        // The list may have left the form between the request and this call.
        if (isInForm())
            showChart();
    };
    m_calls.after(0, handOver, name);
}

std::shared_ptr<VxDataTable> Browse::makeChartDataTable() const
{
    if (getTotalCount() == 0)
        return nullptr;
    const std::shared_ptr<VxDataTable> table = makeDataTable(false);
    // Takes the rows as shown, not those of m_dataTable. The headings are changed in this new
    // table only, so the list keeps its own names.
    for (int row = 0; row < shownRows().count(); ++row)
        table->addRow(getArrayOfTextByDataType(shownRows().values(row)));
    convertFieldToLabel(*table);
    return table;
}

QStringList Browse::makeChartBrowseVarOfColumnList() const
{
    QStringList names;
    for (const auto &column : getColumnList())
        names.append(column->browseVar());
    return names;
}

// Cells beyond the last column stay as they are, and a short row is not filled up.
QStringList Browse::getArrayOfTextByDataType(const QStringList &row) const
{
    QStringList texts = row;
    for (int i = 0; i < texts.size() && i < columnCount(); ++i)
        texts[i] = CellText::getTextBydataType(texts[i], *findBrowseAtomWithID(i));
    return texts;
}

// Without a selected row the values are empty: the lists that follow then show no rows, and not all.
QString Browse::parsingWhere(const QString &where, const QString &browseVar, int dbIndex) const
{
    const QStringList cells = getRowData(getLastSelectedRow());
    QStringList values;
    // The name may join several columns with dots: "A.B" supplies the first and the second place.
    // An unknown name has the number -1, for which value() returns an empty text.
    for (const QString &name : browseVar.split(u'.'))
        values.append(cells.value(getColIDFromName(name)));
    return fillWhere(where, values, dbIndex);
}

// Splitting first keeps a value that itself contains "#VALUE" from being filled again. Places
// without a value become empty and surplus values are ignored: "A='#VALUE' AND B='#VALUE'" with
// only x becomes "A='x' AND B=''".
QString Browse::fillWhere(const QString &where, const QStringList &values, int dbIndex) const
{
    const AppSetting *setting = appSetting();
    const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
    QStringList pieces = where.split(QLatin1String("#VALUE"));
    QString filled = pieces.takeFirst();
    for (qsizetype i = 0; i < pieces.size(); ++i)
        filled += sealed(sqlText(values.value(i), source)) + pieces[i];
    return filled;
}

CAtom *Browse::searchCountAtom() const
{
    // A Look goes before an Input when both refer to this list.
    CAtom *shape = findRefAtomWithClass(classOf<Look>(), getProperVar(), false, true);
    return shape ? shape : findRefAtomWithClass(classOf<Input>(), getProperVar(), false, true);
}

CAtom *Browse::findLoadTarget(const QString &browseVar) const
{
    const AtomMap *names = getProperVarMap(false);
    const AtomList *atoms = getAtomList();
    if (browseVar.isEmpty() || !names || !atoms) // an empty name would find every input without a field
        return nullptr;
    // A widget of that name goes first; otherwise the first plain Input whose database field has
    // the name is taken, subclasses of Input excluded.
    if (CAtom *named = names->lookup(browseVar))
        return named;
    const auto found = std::ranges::find_if(*atoms, [&](const CAtom *atom) {
        return isExactly<Input>(atom) && atom->getDBInfo(DBInfo::Field) == browseVar;
    });
    return found == atoms->end() ? nullptr : *found;
}

void Browse::convertFieldToLabel(VxDataTable &table) const
{
    QStringList names = table.columnNameList();
    for (QString &converted : names) {
        // Comparisons use the original name, so a label already put in is not converted again.
        // There is no early exit: when several columns match, the last one decides.
        const QString name = converted;
        VxLog::debug("strCol : " + name);
        for (const auto &column : getColumnList()) {
            const bool isNamed = name == column->field() || name == column->label() || name == column->browseVar();
            // Also catches names built around a field: with the field AMT, SUM_AMT becomes that
            // column's label.
            const bool holdsField = !column->field().isEmpty() && name.contains(column->field());
            if ((isNamed && !column->label().isEmpty()) || holdsField)
                converted = column->label();
        }
    }
    table.setColumnNameList(names);
}
