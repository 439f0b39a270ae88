// How a form reads records and runs its queries.

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/ListQuery.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/DataList.h"
#include "engine/roles/QueryReceiver.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/ScriptError.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/io/Base64.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VariantX.h"
#include "foundation/values/VxDataTable.h"
#include "foundation/values/WholeNumber.h"

#include <QSet>

namespace {

QString textAt(const VxDataTable &table, int row, int column)
{
    return StringLib::nonString(table.getAtRowIndex(row, column));
}

DocQueryMgr *scrollQuery(const DBMaster &master, const CAtom *atom)
{
    const CAtom *scroll = atom ? atom->getScrollAtom() : nullptr;
    return scroll ? master.getSqlManager(SqlKind::Load, scroll->getSqlIndex()) : nullptr;
}

// The widgets outside lists that can show a file. One that holds a text at present carries none.
QList<RecordFileOwner *> fileOwners(const QList<CAtom *> &atoms)
{
    QList<RecordFileOwner *> owners;
    for (CAtom *atom : atoms) {
        auto *owner = dynamic_cast<RecordFileOwner *>(atom);
        if (owner && !atom->getScrollAtom())
            owners.append(owner);
    }
    return owners;
}

void fillCells(RowScroll &scroll, const QString &name, const VxDataTable &table, int column)
{
    for (int row = 0; row < table.getRowCount(); ++row) {
        scroll.addScrollRow(row);
        scroll.setContentString(textAt(table, row, column), name, row);
    }
}

// For a widget whose field has just got its value. False: its file is still to be fetched.
bool showValue(CAtom &atom, const VxDataTable &table, int column)
{
    if (isA(&atom, AtomKind::Input))
        atom.onRunOperate();
    if (auto *receiver = dynamic_cast<QueryReceiver *>(&atom))
        receiver->setBufferData(table, column);
    auto *file = dynamic_cast<RecordFileOwner *>(&atom);
    const bool lacksFile = file && textAt(table, 0, column).isEmpty();
    if (lacksFile)
        file->setFileData({}); // else the widget would show the file of the record before
    atom.refresh();
    return !lacksFile;
}

} // namespace

AppSetting *DBMaster::appSetting() const
{
    return m_objDoc ? m_objDoc->appSetting() : nullptr;
}

RequestInfo DBMaster::requestInfo() const
{
    return RequestInfo(m_objDoc ? m_objDoc->modelUID() : "", "modelTitle", "atomVar");
}

RequestInfo DBMaster::lookupInfo() const
{
    RequestInfo info = requestInfo();
    if (appSetting())
        appSetting()->getQueryInfoModelTitle(info.modelTitle, info.atomVar, info.eventName);
    return info;
}

// One record

int DBMaster::loadData(int dbIndex, int sqlIndex, int operation)
{
    DocQueryMgr *query = getSqlManager(SqlKind::Load, sqlIndex);
    DataSourceInfo *source = appSetting() ? appSetting()->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
    const bool isQuestion = operation == RecordOperation::Find;
    const int record = isQuestion ? int(RecordOperation::Load) : operation;
    const QString sql = query && source ? query->toQuery(this, record, source->getDbKind()) : "";
    if (sql.isEmpty()) {
        VxLog::info(NoStatementLine);
        return 0;
    }
    const std::optional<Found> found = std::exchange(m_found, std::nullopt);
    // The answer to a question serves only the load right behind it: a save may change the record later.
    const auto row = !isQuestion && found && found->sql == sql
                         ? std::optional(found->row)
                         : DbHandler(appSetting()).openRow(sql, *source, lookupInfo());
    if (!row)
        return -1;
    if (isQuestion)
        m_found = {sql, *row};
    if (row->isEmpty() || isQuestion)
        return !row->isEmpty();
    fillRow(*row, *query, DbHandler(appSetting()).speaksJson(*source));
    const QList<int> &fields = query->getFieldIndexList();
    for (int column = 0; column < qMin(fields.size(), row->size()); ++column)
        setLoaded((*row)[column], fields[column]);
    return 1;
}

// The database may keep numbers and dates in another form than they were sent, but not texts. It may fill in empty ones:
// only where no text was sent at all must there be none.
bool DBMaster::hasFoundSent(const CAtom &key) const
{
    const DocQueryMgr *query = getSqlManager(SqlKind::Load, key.getSqlIndex());
    if (!query || !m_found)
        return false;
    const QList<int> &fields = query->getFieldIndexList();
    bool wasEmpty = true, isEmpty = true;
    for (int column = 0; column < qMin(fields.size(), m_found->row.size()); ++column) {
        const FieldMaster *field = getField(fields[column]);
        const auto *record = field ? dynamic_cast<const InputScndAttrib *>(field->getAttrib()) : nullptr;
        if (!record || !record->isCharType() || record->getType() == InputScndAttrib::DateTime ||
            record->isLoadField() || !fileOwners(atomsOfField(fields[column])).isEmpty())
            continue;
        const QString sent = field->sentText(globalInfo()).trimmed(), stored = m_found->row[column].trimmed();
        if (!sent.isEmpty() && sent != stored)
            return false;
        wasEmpty = wasEmpty && sent.isEmpty();
        isEmpty = isEmpty && stored.isEmpty();
    }
    return !wasEmpty || isEmpty;
}

