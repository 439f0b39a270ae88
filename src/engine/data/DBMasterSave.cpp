// How a form writes records.

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/SaveNotice.h"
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
#include "foundation/io/VxLog.h"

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

} // namespace

// One record

QString DBMaster::saveOrDelete(AppSetting *appSetting, int tableIndex)
{
    const TableMaster *table = getTable(tableIndex);
    const int mode = getInsertMode(tableIndex);
    const bool isWrite = mode >= int(SqlKind::Insert) && mode <= int(SqlKind::Delete);
    DocQueryMgr *query = table && isWrite ? getSqlManager(SqlKind(mode), tableIndex) : nullptr;
    DataSourceInfo *source =
        query && appSetting ? appSetting->getDataSourceInfoWithDBIndex(table->getDBIndex()) : nullptr;
    if (!source) {
        VxLog::error(QStringLiteral("Table %1 cannot be saved in mode %2").arg(tableIndex).arg(mode));
        return DbService::Failed;
    }
    if (!source->isLocalDb()) {
        RequestInfo info = requestInfo();
        info.tableName = table->getTableName();
        return write(*query, *source, appSetting, info, {});
    }
    if (saveHere(tableIndex, *query, *source, appSetting))
        return ""; // the input shows the key already
    tellNotSaved(*source);
    return DbService::Failed;
}

QString DBMaster::write(DocQueryMgr &query, DataSourceInfo &source, AppSetting *appSetting, RequestInfo info,
                        const QueryRow &record)
{
    const QString sql = query.toQuery(this, DocQueryMgr::PresentRecord, source.getDbKind(), query.nSqlMode(), record);
    if (sql.isEmpty()) {
        VxLog::error(QStringLiteral("A record has no statement for its database"));
        return DbService::Failed;
    }
    if (appSetting->isJSONServer() && !source.isLocalDb()) {
        info.pTransXMgr = m_pTransXMgr.get();
        info.atomList.append(QList<RecordFile>());
        for (int field : query.getFieldIndexList()) {
            if (const RecordFileOwner *owner = getBlobUseAtom(field))
                info.atomList.last().append(owner->recordFile());
        }
    }
    CAtom *key = beginsWith(sql, "INSERT") && sql.contains(QLatin1String("[<")) ? getPrefixofAtom(query) : nullptr;
    if (key) {
        const QString prefix = getPrefix(key->getFieldIndex());
        info.dupulicateField = {.fieldValue = key->getContentString(false), .prefix = prefix};
    }
    const QString result = DbHandler(appSetting).executeKey(sql, source, info);
    if (result.isNull())
        return DbService::Failed;
    // The server may have given the record another key.
    if (key && !source.isLocalDb() && !result.isEmpty() && result != DbService::Failed &&
        result != key->getContentString(true)) {
        const CAtom::Stay stay(key);
        key->setContentString(result, true);
        if (!key->hasLeft())
            key->onRunOperate();
    }
    return result;
}

CAtom *DBMaster::getPrefixofAtom(const DocQueryMgr &query) const
{
    QList<int> fields = query.getFieldIndexList();
    if (fields.isEmpty() && m_objDoc) { // old forms have no such list: there the columns name their widgets
        for (const FieldNode *column : query.getSelectFields()) {
            const QString name = column->getLinkedVariables().value(0).remove(u'#');
            if (const CAtom *atom = name.isEmpty() ? nullptr : m_objDoc->getAtomByVaName(name))
                fields.append(atom->getFieldIndex());
        }
    }
    for (int field : std::as_const(fields)) {
        for (CAtom *atom : atomsOfField(field)) {
            const auto *attrib = atom->getAttrib<InputScndAttrib>();
            if (isA(atom, AtomKind::Input) && !atom->getScrollAtom() && attrib && attrib->isAutoInc())
                return atom;
        }
    }
    return nullptr;
}

int DBMaster::saveOrDeleteEx(DocQueryMgr &query, AppSetting *appSetting)
{
    DataSourceInfo *source = appSetting ? appSetting->getDataSourceInfoWithDBIndex(query.getDBIndex()) : nullptr;
    if (!source)
        return -1;
    RequestInfo info = requestInfo();
    if (m_objDoc)
        info.modelTitle = m_objDoc->getFormTitle();
    for (int field : query.getFieldIndexList()) {
        if (getBlobUseAtom(field))
            info.tableName = getDBInfo(DBInfo::Table, field);
    }
    return write(query, *source, appSetting, info, {}) == DbService::Failed ? -1 : 1;
}

// Long texts and bytes

bool DBMaster::hasLongFields() const
{
    for (const TableMaster *table : all<TableMaster>()) {
        if (!table->getTableName().isEmpty() &&
            std::ranges::any_of(table->all<FieldMaster>(), &FieldMaster::isLongField))
            return true;
    }
    return false;
}

