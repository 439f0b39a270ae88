// How a form writes records.

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/query/FieldNode.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"
#include "platform/drawing/Drawing.h"

#include <QHash>
#include <QSet>

#include <algorithm>

namespace {

bool beginsWith(const QString &sql, const char *word)
{
    return sql.trimmed().startsWith(QLatin1String(word), Qt::CaseInsensitive);
}

QChar flagOf(const QVariantList &row)
{
    const QString flag = row.value(0).toString();
    return flag.isEmpty() ? QChar() : flag[0];
}

int serialOf(const QVariantList &row)
{
    return Kiss::toInt32(row.value(0).toString().mid(2));
}

// The inserts and updates of a list. Where rows get new serials, each finds its own free: first come those that move
// down, then from the last one back those that move up, then the new ones. A row that is still in the way steps aside.
QList<ScrollSave::Write> orderedWrites(const ScrollSave &save, bool hasUpdates)
{
    QList<ScrollSave::Write> first, rising, added;
    QHash<int, int> holders; // of the serials that rows are going to leave
    for (int i = 0; i < save.rows.size(); ++i) {
        const int row = save.order.value(i, i);
        if (row > save.lastRow)
            continue;
        const int serial = save.updateSerialNum ? row + 1 : 0;
        const QChar flag = flagOf(save.rows[row]);
        if (flag == u'I') {
            (save.updateSerialNum ? added : first).append({SqlKind::Insert, row, serial});
        } else if (flag == u'C' && hasUpdates) {
            const int before = serialOf(save.rows[row]);
            (save.updateSerialNum && serial > before ? rising : first).append({SqlKind::Update, row, serial});
            holders.insert(before, row);
        }
    }
    if (!save.updateSerialNum)
        return first;
    std::ranges::reverse(rising);

    qint64 spare = save.rows.size();
    for (const QVariantList &row : save.rows + (save.deletedRows ? *save.deletedRows : QList<QVariantList>()))
        spare = qMax<qint64>(spare, serialOf(row));
    QList<ScrollSave::Write> writes;
    for (const ScrollSave::Write &write : first + rising) {
        holders.remove(serialOf(save.rows[write.row]));
        if (holders.contains(write.serial) && spare < INT_MAX)
            writes.append({SqlKind::Update, holders.take(write.serial), int(++spare)});
        writes.append(write);
    }
    return writes + added;
}

// The next statement of a row looks for what the one before has written. When that has failed, the row does not count
// as written, whatever the database says.
void tellWritten(const ScrollSave &save, const QList<ScrollSave::Write> &writes, const QList<bool> &areTaken)
{
    QSet<int> stuck;
    for (qsizetype i = 0; i < writes.size() && save.written; ++i) {
        const bool isDelete = writes[i].kind == SqlKind::Delete;
        if (areTaken[i] && (isDelete || !stuck.contains(writes[i].row)))
            save.written->append(writes[i]);
        else if (!isDelete)
            stuck.insert(writes[i].row);
    }
}

// The columns of files stay as they are. Bytes have a statement of their own, which is not sent for a row that never
// showed them.
void keepFiles(const QList<CAtom *> &atomsOfField, QueryRow &row)
{
    for (const CAtom *atom : atomsOfField) {
        if (dynamic_cast<const RecordFileOwner *>(atom) && atom->getAttrib() && !atom->getAttrib()->isCharType())
            row.keptColumns.append({atom->getAttrib()->getFieldName(), QString()});
    }
}

bool hasRoom(const CAtom *atom)
{
    const auto *owner = dynamic_cast<const RecordFileOwner *>(atom);
    return !owner || owner->hasRoom();
}

// The column of the picture stays as it is, and so does that with the address of the large picture.
void keepFile(const RecordFileOwner &owner, QList<KeptColumn> &keptColumns)
{
    const auto *atom = dynamic_cast<const CAtom *>(&owner);
    for (const QString &name : {atom->getAttrib()->getFieldName(), owner.thumbnailFieldName()}) {
        if (!name.isEmpty())
            keptColumns.append({name, QString()});
    }
}

// A new record may have begun with the values of a stored one. Both have the same large picture then.
RecordFile fileOf(const RecordFileOwner &owner, bool isNewRecord)
{
    RecordFile file = owner.recordFile();
    if (!isNewRecord && !owner.isStoredThumbnail())
        return file;
    const QString address = std::exchange(file.replaces, "");
    if (!owner.isStoredThumbnail() || address.isEmpty())
        return file;
    const QByteArray large = HttpLib().get(address, "", HttpLib::Bytes).toByteArray();
    if (!plat::decoded(large).isNull())
        file.bytes = large;
    return file;
}

// What is empty may be no text at all in the database: only the column knows which of the two it holds. A long text
// that nobody has touched may not have come.
QueryRow keptValues(const TableMaster &table)
{
    QueryRow record;
    record.isRecord = true;
    if (!table.hasLoadedKey())
        return record;
    for (const FieldMaster *field : table.all<FieldMaster>()) {
        if (!field->hasBytes() && field->isUntouched() && (field->isLongField() || field->getFieldValue().isEmpty()))
            record.keptColumns.append({field->getFieldName(), '#' + field->getFieldProperVar()});
    }
    return record;
}

} // namespace