// `hasFiles`: a file comes with the other values, as Base64. Else its widget fetches it.
void DBMaster::fillRow(const QStringList &cells, const DocQueryMgr &query, bool hasFiles)
{
    const QList<int> &fields = query.getFieldIndexList();
    for (int i = 0; i < qMin(cells.size(), fields.size()); ++i) {
        const QString &cell = cells[i];
        RecordFileOwner *owner = hasFiles ? fileOwners(atomsOfField(fields[i])).value(0) : nullptr;
        if (owner)
            owner->setImageOrgURL(""); // that of the record before
        const auto *atom = dynamic_cast<const CAtom *>(owner);
        if (!owner || (isA(atom, AtomKind::Scan) && atom->getAttrib()->isCharType())) {
            setFieldValue(cell, fields[i]);
            const bool isCut = owner && atom->getContentString(true) != cell; // a file needs more room than a text
            if (!isCut || !StringLib::isBase64String(cell))
                continue;
        }
        owner->setFileData(StringLib::isBase64String(cell) ? Base64::dataWithBase64String(cell) : QByteArray());
        owner->fileLoaded();
        if (owner->createThumbnail() && i + 1 < cells.size())
            owner->setImageOrgURL(cells[++i]);
    }
}

RecordFileOwner *DBMaster::getBlobUseAtom(int fieldIndex) const
{
    const QList<RecordFileOwner *> owners = fileOwners(atomsOfField(fieldIndex));
    const auto carrier = std::ranges::find_if(owners, &RecordFileOwner::carriesFile);
    return carrier == owners.end() ? nullptr : *carrier;
}

// The rows of a list

std::shared_ptr<VxDataTable> DBMaster::loadScrollData(int sqlIndex, DataSourceInfo *source, int operation,
                                                      const QString &where)
{
    DocQueryMgr *query = getSqlManager(SqlKind::Load, sqlIndex);
    const QString sql = query && source ? query->toQueryWhere(this, operation, source->getDbKind(), where) : "";
    if (sql.isEmpty()) {
        VxLog::info(QStringLiteral("(ScrollData)작업을 수행할 질의문이 없습니다."));
        return nullptr;
    }
    const auto table = DbHandler(appSetting()).openDataTable(sql, *source, requestInfo());
    if (!table)
        VxLog::info(QStringLiteral("(ScrollData)데이터를 가져오는데 실패 했습니다.")); // "could not fetch the data"
    return table;
}

QString DBMaster::getScrollWhereStatement(CAtom *atom) const
{
    DocQueryMgr *query = scrollQuery(*this, atom);
    return query ? query->makeScrollWhereStatement(const_cast<DBMaster *>(this)) : "";
}

QString DBMaster::getScrollTableStatement(CAtom *atom) const
{
    const DocQueryMgr *query = scrollQuery(*this, atom);
    return query ? query->getSelectFromQuery() : "";
}

QString DBMaster::getScrollGroupByStatement(CAtom *atom) const
{
    const DocQueryMgr *query = scrollQuery(*this, atom);
    return query ? query->getGroupByQuery() : "";
}

QString DBMaster::getScrollOrderByStatement(CAtom *atom) const
{
    const DocQueryMgr *query = scrollQuery(*this, atom);
    return query ? query->exchangeRealTable(query->getOrderByQuery()) : "";
}

// The queries that scripts run

int DBMaster::runUserQuery(int sqlIndex, std::shared_ptr<VxDataTable> &table)
{
    DocQueryMgr *query = getSqlManager(SqlKind::List, sqlIndex);
    if (!query)
        return 1;
    switch (query->nSqlMode()) {
    case DocQueryMgr::Select:
    case DocQueryMgr::FreeText:
        return loadDataEx(*query, table);
    case DocQueryMgr::Procedure:
        return callProcedure(*query, table);
    default:
        return saveOrDeleteEx(*query);
    }
}

int DBMaster::loadDataEx(DocQueryMgr &query, std::shared_ptr<VxDataTable> &table)
{
    DataSourceInfo *source = query.dataSource();
    const QString sql = source ? query.toQuery(this, DocQueryMgr::PresentRecord, source->getDbKind()) : "";
    if (sql.isEmpty())
        return -1;
    const auto result = DbHandler(appSetting()).openDataTable(sql, *source, lookupInfo());
    if (!result)
        return -1;
    if (result->getRowCount() == 0)
        return 0;
    table = result;
    return 1;
}

int DBMaster::callProcedure(DocQueryMgr &query, std::shared_ptr<VxDataTable> &table)
{
    constexpr int ownerKind = 1; // the database that finds a procedure by its owner
    DataSourceInfo *source = query.dataSource();
    if (!source)
        return -1;
    QList<ProcedureParam> params = query.createParamList(this, source->getDbKind());
    const bool needsOwner = !appSetting()->isJSONServer() && source->getDbKind() == ownerKind;
    const QString name = (needsOwner ? source->owner() : "") + query.getProcName();
    const auto result = DbHandler(appSetting()).procedure(name, params, *source, lookupInfo());
    if (!result)
        return 0;
    table = result;
    query.setOutParameter(this, params);
    return result->getRowCount() > 0;
}

