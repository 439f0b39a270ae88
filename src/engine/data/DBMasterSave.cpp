// How a form writes records.

#include "engine/app/AppSetting.h"
#include "engine/data/CTransXMgr.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataSourceInfo.h"
#include "engine/data/DbHandler.h"
#include "engine/data/DocQueryMgr.h"
#include "engine/data/TableMaster.h"
#include "engine/document/AtomKind.h"
#include "engine/document/RowScroll.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/InputScndAttrib.h"
#include "foundation/Kiss.h"
#include "foundation/StringLib.h"
#include "foundation/VxLog.h"
#include "platform/Alert.h"
#include "platform/Bundle.h"

#include <algorithm>

namespace {

const QString g_failed = QStringLiteral("-1"); // the answer to a statement that changed nothing

bool isInsert(const QString &sql)
{
    return sql.trimmed().startsWith(QLatin1String("INSERT"), Qt::CaseInsensitive);
}

// Servers and their services tell what went wrong themselves.
void tellNotSaved(const DataSourceInfo &source)
{
    const QString text = plat::Bundle::text("Change not saved");
    const plat::Alert *shown = plat::shownAlert();
    if (source.isLocalDb() && !(shown && shown->text == text))
        plat::show({.title = plat::Bundle::text("Notice"), .text = text, .buttons = {plat::Bundle::text("OK")}});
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
        return g_failed;
    }
    if (!source->isLocalDb())
        return write(*query, *source, appSetting, table->getTableName());

    // No server looks after the file of this device: others may have taken the new key, or deleted the record.
    QString result = mode == int(SqlKind::Insert) ? insertHere(*table, *query, *source, appSetting)
                                                  : write(*query, *source, appSetting, "");
    DocQueryMgr *insert = getSqlManager(SqlKind::Insert, tableIndex);
    if (mode == int(SqlKind::Update) && insert && result != g_failed && countHere(*table, *source, appSetting) == 0)
        result = write(*insert, *source, appSetting, "");
    if (result == g_failed) {
        tellNotSaved(*source);
        return result;
    }
    if (mode == int(SqlKind::Insert)) // it stays, even if another table of the form refuses its part
        setInsertMode(int(SqlKind::Update), tableIndex);
    return ""; // the input shows the key already
}

// Raises the key as a server does, until no other record has it.
QString DBMaster::insertHere(const TableMaster &table, DocQueryMgr &query, DataSourceInfo &source,
                             AppSetting *appSetting)
{
    constexpr int mostTries = 1000;
    CAtom *key = getPrefixofAtom(query);
    if (!key || !StringLib::isNumber(key->getContentString(false)))
        return write(query, source, appSetting, "");
    const CAtom::Stay stay(key);
    for (int i = 0; i < mostTries; ++i) {
        if (countHere(table, source, appSetting) <= 0) {
            const QString result = write(query, source, appSetting, "");
            if (result != g_failed || countHere(table, source, appSetting) <= 0)
                return result;
        }
        const QString number = key->getContentString(false);
        const QString next = QString::number(number.toLongLong() + 1).rightJustified(number.size(), u'0');
        key->setContentString(next, true);
        if (key->hasLeft() || key->getContentString(false) != next)
            return g_failed;
        key->onRunOperate(0, 1, true);
    }
    return g_failed;
}

// The records that have the form's key; -1: the table has no key.
int DBMaster::countHere(const TableMaster &table, DataSourceInfo &source, AppSetting *appSetting) const
{
    const QString key = table.getKeyFilter(source.getDbKind());
    if (key.isEmpty())
        return -1;
    const QString sql = QStringLiteral("SELECT COUNT(*) FROM ") + table.getTableName() + " WHERE " + key;
    return Kiss::toInt32(DbHandler(appSetting).openScalar(sql, source, requestInfo()), -1);
}

QString DBMaster::write(DocQueryMgr &query, DataSourceInfo &source, AppSetting *appSetting, const QString &tableName)
{
    const QString sql = query.toQuery(this, DocQueryMgr::PresentRecord, source.getDbKind());
    if (sql.isEmpty()) {
        VxLog::error(QStringLiteral("A record has no statement for its database"));
        return g_failed;
    }
    RequestInfo info = requestInfo();
    if (appSetting->isJSONServer() && !source.isLocalDb()) {
        info.pTransXMgr = m_pTransXMgr.get();
        info.tableName = tableName;
        info.atomList.append(QList<RecordFile>());
        for (int field : query.getFieldIndexList()) {
            if (const RecordFileOwner *owner = getBlobUseAtom(field))
                info.atomList.last().append(owner->recordFile());
        }
    }
    CAtom *key = isInsert(sql) && sql.contains(QLatin1String("[<")) ? getPrefixofAtom(query) : nullptr;
    if (key) {
        const QString prefix = getPrefix(key->getFieldIndex());
        info.dupulicateField = {.fieldValue = key->getContentString(false), .prefix = prefix};
    }
    const QString result = DbHandler(appSetting).executeKey(sql, source, info);
    if (result.isNull())
        return g_failed;
    // The server may have given the record another key.
    if (key && !source.isLocalDb() && !result.isEmpty() && result != g_failed &&
        result != key->getContentString(true)) {
        const CAtom::Stay stay(key);
        key->setContentString(result, true);
        if (!key->hasLeft())
            key->onRunOperate(0, 1, true);
    }
    return result;
}

CAtom *DBMaster::getPrefixofAtom(const DocQueryMgr &query) const
{
    for (int field : query.getFieldIndexList()) {
        for (CAtom *atom : atomsOfField(field)) {
            const auto *attrib = atom->getAttrib<InputScndAttrib>();
            if (isAtomKind(atom, "Input") && !atom->getScrollAtom() && attrib && attrib->isAutoInc())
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
    QString tableName;
    for (int field : query.getFieldIndexList()) {
        if (getBlobUseAtom(field))
            tableName = getDBInfo(1, field);
    }
    return write(query, *source, appSetting, tableName) == g_failed ? -1 : 1;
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
    if (!source)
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
            const int columns = scroll ? scroll->getColumnCount() : 0;
            CAtom *copy = !scroll
                              ? nullptr
                              : scroll->getAtomAtRowIndex(columns > 0 ? row / columns : 0,
                                                          columns > 0 ? row % columns : row, atom->getScrollIndex());
            if (copy)
                copy->setRowIndex(row);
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
        return DbHandler(appSetting).executeKey("multiQurey", source, info) != g_failed;
    }
    bool areSaved = true;
    for (const QString &sql : statements.sql)
        areSaved = DbHandler(appSetting).executeKey(sql, source, info) != g_failed && areSaved;
    if (!areSaved)
        tellNotSaved(source);
    return areSaved;
}
