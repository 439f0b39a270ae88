#include "widgets/scroll/records/RowSaver.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "foundation/io/Base64.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/records/RowSource.h"

#include <algorithm>

namespace {

// False: the rows belong to a field whose value several records may have.
bool repeatsKey(const Scrollable &scroll)
{
    const AtomMap *names = scroll.getProperVarMap(true);
    return std::ranges::all_of(scroll.getRelationFieldsAtoms(), [names](const CAtom *field) {
        const CAtom *source = names ? names->lookup(field->getOperate().remove(u'#')) : nullptr;
        return source && source->isLoadField();
    });
}

bool isToWrite(const ScrollRow &row)
{
    return row.real.letter == RowFlag::Inserted || row.real.letter == RowFlag::Changed;
}

} // namespace

int RowSaver::saveOrDelete(SqlKind mode, int tableIndex)
{
    DBMaster &master = *m_scroll.getDBMaster();
    RowBuffer &rows = m_scroll.rows();
    const bool isDelete = mode == SqlKind::Delete;
    m_bIsSaving = true;

    if (!isDelete && m_written.isEmpty() && !numberNewRows())
        return -1;
    ScrollSave save{.lastRow = isDelete ? 1 : getLastDataRows(mode), .fieldIndexes = realData(tableIndex)};
    // The rows of a new record are numbered too: one that was put in between would else come last.
    save.updateSerialNum = m_scroll.isDBIO() && m_scroll.record() && m_scroll.record()->updateSerialNum() &&
                           !m_scroll.isPartial() &&
                           (mode == SqlKind::Update || (mode == SqlKind::Insert && rows.storedCount() == 0));
    takeOutsideValues();
    if (!isDelete)
        dropIncompleteRows();
    if (save.updateSerialNum && m_written.isEmpty())
        markMovedRows();

    AppSetting *setting = m_scroll.appSetting();
    const DataSourceInfo *source =
        setting ? setting->getDataSourceInfoWithDBIndex(master.getDBIndex(tableIndex << 16)) : nullptr;
    const bool hasFiles = source && DbHandler(setting).speaksJson(*source);
    QList<ScrollRow> sent; // copies, since rows may come and go while a server answers
    for (int i = 0; i < rows.size(); ++i) {
        sent.append(*rows.at(i));
        save.rows.append(cellsOf(sent[i], hasFiles));
    }
    if (!isDelete)
        save.order = writeOrder(tableIndex, sent);
    for (int i = 0; i < save.rows.size(); ++i)
        save.keys.append(withStoredKeys(save.rows[i], sent[i].stored));
    if (isDelete && save.rows.isEmpty())
        save.rows.append(cellsOf({}, false)); // the one statement for all of them needs a row
    const QList<ScrollRow> waiting(rows.deletedRows().begin(), rows.deletedRows().end());
    QList<QVariantList> deleted;
    for (const ScrollRow &row : waiting)
        deleted.append(withStoredKeys(cellsOf(row, false), row.stored));
    QList<ScrollSave::Write> written;
    save.deletedRows = isDelete ? nullptr : &deleted;
    save.written = isDelete ? nullptr : &written;
    const int result = master.saveOrDeleteRows(mode, tableIndex, save);
    for (const ScrollSave::Write &write : std::as_const(written)) {
        if (write.kind == SqlKind::Delete) {
            m_deleted.insert(waiting[write.row].id);
            continue;
        }
        const ScrollRow &row = sent[write.row];
        StoredRow now = storedRow(row);
        if (write.serial > 0)
            now.flag.serial = QString::number(write.serial);
        now.values = row.values;
        m_written.insert(row.id, now);
    }
    for (const ScrollRow &row : waiting) {
        if (result != -1)
            m_deleted.insert(row.id);
    }
    return result;
}

