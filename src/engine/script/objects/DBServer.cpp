#include "engine/script/objects/DBServer.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/DbLib.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/script/objects/RSetMasterX.h"
#include "engine/script/objects/RSetServer.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"

#include <QRegularExpression>

#include <algorithm>

namespace {

enum Transaction { Begin = 227, Commit = 228, RollBack = 229 };

// Whether the statement answers with rows. What it does counts, not the words in its texts.
bool isQuery(const QString &sql)
{
    const QString upper = sql.toUpper();
    const auto begins = [&upper](const char *word) { return upper.startsWith(QLatin1String(word)); };
    const auto contains = [&upper](const char *word) { return upper.contains(QLatin1String(word)); };
    const auto commands = {"INSERT", "UPDATE", "DELETE", "REPLACE", "CREATE", "ALTER", "DROP"};
    const auto queries = {"SELECT", "CALL", "EXEC"};
    return std::none_of(commands.begin(), commands.end(), begins) &&
           std::any_of(queries.begin(), queries.end(), contains);
}

// Tables and fields are named by scripts: a name must not bring along SQL of its own.
bool isName(const QString &text)
{
    static const QRegularExpression s_name(R"(^(?:(?:[\w$#@]+|\[[\w$#@ ]+\]|"[\w$#@ ]+"|`[\w$#@ ]+`)(?:\.+|$))+$)",
                                           QRegularExpression::UseUnicodePropertiesOption);
    return s_name.match(text).hasMatch();
}

} // namespace

DBServer::DBServer(CScriptDoc *document) : m_pDoc(document) {}

DBServer::~DBServer() = default;

void DBServer::setDatabase(const std::shared_ptr<DataSourceInfo> &dataSource)
{
    m_pDatasourceInfo = dataSource;
}

RequestInfo DBServer::requestInfo(CScriptDoc *document, const QString &atomVar)
{
    auto *form = dynamic_cast<VudirERer *>(document);
    if (!form)
        return RequestInfo({}, {}, atomVar);
    const FrameAttrib *frame = form->getFrameAttrib();
    return RequestInfo(form->modelUID(), frame ? frame->title() : QString(), atomVar);
}

bool DBServer::isValidServer()
{
    return m_pDatasourceInfo != nullptr;
}

ScriptResult DBServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    const std::shared_ptr<DataSourceInfo> source = m_pDatasourceInfo; // the action may close this object
    switch (propertyId) {
    case 10: // search
        return source ? raw_Search(args, value) : ScriptResult::Done;
    case 11: // run a statement
        return source ? raw_ExecuteSQL(args, value) : ScriptResult::Done;
    case 13:
        return raw_TransXAction(Begin, args, value);
    case 14:
        return raw_TransXAction(Commit, args, value);
    case 15:
        return raw_TransXAction(RollBack, args, value);
    case 16: // close
        m_pDatasourceInfo.reset();
        return ScriptResult::Done;
    case 33: // read or write a picture
        value = 0;
        return source ? raw_Image(args, value) : ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

AppSetting *DBServer::appSetting() const
{
    return m_pDoc ? m_pDoc->appSetting() : nullptr;
}

// The script's statement in the dialect of the data source.
QString DBServer::statement(const VariantX &argument) const
{
    const QString sql = argument.toStringX().trimmed();
    return DbLib::isCommonSql(sql) ? DbLib::getDbmsQuery(sql, *m_pDatasourceInfo, appSetting()) : sql;
}

ScriptResult DBServer::raw_Search(const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(nullptr);
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    int pageSize = args.argCount() >= 2 ? args[2].toInt() : 512;
    if (args[2].toStringX() == QLatin1String("TEXT"))
        pageSize = RSetMasterX::SingleValue;
    const auto rows = std::make_shared<RSetServer>();
    if (rows->openX(m_pDatasourceInfo.get(), statement(args[1]), pageSize, appSetting()))
        value.setValueWithCObjectX(rows);
    return ScriptResult::Done;
}

// Arguments: the statement, the variable for the rows of a query, and how they are wanted.
ScriptResult DBServer::raw_ExecuteSQL(const CVarArrayX &args, VariantX &value)
{
    enum { Text = 0, Nothing = 1 };
    value = 0;
    const int count = args.argCount();
    if (count < 1)
        return ScriptResult::BadArguments;
    if (args[1].toStringX().trimmed().size() < 6)
        return ScriptResult::Done;
    const int mode = count >= 3 ? args[3].toInt() : -1;
    auto *output = count >= 2 ? args.output(2) : nullptr;
    if (output) {
        if (mode == Text)
            *output = QString();
        else
            *output = VariantX(VxDataTable());
        output->setOutputParam(true);
    }

    const bool hasRows = isQuery(args[1].toStringX().trimmed());
    const QString sql = statement(args[1]);
    if (!hasRows) {
        value = executeCommand(sql);
        return ScriptResult::Done;
    }
    RSetMasterX rows;
    rows.openX(m_pDatasourceInfo.get(), sql, 0, appSetting());
    value = rows.getDataTable() != nullptr;
    if (!output || mode == Text)
        return ScriptResult::Done;
    output->clear();
    if (mode != Nothing)
        output->setValueWithCObjectX(
            std::make_shared<CDataTableServer>(rows.getDataTable(), m_pDoc && m_pDoc->isEblSource()));
    output->setOutputParam(true);
    return ScriptResult::Done;
}

bool DBServer::executeCommand(const QString &sql)
{
    const RequestInfo info = requestInfo(m_pDoc.get(), "atomVar");
    DbHandler handler(appSetting());
    if (!handler.speaksJson(*m_pDatasourceInfo))
        return handler.execute(sql, *m_pDatasourceInfo, info);
    return !sql.isEmpty() && handler.executeKey(sql, *m_pDatasourceInfo, info) != QLatin1String("-1");
}

ScriptResult DBServer::raw_TransXAction(int propertyId, const CVarArrayX &, VariantX &)
{
    AppSetting *setting = appSetting();
    if (!m_pDatasourceInfo || !setting || m_pDatasourceInfo->isLocalDb()) // a file commits each statement by itself
        return ScriptResult::Done;
    DataSourceInfo *ofApp = setting->getDataSourceInfoWithDBIndex(m_pDatasourceInfo->getDbIndex());
    DataSourceInfo &target = ofApp ? *ofApp : *m_pDatasourceInfo;
    const auto send = [&](const QString &text) {
        return DbHandler(setting).executeTransactionService(text, target, requestInfo(m_pDoc.get(), ""));
    };
    if (!setting->isJSONServer()) {
        if (propertyId == Begin)
            send("TransactionBegin");
        else if (propertyId == RollBack || !send("TransactionCommit")) // the server may still hold it open
            send("TransactionRollback");
    } else if (propertyId == Begin) {
        if (m_pDatasourceInfo->getTransactionStatus() != TransactionX::Started) // a second begin would leave one open
            m_pDatasourceInfo->beginTrans();
    } else {
        if (propertyId == Commit && m_pDatasourceInfo->commitTrans() && !send("COMMIT"))
            m_pDatasourceInfo->startTrans(); // the server may still hold it open
        if (m_pDatasourceInfo->rollBackTrans())
            send("ROLLBACK");
        m_pDatasourceInfo->endTrans();
    }
    return ScriptResult::Done;
}

// Arguments: write or read, table, field, condition, and the image to write.
ScriptResult DBServer::raw_Image(const CVarArrayX &args, VariantX &value)
{
    enum { Write = 1011 };
    const int count = args.argCount();
    if (count < 1)
        return ScriptResult::BadArguments;
    const QString table = args[2].toStringX().trimmed();
    const QString field = args[3].toStringX().trimmed();
    const QString condition = args[4].toStringX();
    const bool hasCondition = !condition.trimmed().isEmpty();
    if (!isName(table) || !isName(field))
        return ScriptResult::Done;

    DataSourceInfo &source = *m_pDatasourceInfo;
    if (args[1].toInt() != Write) {
        value.setValueWithCObjectX(nullptr);
        const QByteArray bytes = DbLib::getBlob(field, table, hasCondition ? condition : "1=1", source, appSetting());
        if (bytes.isNull())
            return ScriptResult::Done;
        const auto image = std::make_shared<ImageServer>();
        image->setLongBinary(bytes);
        value.setValueWithCObjectX(image);
        return ScriptResult::Done;
    }

    if (count < 5)
        return ScriptResult::BadArguments;
    const auto *image = args[5].objectAs<ImageServer>();
    if (!image || image->getLongBinary().isEmpty() || !hasCondition) // the image would go to every record
        return ScriptResult::Done;
    RequestInfo info = requestInfo(m_pDoc.get(), "atomVar");
    if (AppSetting *setting = appSetting())
        setting->getQueryInfoModelTitle(info.modelTitle, info.atomVar, info.eventName);
    value = DbHandler(appSetting())
                .executeBlob(image->getLongBinary(), "InputImageAtom", "Image", source.getDbIndex(), table, field,
                             condition, source, info);
    return ScriptResult::Done;
}
