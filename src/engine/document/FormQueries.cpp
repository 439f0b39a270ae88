#include "engine/document/FormQueries.h"

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/database/RemoteDbService.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/structured/StructDataService.h"
#include "engine/document/FormTransaction.h"
#include "engine/document/SpeedLog.h"
#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataTableServer.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"

#include <algorithm>

namespace {

constexpr int failed = -1;

QString plainName(const QString &name)
{
    return QString(name).remove(u' ').toUpper();
}

bool isSelect(const QString &sql)
{
    return sql.trimmed().startsWith(u"SELECT", Qt::CaseInsensitive);
}

} // namespace

ScriptResult FormQueries::raw_UserDefineSql(int propertyId, const CVarArrayX &args, VariantX &value)
{
    enum Member { Run = 225, Modify = 274, Text = 275, RunAndCommit = 763 };
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    value = failed;
    const std::shared_ptr<DocQueryMgr> query = findQuery(plainName(args[1].toStringX()));
    if (!query)
        return ScriptResult::Done;
    switch (propertyId) {
    case Run:
    case RunAndCommit:
        if (run(*query, propertyId == RunAndCommit, args, value) == failed)
            value = failed;
        break;
    case Modify:
        value = int(modify(*query, args));
        break;
    case Text:
        value = textOf(*query);
        break;
    }
    return ScriptResult::Done;
}

std::shared_ptr<DocQueryMgr> FormQueries::findQuery(const QString &name) const
{
    VxLog::info("sqlName : " + name);
    const DBMaster *master = m_document.getDBMaster();
    if (!master || name.isEmpty())
        return nullptr;
    for (const auto &query : master->getAtSqlKindManager(SqlKind::List)) {
        if (query && plainName(query->getText()) == name)
            return query;
    }
    VxLog::info(QStringLiteral("질의문 [%1]이 존재하지 않습니다.").arg(name)); // "there is no such query"
    return nullptr;
}

int FormQueries::run(DocQueryMgr &query, bool commits, const CVarArrayX &args, VariantX &value)
{
    FormTransaction transaction(m_document);
    transaction.QueryTransControl(query);
    const int result = executeQuery(query, args, value);
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (result == failed && m_document.getTransXMgr()) // the server may have undone all that was in there
            table->record().doubtSave();
    }
    const DataSourceInfo *source = query.dataSource();
    if (result == failed && source && g_userWaits && !isSelect(textOf(query))) // a script goes by the answer
        tellNotSaved(*source);
    return result != failed && commits && !transaction.onAutoTransCommit() ? failed : result;
}

// Arguments: the query's name, the variable for its rows, how they are wanted, and whether no row empties the widgets.
int FormQueries::executeQuery(DocQueryMgr &query, const CVarArrayX &args, VariantX &value)
{
    const int count = args.argCount();
    constexpr int text = 0, table = 2;
    const int mode = args[3].toInt();
    auto *output = count >= 2 ? args.output(2) : nullptr;
    if (output) {
        output->clear();
        if (count == 2 || mode != text)
            output->makeVarArray();
        else
            output->setValueWithString("");
        output->setOutputParam(true);
    }

    DBMaster &master = *m_document.getDBMaster();
    std::shared_ptr<VxDataTable> rows;
    int result;
    {
        const SpeedLog log("- [질의실행] DB 검색"); // "query: search"
        result = master.runUserQuery(query.SQLIndex(), rows);
    }
    value = result;
    const int sqlMode = query.nSqlMode();
    if (sqlMode == DocQueryMgr::Select || sqlMode == DocQueryMgr::Procedure || sqlMode == DocQueryMgr::FreeText) {
        if (!rows)
            rows = std::make_shared<VxDataTable>();
        if (result != failed) {
            const SpeedLog log("- [질의실행] 아톰 데이터 출력"); // "query: show the data"
            master.fillQueryDataAtAtom(*rows, query, count == 4 && args[4].toBool());
        }
        if (output && rows->getRowCount() > 0 && (count == 2 || mode >= table || mode < 0)) {
            const auto server = std::make_shared<CDataTableServer>(rows.get(), m_document.isEblSource());
            output->setValueWithCObjectX(server);
            output->setOutputParam(true);
            m_document.addQueryResult(query.SQLIndex(), server);
        }
    }
    query.initModifyQuery();
    return result;
}

// Arguments: the query's name, which part of it, whether the text is added to that, the text.
bool FormQueries::modify(const DocQueryMgr &query, const CVarArrayX &args)
{
    constexpr int wholeText = 1341, firstPart = 1103;
    const int part = args.argCount() < 2            ? 0
                     : args[2].toInt() == wholeText ? int(DocQueryMgr::Whole)
                                                    : args[2].toInt() - firstPart;
    return m_document.getDBMaster()->modifyUserQuery(query.SQLIndex(), part, args[3].toInt() != 0, args[4].toStringX());
}

QString FormQueries::textOf(DocQueryMgr &query) const
{
    const DataSourceInfo *source = query.dataSource();
    return query.toQuery(m_document.getDBMaster(), DocQueryMgr::PresentRecord, source ? source->getDbKind() : 0);
}

ScriptResult FormQueries::raw_StructDataQuery(const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    value = failed;
    const QString name = StringLib::trimAll(args[1].toStringX().toUpper());
    StructDataService service(m_document.getDBMaster());
    const VariantX result = service.execute(m_document.getStructDataManager(), name);
    if (result.type() != VariantX::Empty)
        value = result;
    if (service.getRetainedService())
        m_retainedStructServices[name] = service.getRetainedService();
    return ScriptResult::Done;
}

void FormQueries::releaseRetainedStructServices()
{
    m_retainedStructServices.clear();
}

void FormQueries::closeDBCursor()
{
    AppSetting *setting = m_document.appSetting();
    if (!setting)
        return;
    DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(1);
    if ((!source || source->isLocalDb()) && RemoteDbService::hasCursor(m_document.modelUID())) {
        for (const auto &other : setting->getDataSourceInfoList()) { // a server closes those of all its databases
            if (other && !other->isLocalDb())
                source = other.get();
        }
    }
    if (source)
        DbHandler(setting).closeCursor(*source, RequestInfo(m_document.modelUID(), m_document.getFormTitle()));
}