void RowSaver::finish(SaveOutcome outcome)
{
    const QHash<qint64, StoredRow> written = std::exchange(m_written, {});
    const QSet<qint64> deleted = std::exchange(m_deleted, {}); // those that scripts delete later wait for the next save
    if (!std::exchange(m_bIsSaving, false))
        return;
    RowBuffer &rows = m_scroll.rows();
    if (outcome == SaveOutcome::RolledBack) { // the database has none of the new rows that scripts have deleted since
        std::erase_if(rows.deletedRows(), [&written](const ScrollRow &row) {
            return written.value(row.id).flag.letter == RowFlag::Inserted;
        });
        return;
    }
    const bool isSaved = outcome == SaveOutcome::Saved;
    const auto takeWritten = [&written](ScrollRow &row) {
        const auto now = written.constFind(row.id);
        if (now == written.cend())
            return false;
        row.real.serial = now->flag.serial;
        row.stored = now->values;
        return true;
    };
    for (int i = 0; i < rows.size(); ++i) {
        ScrollRow &row = *rows.at(i);
        if (takeWritten(row)) {
            const bool isStored = isSaved && row.values == row.stored; // a script may have changed it since
            row.setLetter(isStored ? RowFlag::Unchanged : RowFlag::Changed);
        } else if (isSaved && row.real.letter == RowFlag::Unchanged) {
            row.setLetter(RowFlag::Unchanged);
        }
    }
    std::erase_if(rows.deletedRows(), [&deleted](const ScrollRow &row) { return deleted.contains(row.id); });
    std::ranges::for_each(rows.deletedRows(), takeWritten);
    rows.separateSerials();
    if (isSaved || !written.isEmpty())
        m_scroll.takeOwner();
}

bool RowSaver::hasWritten(qint64 rowId) const
{
    const DBMaster *master = m_scroll.getDBMaster();
    const TableMaster *table = master ? master->getTable(m_scroll.getTableIndex()) : nullptr;
    return m_written.contains(rowId) || (table && table->record().isUncertain());
}

StoredRow RowSaver::storedRow(const ScrollRow &row) const
{
    return m_written.value(row.id, {row.real, row.stored});
}

QList<int> RowSaver::realData(int tableIndex) const
{
    QList<int> fields{CAtom::Unbound};
    for (const CAtom *widget : m_scroll.getScrollBindedAtom())
        fields.append(widget->getTableIndex() == tableIndex ? widget->getFieldIndex() : CAtom::Unbound);
    return fields;
}

// A column whose formula is the name of a widget outside the rows repeats it, as with the key of the record. Such a key
// has no former value: the rows belong to the record that shows.
void RowSaver::takeOutsideValues()
{
    const AtomMap *names = m_scroll.getProperVarMap(true);
    const RowTemplate &columns = m_scroll.columns();
    for (int column = 1; column <= columns.count() && names; ++column) {
        const QString name = columns.at(column)->widget->getOperate().remove(u'#');
        const CAtom *source = name.isEmpty() ? nullptr : names->lookup(name);
        const QString text = source && source->getScrollAtom() != &m_scroll ? source->getContentString(true) : "";
        for (int i = 0; i < m_scroll.rows().size() && !text.isEmpty(); ++i) {
            ScrollRow &row = *m_scroll.rows().at(i);
            if (row.real.letter == RowFlag::New)
                continue;
            row.values.resize(columns.count(), "");
            row.values[column - 1] = text;
            if (source->isLoadField() && !row.stored.isEmpty())
                row.stored[column - 1] = text;
        }
    }
}

// A new row that lacks a required value is not saved, and a changed one is deleted.
void RowSaver::dropIncompleteRows()
{
    const RowTemplate &columns = m_scroll.columns();
    const QList<int> required = columns.requiredColumns();
    for (int i = 0; i < builtRows(); ++i) {
        ScrollRow &row = *m_scroll.rows().at(i);
        if (!isToWrite(row) || std::ranges::all_of(required, [&](int column) { return columns.hasValue(row, column); }))
            continue;
        const bool isStored = row.real.isLoaded();
        row.setLetter(isStored ? RowFlag::Deleted : RowFlag::New);
        if (isStored)
            m_scroll.rows().deletedRows().push_back(row);
    }
}

// New rows come behind all rows of the record, also those that do not show.
bool RowSaver::numberNewRows()
{
    if (getLastDataRows(SqlKind::Insert) < 0)
        return true;
    m_scroll.loadRest();
    const bool isNewRecord = repeatsKey(m_scroll) && m_scroll.getInsertMode() == SqlKind::Insert;
    const bool hasUnseenRows = m_scroll.isPartial() || (m_scroll.hasOtherOwner() && !isNewRecord);
    if (!hasUnseenRows)
        return true;
    const std::optional<int> last = m_scroll.lastStoredSerial();
    if (last.value_or(0) > 0)
        m_scroll.setPartial();
    m_scroll.rows().separateSerials(last.value_or(0));
    if (last || !m_scroll.isDBIO()) // a list without numbers needs none
        return true;
    tellNotSaved(*createDataSourceInfo(m_scroll));
    return false;
}

