#include "widgets/scroll/records/RowSaver.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "foundation/io/Base64.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"

#include <algorithm>

namespace {

// Else its rows belong to a field that several records may have.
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

int RowSaver::saveOrDelete(int operation, AppSetting *setting, int tableIndex)
{
    DBMaster &master = *m_scroll.getDBMaster();
    RowBuffer &rows = m_scroll.rows();
    const int mode = master.getInsertMode(tableIndex);
    const bool isDelete = mode == int(SqlKind::Delete);
    m_nOperation = operation;
    m_tables.insert(tableIndex);

    if (!isDelete && m_written.isEmpty()) {
        copyRows(setting);
        numberNewRows(setting);
    }
    ScrollSave save{.lastRow = isDelete ? 1 : getLastDataRows(mode), .fieldIndexes = realData(tableIndex)};
    // The rows of a new record are numbered too: one that was put in between would else come last.
    save.updateSerialNum = m_scroll.record() && m_scroll.record()->updateSerialNum() && !m_scroll.isPartial() &&
                           (mode == int(SqlKind::Update) || (mode == int(SqlKind::Insert) && rows.storedCount() == 0));
    takeOutsideValues();
    if (!isDelete)
        dropIncompleteRows();
    if (save.updateSerialNum && m_scroll.isDBIO() && m_written.isEmpty())
        markMovedRows();

    const DataSourceInfo *source =
        setting ? setting->getDataSourceInfoWithDBIndex(master.getDBIndex(tableIndex << 16)) : nullptr;
    const bool hasFiles = source && DbHandler(setting).speaksJson(*source);
    if (!isDelete)
        save.order = writeOrder(tableIndex);
    QList<qint64> ids, deletedIds; // rows may come and go while a server answers
    QList<QStringList> sent;
    QList<QVariantList> deleted;
    for (int i = 0; i < rows.size(); ++i) {
        const ScrollRow &row = *rows.at(i);
        ids.append(row.id);
        sent.append(row.values);
        save.rows.append(cellsOf(row, hasFiles));
        save.keys.append(withStoredKeys(save.rows.last(), row));
    }
    if (isDelete && save.rows.isEmpty())
        save.rows.append(cellsOf({}, false)); // the one statement for all of them needs a row
    for (const ScrollRow &row : rows.deletedRows()) {
        deletedIds.append(row.id);
        deleted.append(withStoredKeys(cellsOf(row, false), row));
    }
    QList<ScrollSave::Write> written;
    save.deletedRows = isDelete ? nullptr : &deleted;
    save.written = isDelete ? nullptr : &written;
    const int result = master.saveOrDeleteRows(setting, tableIndex, save);
    for (const ScrollSave::Write &write : std::as_const(written)) {
        if (write.kind == SqlKind::Delete)
            m_deleted.insert(deletedIds[write.row]);
        else
            noteWritten(ids[write.row], write.row, write.serial, sent[write.row]);
    }
    return result;
}

void RowSaver::finish(SaveOutcome outcome)
{
    const QSet<int> tables = std::exchange(m_tables, {});
    const QHash<qint64, StoredRow> written = std::exchange(m_written, {});
    const QSet<qint64> deleted = std::exchange(m_deleted, {});
    const QHash<qint64, RowFlag::Letter> copied = std::exchange(m_copied, {});
    const bool joinsOthers = std::exchange(m_bJoinsOthers, false);
    if (tables.isEmpty())
        return;
    RowBuffer &rows = m_scroll.rows();
    const bool isSaved = outcome == SaveOutcome::Saved;
    const bool isNextRecord = m_nOperation == RecordOperation::SaveAndNumber;
    for (int i = 0; i < rows.size(); ++i) {
        ScrollRow &row = *rows.at(i);
        if (written.contains(row.id) && outcome == SaveOutcome::RolledBack) {
            putBack(row, written[row.id]);
        } else if (written.contains(row.id)) {
            if (!row.beforeSaves)
                row.beforeSaves = written[row.id];
            row.setLetter(isSaved ? RowFlag::Unchanged : RowFlag::Changed);
        }
        if (!isSaved && copied.contains(row.id) && (outcome == SaveOutcome::RolledBack || written.isEmpty()))
            row.setLetter(copied[row.id]);
        if (!isSaved || row.real.letter != RowFlag::Unchanged)
            continue;
        // After that operation the values stay for the next record, which has none of the rows yet.
        row.setLetter(isNextRecord ? RowFlag::Inserted : RowFlag::Unchanged);
    }
    if (outcome == SaveOutcome::RolledBack)
        return;
    if (isSaved)
        std::ranges::copy(rows.deletedRows(), std::back_inserter(rows.savedDeletions()));
    std::erase_if(rows.deletedRows(), [&](const ScrollRow &row) { return isSaved || deleted.contains(row.id); });
    rows.separateSerials();
    if (isNextRecord)
        keep(); // it has nothing of them
    if (isSaved)
        m_scroll.takeOwner();
    for (int table : tables) {
        if (!isSaved && !written.isEmpty() && m_scroll.getDBMaster())
            m_scroll.getDBMaster()->setInsertMode(int(SqlKind::Update), table);
    }
    if (isSaved && joinsOthers && !isNextRecord) {
        m_scroll.clearContent(true, false); // a load that fails would leave rows that replace others
        if (m_scroll.loadRecord(RecordOperation::Load, m_scroll.appSetting()) != -1 && m_scroll.getDocument())
            m_scroll.getDocument()->calculateAll(); // as after each load of the form
    }
}

void RowSaver::keep()
{
    forEachRow([](ScrollRow &row) { row.beforeSaves.reset(); });
    m_scroll.rows().savedDeletions().clear();
}

void RowSaver::undo()
{
    std::vector<ScrollRow> &deleted = m_scroll.rows().deletedRows();
    std::ranges::move(m_scroll.rows().savedDeletions(), std::back_inserter(deleted));
    std::erase_if(deleted, [](const ScrollRow &row) { // the database has never had them
        return row.beforeSaves && row.beforeSaves->flag.letter == RowFlag::Inserted;
    });
    forEachRow([](ScrollRow &row) {
        if (!row.beforeSaves)
            return;
        if (row.real.letter != RowFlag::Deleted)
            row.setLetter(row.beforeSaves->flag.letter);
        putBack(row, *row.beforeSaves);
    });
    keep();
}

void RowSaver::forEachRow(const std::function<void(ScrollRow &)> &work)
{
    for (int i = 0; i < m_scroll.rows().size(); ++i)
        work(*m_scroll.rows().at(i));
    std::ranges::for_each(m_scroll.rows().deletedRows(), work);
}

// Long fields follow, and look for the row where it is now.
void RowSaver::noteWritten(qint64 id, int sentAs, int serial, const QStringList &values)
{
    RowBuffer &rows = m_scroll.rows();
    ScrollRow *row = rows.at(rows.idAt(sentAs) == id ? sentAs : rows.find(id));
    if (!row)
        return;
    if (!m_written.contains(id))
        m_written.insert(id, {row->real, row->stored});
    if (serial > 0)
        row->real.serial = QString::number(serial);
    row->stored = values;
}

void RowSaver::putBack(ScrollRow &row, const StoredRow &stored)
{
    row.real.serial = stored.flag.serial;
    row.stored = stored.values;
}

QList<int> RowSaver::realData(int tableIndex) const
{
    QList<int> fields{DBMaster::Unbound};
    for (const CAtom *widget : m_scroll.getScrollBindedAtom())
        fields.append(widget->getTableIndex() == tableIndex ? widget->getFieldIndex() : DBMaster::Unbound);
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

// A script may have given the record another key. When that has no rows yet, it gets all that were loaded. Else only the
// changed ones come to them: under their present numbers they would replace others.
void RowSaver::copyRows(AppSetting *setting)
{
    RowBuffer &rows = m_scroll.rows();
    if (!m_scroll.hasOtherOwner())
        return;
    rows.deletedRows().clear(); // they stay with the former record
    if (rows.storedCount() == 0 || !repeatsKey(m_scroll))
        return;
    m_scroll.loadRest();
    m_bJoinsOthers = m_scroll.lastStoredSerial(setting) > 0;
    for (int i = 0; i < rows.size(); ++i) {
        ScrollRow &row = *rows.at(i);
        if (!row.real.isLoaded() || (m_bJoinsOthers && row.real.letter != RowFlag::Changed))
            continue;
        m_copied.insert(row.id, row.real.letter);
        row.setLetter(RowFlag::Inserted);
    }
}

// They come behind all rows of the record, also those that do not show.
void RowSaver::numberNewRows(AppSetting *setting)
{
    const bool hasNewRows = getLastDataRows(int(SqlKind::Insert)) >= 0;
    if (hasNewRows || m_nOperation == RecordOperation::SaveAndNumber) // the next record gets all rows of this one
        m_scroll.loadRest();
    const bool isNewRecord = repeatsKey(m_scroll) && m_scroll.getInsertMode() == int(SqlKind::Insert);
    const bool hasUnseenRows = m_scroll.isPartial() || (m_scroll.hasOtherOwner() && !isNewRecord);
    if (!hasNewRows || !hasUnseenRows)
        return;
    const int last = m_scroll.lastStoredSerial(setting);
    if (last > 0) {
        m_scroll.setPartial();
        m_bJoinsOthers = m_bJoinsOthers || m_scroll.hasOtherOwner();
    }
    m_scroll.rows().separateSerials(last);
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
QList<int> RowSaver::writeOrder(int tableIndex)
{
    RowBuffer &rows = m_scroll.rows();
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
    QHash<QStringList, int> holders; // of the keys that rows are going to leave
    for (int i = 0; i < rows.size(); ++i) {
        if (rows.at(i)->real.letter == RowFlag::Changed)
            holders.insert(keyOf(storedValues(*rows.at(i))), i);
    }
    QList<int> order;
    QSet<int> placed;
    for (int i = 0; i < rows.size(); ++i) {
        QList<int> chain;
        int next = i;
        for (; !placed.contains(next); next = holders.value(keyOf(rows.at(next)->values), next)) {
            placed.insert(next);
            chain.prepend(next);
        }
        const qsizetype last = chain.indexOf(next); // up to there they go round in a circle
        for (qsizetype at = 0; last > 0 && at <= last; ++at) {
            QStringList &stored = storedValues(*rows.at(chain[at]));
            for (int column : std::as_const(keys)) {
                if (column <= stored.size())
                    stored[column - 1] = rows.at(chain[at])->text(column);
            }
        }
        order += chain;
    }
    return order;
}

int RowSaver::getLastDataRows(int mode) const
{
    for (int row = builtRows() - 1; row >= 0; --row) {
        const RowFlag::Letter letter = m_scroll.rows().at(row)->real.letter;
        if (mode == int(SqlKind::Insert) ? letter == RowFlag::Inserted : letter != RowFlag::New)
            return row;
    }
    return -1;
}

int RowSaver::builtRows() const
{
    return qMin(m_scroll.builtContent(), m_scroll.rows().size());
}

// What the database had when the save began.
StoredRow RowSaver::storedRow(const ScrollRow &row) const
{
    return m_written.value(row.id, {row.real, row.stored});
}

QStringList &RowSaver::storedValues(ScrollRow &row)
{
    const auto written = m_written.find(row.id);
    return written == m_written.end() ? row.stored : written->values;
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

QVariantList RowSaver::withStoredKeys(QVariantList cells, const ScrollRow &row) const
{
    const QStringList stored = storedRow(row).values;
    for (int column : keyColumns()) {
        if (column <= stored.size() && column < cells.size())
            cells[column] = stored[column - 1];
    }
    return cells;
}

// A file travels beside its statement, and its cell only says that there is one. Else a picture is the text of a cell of
// characters, and has a statement of its own for another one.
QVariantList RowSaver::cellsOf(const ScrollRow &row, bool hasFiles) const
{
    QVariantList cells{RowFlag{row.real.letter, storedRow(row).flag.serial}.text()};
    for (int column = 1; column <= row.values.size(); ++column) {
        const QString &text = row.values[column - 1];
        const RowTemplate::Column *kind = m_scroll.columns().at(column);
        const CAtom *widget = text.isEmpty() && kind ? kind->widget.get() : nullptr;
        if (dynamic_cast<const RecordFileOwner *>(widget) && hasFiles && row.hasValue(column))
            cells.append(QStringLiteral("?"));
        else if (isA(widget, AtomKind::Scan) && kind->record->isCharType())
            cells.append(Base64::base64String(row.extrasAt(column).picture));
        else
            cells.append(text);
    }
    return cells;
}