bool DBMaster::modifyUserQuery(int sqlIndex, int part, bool append, const QString &statement)
{
    if (statement.isEmpty())
        return false;
    DocQueryMgr *query = getSqlManager(SqlKind::List, sqlIndex);
    if (!query)
        throw ScriptError("");
    if (query->nSqlMode() != DocQueryMgr::Select || part != DocQueryMgr::Values)
        query->setModifyPartSQL(part, append, query->aliased(sealedOddLetters(statement)));
    return true;
}

// The results of queries

void DBMaster::fillQueryDataAtAtom(const VxDataTable &table, const DocQueryMgr &query, bool clear)
{
    if (query.nSqlMode() != DocQueryMgr::Select || (!clear && table.getRowCount() == 0))
        return;
    const QList<int> fields = query.getFieldIndexList();
    QSet<CAtom *> scrolls;
    QList<CAtom *> cells;
    QList<CAtom *> files; // widgets whose files the query has not brought
    for (int column = 0; column < fields.size(); ++column) {
        for (CAtom *atom : atomsOfField(fields[column])) {
            if (atom->hasLeft())
                continue;
            if (CAtom *scroll = atom->getScrollAtom()) {
                if (!scrolls.contains(scroll))
                    scroll->clearContent(true, false);
                scrolls.insert(scroll);
                fillCells(*scroll->asRowScroll(), atom->getProperVar(), table, column);
                cells.append(atom);
            } else {
                setFieldValue(textAt(table, 0, column), fields[column]);
                if (!showValue(*atom, table, column))
                    files.append(atom);
            }
        }
    }
    for (CAtom *atom : files) { // some databases give them only one by one, for the key that stands in the form now
        if (!atom->hasLeft())
            atom->loadEnding();
    }
    for (CAtom *scroll : scrolls)
        scroll->asRowScroll()->setFillQueryMode();
    for (CAtom *atom : cells) {
        if (!atom->hasLeft())
            atom->onRunOperate(FormulaRun::OutsideList); // in all rows
    }
    fillQueryDataAtScriptSymbol(table, query);
    fillQueryDataAtBrowse(table, query);
    fillQueryDataAtCalendar(table, query);
}

void DBMaster::fillQueryDataAtScriptSymbol(const VxDataTable &table, const DocQueryMgr &query)
{
    if (!m_objDoc)
        return;
    int column = 0;
    for (const FieldNode *field : query.getSelectFields()) {
        const QString text = textAt(table, 0, column++);
        for (QString variable : field->getLinkedVariables()) {
            const int symbol = m_scriptVarMap.lookup(variable.remove(u'#'));
            if (symbol == -1) {
                if (globalInfo() && globalInfo()->containsGlobalInfo(variable))
                    globalInfo()->addGlobalInfo(variable, text);
                continue;
            }
            const int type = m_objDoc->getSymbolType(symbol);
            m_objDoc->setSymbolValue(type == VariantX::Double    ? VariantX(Kiss::toDouble(text))
                                     : type == VariantX::Integer ? wholeNumber(text)
                                                                 : VariantX(text),
                                     symbol);
        }
    }
}

void DBMaster::fillQueryDataAtBrowse(const VxDataTable &table, const DocQueryMgr &query)
{
    const std::vector<const FieldNode *> fields = query.getSelectFields();
    QList<CAtom *> lists;
    for (const QString &item : query.getLinkedItems()) {
        const auto field = std::ranges::find_if(fields, [&item](const FieldNode *one) {
            return item.contains(u'.') &&
                   QStringList(one->getLinkedVariables()).replaceInStrings("#", "").contains(item);
        });
        CAtom *atom = field != fields.end() && m_objDoc ? m_objDoc->getAtomFromName(item.section(u'.', 0, 0)) : nullptr;
        auto *receiver = isExactly(atom, AtomKind::ReportBrowse) ? dynamic_cast<QueryReceiver *>(atom) : nullptr;
        if (!receiver)
            continue;
        if (!lists.contains(atom)) {
            lists.append(atom);
            receiver->clear();
        }
        receiver->addColumnList(table.getColumn(int(field - fields.begin())), item.section(u'.', 1));
    }
    for (CAtom *atom : lists) {
        if (DataList *list = atom->asDataList())
            list->reloadDataTable();
    }
}

void DBMaster::fillQueryDataAtCalendar(const VxDataTable &table, const DocQueryMgr &query)
{
    for (const FieldNode *field : query.getSelectFields()) {
        const QString variable = field->getLinkedVariables().value(0).remove(u'#');
        CAtom *atom =
            variable.contains(u'.') && m_objDoc ? m_objDoc->getAtomFromName(variable.section(u'.', 0, 0)) : nullptr;
        auto *calendar = isExactly(atom, AtomKind::Calendar) ? dynamic_cast<QueryReceiver *>(atom) : nullptr;
        if (!calendar)
            continue;
        calendar->fillQueryDataExecute(table);
        return;
    }
}