// Rows are written under their positions, so those that stand elsewhere than their serials say have to follow.
void RowSaver::markMovedRows()
{
    RowBuffer &rows = m_scroll.rows();
    bool hasChanges = !rows.deletedRows().empty();
    for (int i = 0; i < builtRows() && !hasChanges; ++i)
        hasChanges = isToWrite(*rows.at(i));
    for (int i = 0; i < builtRows() && hasChanges; ++i) {
        RowFlag &flag = rows.at(i)->real;
        if (flag.letter == RowFlag::Unchanged && flag.serial.toInt() != i + 1)
            flag.letter = RowFlag::Changed;
    }
}

// In lists without row numbers, a row that takes over the key of another one comes behind it. When rows exchange their
// keys none can be the first: each is written into the record that has its new key.
QList<int> RowSaver::writeOrder(int tableIndex, QList<ScrollRow> &rows) const
{
    QList<int> keys = keyColumns();
    keys.removeIf([&](int column) { return m_scroll.columns().at(column)->widget->getTableIndex() != tableIndex; });
    if (m_scroll.isLoadField() || keys.isEmpty())
        return {};
    const auto keyOf = [&keys](const QStringList &values) {
        QStringList key;
        for (int column : keys)
            key.append(values.value(column - 1));
        return key;
    };
    QHash<QStringList, int> holders; // by the keys that rows are going to leave
    for (int i = 0; i < rows.size(); ++i) {
        if (rows[i].real.letter == RowFlag::Changed)
            holders.insert(keyOf(rows[i].stored), i);
    }
    QList<int> order;
    QSet<int> placed;
    for (int i = 0; i < rows.size(); ++i) {
        QList<int> chain;
        int next = i;
        for (; !placed.contains(next); next = holders.value(keyOf(rows[next].values), next)) {
            placed.insert(next);
            chain.prepend(next);
        }
        const qsizetype last = chain.indexOf(next); // the rows up to there exchange their keys
        for (qsizetype at = 0; last > 0 && at <= last; ++at) {
            ScrollRow &row = rows[chain[at]];
            for (int column : std::as_const(keys)) {
                if (column <= row.stored.size())
                    row.stored[column - 1] = row.text(column);
            }
        }
        order += chain;
    }
    return order;
}

int RowSaver::getLastDataRows(SqlKind mode) const
{
    for (int row = builtRows() - 1; row >= 0; --row) {
        const RowFlag::Letter letter = m_scroll.rows().at(row)->real.letter;
        if (mode == SqlKind::Insert ? letter == RowFlag::Inserted : letter != RowFlag::New)
            return row;
    }
    return -1;
}

int RowSaver::builtRows() const
{
    return qMin(m_scroll.builtContent(), m_scroll.rows().size());
}

QList<int> RowSaver::keyColumns() const
{
    QList<int> keys;
    for (int column = 1; column <= m_scroll.columns().count(); ++column) {
        if (m_scroll.columns().at(column)->widget->isLoadField())
            keys.append(column);
    }
    return keys;
}

QVariantList RowSaver::withStoredKeys(QVariantList cells, const QStringList &stored) const
{
    for (int column : keyColumns()) {
        if (column <= stored.size() && column < cells.size())
            cells[column] = stored[column - 1];
    }
    return cells;
}

// A server that speaks JSON gets a file beside the statement, and the cell only says that there is one. Elsewhere a
// picture is the text of a character field, and any other field gets the picture by a statement of its own.
QVariantList RowSaver::cellsOf(const ScrollRow &row, bool hasFiles) const
{
    QVariantList cells{row.real.text()};
    for (int column = 1; column <= row.values.size(); ++column) {
        const QString &text = row.values[column - 1];
        const RowTemplate::Column *kind = m_scroll.columns().at(column);
        const CAtom *widget = text.isEmpty() && kind ? kind->widget.get() : nullptr;
        if (dynamic_cast<const RecordFileOwner *>(widget) && hasFiles && row.hasValue(column))
            cells.append(QStringLiteral("?"));
        else if (isA(widget, AtomKind::Scan) && kind->record->isCharType())
            cells.append(Base64::base64String(row.extrasAt(column).file));
        else
            cells.append(text);
    }
    return cells;
}