void DBMaster::longFieldFailed(const DataSourceInfo &source)
{
    ++m_nFailedLongFields;
    tellNotSaved(source);
}

// The rows of a list

struct DBMaster::RowStatements
{
    QStringList sql;
    QList<QList<RecordFile>> files; // of each statement
};

int DBMaster::saveOrDeleteRows(AppSetting *appSetting, int tableIndex, const ScrollSave &save)
{
    TableMaster *table = getTable(tableIndex);
    if (!table)
        return 0;
    DataSourceInfo *source = appSetting ? appSetting->getDataSourceInfoWithDBIndex(table->getDBIndex()) : nullptr;
    const int mode = table->getInsertMode();
    const bool isOneKind = mode == int(SqlKind::Insert) || mode == int(SqlKind::Delete);
    for (SqlKind kind : {SqlKind::Insert, SqlKind::Update, SqlKind::Delete}) {
        if ((!isOneKind || kind == SqlKind(mode)) && !getSqlManager(kind, tableIndex))
            return -1;
    }
    if (!source || (isOneKind && getSqlManager(SqlKind(mode), tableIndex)->nSqlMode() != mode + 1))
        return -1;

    table->setRealDataPos(save.fieldIndexes);
    RowStatements statements;
    const auto add = [&](SqlKind kind, const QVariantList &row, int rowIndex, bool isWholeRecord) {
        DocQueryMgr &query = *getSqlManager(kind, tableIndex);
        const QString sql = query.toQuery(this, DocQueryMgr::PresentRecord, source->getDbKind(), int(kind) + 1,
                                          {rowIndex, &row, isWholeRecord, save.updateSerialNum});
        if (sql.isEmpty())
            return;
        statements.sql.append(sql);
        statements.files.append(kind == SqlKind::Delete ? QList<RecordFile>() : filesOfRow(query, rowIndex));
    };
    const QList<QVariantList> deleted = save.deletedRows ? *save.deletedRows : QList<QVariantList>();
    if (mode == int(SqlKind::Delete) && !save.deletedRows && !save.rows.isEmpty())
        add(SqlKind::Delete, save.rows[0], 0, true);
    for (int i = 0; i < deleted.size() && mode != int(SqlKind::Insert); ++i) {
        if (!deleted[i].isEmpty() && (isOneKind || flagOf(deleted[i]) == u'D'))
            add(SqlKind::Delete, deleted[i], i, false);
    }
    for (int i = 0; i < save.rows.size() && i <= save.lastRow && mode != int(SqlKind::Delete); ++i) {
        const QChar flag = flagOf(save.rows[i]);
        if (flag == u'I')
            add(SqlKind::Insert, save.rows[i], i, false);
        else if (flag == u'C' && !isOneKind)
            add(SqlKind::Update, save.rows[i], i, false);
    }
    return run(statements, *source, appSetting, table->getTableName()) ? mode : -1;
}

QList<RecordFile> DBMaster::filesOfRow(const DocQueryMgr &query, int row) const
{
    QList<RecordFile> files;
    for (int field : query.getFieldIndexList()) {
        for (const CAtom *atom : atomsOfField(field)) {
            RowScroll *scroll = dynamic_cast<const RecordFileOwner *>(atom) ? atom->getRowScroll() : nullptr;
            const CAtom *copy = scroll ? scroll->findAtom(atom->getProperVar(), row) : nullptr;
            if (const auto *owner = dynamic_cast<const RecordFileOwner *>(copy))
                files.append(owner->recordFile());
        }
    }
    return files;
}

// A server that speaks JSON does all of them or none. Elsewhere each stands for itself, and the others run when one fails.
bool DBMaster::run(const RowStatements &statements, DataSourceInfo &source, AppSetting *appSetting,
                   const QString &tableName) const
{
    if (statements.sql.isEmpty())
        return true;
    RequestInfo info = requestInfo();
    if (appSetting->isJSONServer() && !source.isLocalDb()) {
        info.pTransXMgr = m_pTransXMgr.get();
        info.saRealSQLs = statements.sql;
        info.atomList = statements.files;
        info.tableName = tableName;
        return DbHandler(appSetting).executeKey("multiQurey", source, info) != DbService::Failed;
    }
    bool areSaved = true;
    for (const QString &sql : statements.sql) {
        info.needsRow = source.isLocalDb() && beginsWith(sql, "UPDATE"); // another form may have deleted it
        const QString result = DbHandler(appSetting).executeKey(sql, source, info);
        areSaved = areSaved && result != DbService::Failed && !(info.needsRow && result == DbService::NoRow);
    }
    if (!areSaved)
        tellNotSaved(source);
    return areSaved;
}