// One record

bool DBMaster::saveOrDelete(SqlKind mode, int tableIndex)
{
    m_found.reset(); // the record is about to change
    TableMaster *table = getTable(tableIndex);
    if (mode == RecordState::Unread) {
        tellNotice("Record not loaded");
        return false;
    }
    const bool isWrite = mode >= SqlKind::Insert && mode <= SqlKind::Delete;
    DocQueryMgr *query = table && isWrite ? getSqlManager(mode, tableIndex) : nullptr;
    DataSourceInfo *source =
        query && appSetting() ? appSetting()->getDataSourceInfoWithDBIndex(table->getDBIndex()) : nullptr;
    if (!source) {
        VxLog::error(QStringLiteral("Table %1 cannot be saved in mode %2").arg(tableIndex).arg(int(mode)));
        if (query) // a login has brought other databases
            tellNotice("Change not saved");
        return false;
    }
    for (int field : mode == SqlKind::Delete ? QList<int>() : fieldsOf(*query)) {
        if (std::ranges::all_of(atomsOfField(field), hasRoom))
            continue;
        tellNotice("Picture too large");
        return false;
    }
    RequestInfo info = requestInfo();
    info.tableName = table->getTableName();
    info.needsRow = source->isLocalDb() && mode == SqlKind::Update;
    bool lacksAnswer = false;
    info.lacksAnswer = &lacksAnswer;
    const QString key = write(*query, *source, info, keptValues(*table));
    const bool isGone = info.needsRow && key == DbService::NoRow;
    if (isGone)
        setInsertMode(SqlKind::Insert, tableIndex); // what the user sees can be saved as a new record
    if (isGone || key == DbService::Failed) {
        if (lacksAnswer && !m_pTransXMgr) { // which would undo it
            table->setSent();
            table->record().setUncertain();
        }
        tellNotSaved(*source);
        return false;
    }
    table->record().setWritten();
    return true;
}

QString DBMaster::write(DocQueryMgr &query, DataSourceInfo &source, RequestInfo info, const QueryRow &record)
{
    const bool sendsFiles = DbHandler(appSetting()).speaksJson(source);
    QueryRow values = record;
    QList<RecordFile> files;
    const auto &updates = getAtSqlKindManager(SqlKind::Update); // the query of a script may write the picture elsewhere
    const bool isUpdate = std::ranges::any_of(updates, [&](const auto &each) { return each.get() == &query; });
    for (int field : fieldsOf(query)) {
        const RecordFileOwner *owner = sendsFiles ? getBlobUseAtom(field) : nullptr;
        if (!sendsFiles)
            keepFiles(atomsOfField(field), values);
        else if (owner && isUpdate && (owner->isStoredThumbnail() || owner->keepsStored()))
            keepFile(*owner, values.keptColumns);
        else if (owner && query.nSqlMode() != DocQueryMgr::Delete)
            files.append(fileOf(*owner, query.nSqlMode() == DocQueryMgr::Insert));
    }
    const QString sql = query.toQuery(this, DocQueryMgr::PresentRecord, source.getDbKind(), query.nSqlMode(), values);
    if (sql.isEmpty()) {
        VxLog::error(QStringLiteral("A record has no statement for its database"));
        return DbService::Failed;
    }
    if (sendsFiles) {
        info.pTransXMgr = m_pTransXMgr.get();
        info.atomList.append(files);
    }
    CAtom *key = beginsWith(sql, "INSERT") ? getPrefixofAtom(query) : nullptr;
    const bool isMarked = sql.contains(QLatin1String("[<")); // else the database may number the record by itself
    if (key && isMarked) {
        const QString prefix = getPrefix(key->getFieldIndex());
        info.dupulicateField = {.fieldValue = key->getContentString(false), .prefix = prefix};
    }
    const QString result = DbHandler(appSetting()).executeKey(sql, source, info);
    if (result.isNull())
        return DbService::Failed;
    // The server may have given the form's record its key, or another one. A key that went without markers stays.
    const bool isOfKey = key && record.isRecord && !source.isLocalDb() &&
                         (isMarked || (key->isLoadField() && key->getContentString(false).isEmpty()));
    if (isOfKey && !result.isEmpty() && result != DbService::Failed && result != key->getContentString(true)) {
        key->setContentString(result, true);
        if (!key->hasLeft())
            key->onRunOperate();
    }
    return result;
}

QList<int> DBMaster::fieldsOf(const DocQueryMgr &query) const
{
    QList<int> fields = query.getFieldIndexList();
    if (fields.isEmpty() && m_objDoc) { // in old forms the columns may only name their widgets
        for (const FieldNode *column : query.getSelectFields()) {
            const QString name = column->getLinkedVariables().value(0).remove(u'#');
            if (const CAtom *atom = name.isEmpty() ? nullptr : m_objDoc->getAtomByVaName(name))
                fields.append(atom->getFieldIndex());
        }
    }
    return fields;
}

CAtom *DBMaster::getPrefixofAtom(const DocQueryMgr &query) const
{
    for (int field : fieldsOf(query)) {
        for (CAtom *atom : atomsOfField(field)) {
            const auto *attrib = atom->getAttrib<InputScndAttrib>();
            if (isA(atom, AtomKind::Input) && !atom->getScrollAtom() && attrib && attrib->isAutoInc())
                return atom;
        }
    }
    return nullptr;
}

int DBMaster::saveOrDeleteEx(DocQueryMgr &query)
{
    DataSourceInfo *source = query.dataSource();
    if (!source)
        return -1;
    RequestInfo info = requestInfo();
    if (m_objDoc)
        info.modelTitle = m_objDoc->getFormTitle();
    for (int field : fieldsOf(query)) {
        if (getBlobUseAtom(field))
            info.tableName = getDBInfo(DBInfo::Table, field);
    }
    return write(query, *source, info, {}) == DbService::Failed ? -1 : 1;
}

// The rows of a list

struct DBMaster::RowStatements
{
    QStringList sql;
    QList<QList<RecordFile>> files; // of each statement
    bool *lacksAnswer = nullptr;    // see RequestInfo
};

int DBMaster::saveOrDeleteRows(SqlKind mode, int tableIndex, const ScrollSave &save)
{
    TableMaster *table = getTable(tableIndex);
    if (!table)
        return 0;
    DataSourceInfo *source = appSetting() ? appSetting()->getDataSourceInfoWithDBIndex(table->getDBIndex()) : nullptr;
    if (mode == RecordState::Unread) {
        tellNotice("Record not loaded");
        return -1;
    }
    const bool isOneKind = mode == SqlKind::Insert || mode == SqlKind::Delete;
    for (SqlKind kind : {SqlKind::Insert, SqlKind::Update, SqlKind::Delete}) {
        if ((!isOneKind || kind == mode) && !getSqlManager(kind, tableIndex))
            return -1;
    }
    if (!source)
        tellNotice("Change not saved");
    if (!source || (isOneKind && getSqlManager(mode, tableIndex)->nSqlMode() != int(mode) + 1))
        return -1;

    table->setRealDataPos(save.fieldIndexes);
    RowStatements statements;
    QList<ScrollSave::Write> writes;
    const bool sendsFiles = DbHandler(appSetting()).speaksJson(*source);
    QList<QVariantList> rows = save.rows, keys = save.keys.isEmpty() ? rows : save.keys;
    const auto add = [&](const ScrollSave::Write &write, QVariantList row, bool isWholeRecord) {
        DocQueryMgr &query = *getSqlManager(write.kind, tableIndex);
        const int position = write.serial > 0 ? write.serial - 1 : write.row;
        QueryRow values{position, &row, isWholeRecord, save.updateSerialNum};
        if (write.kind == SqlKind::Update)
            values.keyList = &keys[write.row];
        QList<RecordFile> files;
        if (sendsFiles && write.kind != SqlKind::Delete)
            files = filesOfRow(query, write.kind, write.row, row, values.keptColumns);
        for (int field : sendsFiles ? QList<int>() : fieldsOf(query))
            keepFiles(atomsOfField(field), values);
        const QString sql =
            query.toQuery(this, DocQueryMgr::PresentRecord, source->getDbKind(), int(write.kind) + 1, values);
        if (sql.isEmpty())
            return;
        writes.append(write);
        statements.sql.append(sql);
        statements.files.append(files);
    };
    const QList<QVariantList> deleted = save.deletedRows ? *save.deletedRows : QList<QVariantList>();
    if (mode == SqlKind::Delete && !save.deletedRows && !save.rows.isEmpty())
        add({SqlKind::Delete, 0}, keys[0], true);
    for (int i = 0; i < deleted.size() && mode != SqlKind::Insert; ++i) {
        if (!deleted[i].isEmpty() && (isOneKind || flagOf(deleted[i]) == u'D'))
            add({SqlKind::Delete, i}, deleted[i], false);
    }
    if (mode != SqlKind::Delete) {
        for (const ScrollSave::Write &write : orderedWrites(save, !isOneKind)) {
            add(write, rows[write.row], false);
            if (write.serial > 0)
                rows[write.row][0] = "C#" + QString::number(write.serial);
            keys[write.row] = rows[write.row]; // the next statement of the row finds it there
        }
    }

    bool lacksAnswer = false;
    statements.lacksAnswer = &lacksAnswer;
    const QList<bool> areTaken = run(statements, *source, table->getTableName());
    tellWritten(save, writes, areTaken);
    if (areTaken.contains(true) || !areTaken.contains(false))
        table->record().setWritten();
    if (lacksAnswer && !m_pTransXMgr)
        table->record().setUncertain();
    return areTaken.contains(false) ? -1 : int(mode);
}

// The statement counts on a file for each picture cell that is not empty. When there is none, its column stays as it
// is.
QList<RecordFile> DBMaster::filesOfRow(const DocQueryMgr &query, SqlKind kind, int rowIndex, QVariantList &row,
                                       QList<KeptColumn> &keptColumns) const
{
    QList<RecordFile> files;
    for (int field : fieldsOf(query)) {
        for (const CAtom *atom : atomsOfField(field)) {
            RowScroll *scroll = dynamic_cast<const RecordFileOwner *>(atom) ? atom->getRowScroll() : nullptr;
            const CAtom *copy = scroll ? scroll->findAtom(atom->getProperVar(), rowIndex) : nullptr;
            const auto *owner = dynamic_cast<const RecordFileOwner *>(copy);
            if (!owner || !owner->carriesFile())
                continue;
            if (kind == SqlKind::Update && (owner->isStoredThumbnail() || owner->keepsStored())) {
                keepFile(*owner, keptColumns);
                continue;
            }
            files.append(fileOf(*owner, kind == SqlKind::Insert));
            const int cell = getFieldMasterPos(field);
            if (files.last().bytes.isEmpty() && cell > 0 && cell < row.size() && !row[cell].toString().isEmpty()) {
                keepFile(*owner, keptColumns);
                row[cell] = "";
            }
        }
    }
    return files;
}

// A server that speaks JSON runs all statements or none. Elsewhere each stands for itself, and a failure stops no
// other.
QList<bool> DBMaster::run(const RowStatements &statements, DataSourceInfo &source, const QString &tableName) const
{
    if (statements.sql.isEmpty())
        return {};
    DbHandler handler(appSetting());
    RequestInfo info = requestInfo();
    info.lacksAnswer = statements.lacksAnswer;
    if (handler.speaksJson(source)) {
        info.pTransXMgr = m_pTransXMgr.get();
        info.saRealSQLs = statements.sql;
        info.atomList = statements.files;
        info.tableName = tableName;
        return QList<bool>(statements.sql.size(), handler.executeKey("multiQurey", source, info) != DbService::Failed);
    }
    info.needsRow = source.isLocalDb(); // another form may have deleted the row
    const QStringList answers = handler.executeAll(statements.sql, source, info);
    QList<bool> areTaken;
    for (qsizetype i = 0; i < answers.size(); ++i) {
        const bool isGone = info.needsRow && answers[i] == DbService::NoRow && beginsWith(statements.sql[i], "UPDATE");
        areTaken.append(answers[i] != DbService::Failed && !isGone);
    }
    if (areTaken.contains(false))
        tellNotSaved(source);
    return areTaken;
}
