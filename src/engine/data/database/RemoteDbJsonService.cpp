#include "engine/data/database/RemoteDbJsonService.h"

#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/ProcedureParamInfo.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/document/RecordSave.h"
#include "foundation/io/Base64.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include <algorithm>

namespace {

const QString g_newKey = QStringLiteral("_CheckDuplicate_");
const QString g_returnValue = QStringLiteral("@RETURN_VALUE");

// What a statement does, by its first word.
QString eventType(const QString &sql)
{
    static const QMap<QString, QString> s_types{{"INSERT", "C"}, {"SELECT", "R"}, {"UPDATE", "U"},
                                                {"DELETE", "D"}, {"CALL", "P"},   {"SHOW", "R"}};
    return s_types.value(sql.section(u' ', 0, 0).toUpper(), "E");
}

QString jsonText(const QJsonObject &object)
{
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

QString requestText(const DataSourceInfo &source, const QJsonArray &queries, const QJsonArray &oldFiles = {})
{
    QJsonObject request{{"ModuleKey", source.getModuleKey()}, {"Querys", queries}};
    if (!oldFiles.isEmpty())
        request["OldFile"] = oldFiles;
    return jsonText(request);
}

// What the server does with a widget's file. `number` is that of the part in which it travels.
QJsonObject fileDescription(const RecordFile &file, qsizetype number)
{
    QJsonObject description{{"FileKey", QJsonArray{QString::number(number)}}, {"FileSaveType", "BLOB"}};
    if (file.thumbnail.isValid()) {
        description["FileSaveType"] = "THUMBNAIL";
        description["ImgWidth"] = QString::number(file.thumbnail.width());
        description["ImgHeight"] = QString::number(file.thumbnail.height());
        description["Path"] = "";
    }
    return description;
}

QString textOf(const QJsonValue &value, bool isExact = false)
{
    switch (value.type()) {
    case QJsonValue::Bool:
        return value.toBool() ? "1" : "0";
    case QJsonValue::Double: {
        const QVariant number = value.toVariant(); // whole numbers keep all their digits
        if (number.typeId() != QMetaType::Double)
            return number.toString();
        return isExact ? Kiss::allDigits(number.toDouble()) : Kiss::doubleToString(number.toDouble());
    }
    case QJsonValue::String:
        return value.toString();
    case QJsonValue::Array:
        return QString::fromUtf8(QJsonDocument(value.toArray()).toJson(QJsonDocument::Compact));
    case QJsonValue::Object:
        return jsonText(value.toObject());
    default:
        return "";
    }
}

QStringList textsOf(const QJsonValue &values, bool isExact = false)
{
    QStringList texts;
    for (const QJsonValue value : values.toArray())
        texts.append(textOf(value, isExact));
    return texts;
}

QString joined(const QJsonValue &names)
{
    return textsOf(names).join(u';');
}

std::optional<QJsonObject> parsed(const QString &reply)
{
    if (reply.isNull())
        return std::nullopt; // the user has been told
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(reply.toUtf8(), &error);
    if (error.error == QJsonParseError::NoError)
        return document.object();
    VxLog::error("Error parsing JSON: " + error.errorString());
    return std::nullopt;
}

std::shared_ptr<VxDataTable> tableOf(const QJsonObject &reply, bool isExact = false)
{
    auto table = std::make_shared<VxDataTable>();
    for (const QJsonValue row : reply["RESULT_DATA"].toArray())
        table->addRow(textsOf(row, isExact));
    table->setColumnNames(joined(reply["RESULT_COLUMN_NAME"]));
    table->setColumnTypes(joined(reply["RESULT_COLUMN_TYPE"]));
    table->setColumnCount(int(table->columnNameList().size()));
    return table;
}

// The statements of one request and the files that travel with them.
struct Parcel
{
    QJsonArray queries;
    QJsonArray oldFiles; // stored pictures that are replaced
    QStringList names;
    QByteArrayList files; // a widget without file has its place too

    void add(const QString &sql, const QList<RecordFile> &recordFiles, const RequestInfo &info,
             const DataSourceInfo &source)
    {
        const QString type = eventType(sql);
        QJsonObject query{{"EventType", type}, {"Query", sql}};
        if (const std::optional<DupulicateField> &key = info.dupulicateField) {
            query["Query"] = MarkedKey(*key, source).replaced(sql, "?");
            query["AtomList"] = QJsonArray{g_newKey};
            query["DataList"] = QJsonObject{{g_newKey, key->fieldValue}};
            query["PrefixSize"] = key->prefix.size();
        }
        const QJsonObject fileField = type == QLatin1String("D") ? QJsonObject() : addFiles(recordFiles);
        if (!fileField.isEmpty()) {
            query["TableName"] = info.tableName;
            query["FileField"] = fileField;
        }
        queries.append(query);
    }

private:
    QJsonObject addFiles(const QList<RecordFile> &recordFiles)
    {
        QJsonObject descriptions;
        for (const RecordFile &file : recordFiles) {
            if (!file.bytes.isEmpty())
                descriptions[file.name] = fileDescription(file, files.size());
            if (!file.replaces.isEmpty())
                oldFiles.append(file.replaces);
            names.append(file.bytes.isEmpty() ? QString("") : file.name);
            files.append(file.bytes);
        }
        return descriptions;
    }
};

bool isIn(const ProcedureParam &param)
{
    return param.direction == ProcedureParam::In || param.direction == ProcedureParam::InOut;
}

bool isOut(const ProcedureParam &param)
{
    return param.direction == ProcedureParam::Out || param.direction == ProcedureParam::InOut ||
           param.name == g_returnValue;
}

QString callText(const QString &name, qsizetype paramCount, bool isFunction, const DataSourceInfo &source)
{
    const QString marks = QStringList(paramCount, "?").join(", ");
    const QString call = name + (marks.isEmpty() ? "" : " ( " + marks + " ) ");
    switch (source.getDbKind()) {
    case DataSourceInfo::MsSql:
        return (isFunction ? "dbo." : "EXEC ") + call;
    case 1:
        return (isFunction ? "" : "EXEC ") + source.owner() + call;
    default:
        return (isFunction ? "" : "CALL ") + call;
    }
}

} // namespace

std::shared_ptr<VxDataTable> RemoteDbJsonService::procedure(const QString &name, QList<ProcedureParam> &params,
                                                            DataSourceInfo &source)
{
    const QList<ProcedureParam> sent = std::exchange(params, {});
    const auto isReturnValue = [](const ProcedureParam &param) { return param.name == g_returnValue; };
    const bool beginsWithValue = !sent.isEmpty() && isReturnValue(sent.first()); // only then it is called as a function
    QJsonArray inputs;
    QJsonObject values;
    QJsonArray outputs;
    QJsonArray outputTypes;
    for (const ProcedureParam &param : sent) {
        if (isIn(param)) {
            inputs.append(param.name);
            values[param.name] = QJsonValue::fromVariant(param.value);
        }
        if (isOut(param)) {
            outputs.append(param.name);
            outputTypes.append(param.dataType);
        }
    }
    QJsonObject query{{"EventType", std::ranges::any_of(sent, isReturnValue) ? "F" : "P"},
                      {"Query", callText(name, sent.size() - beginsWithValue, beginsWithValue, source)}};
    if (!inputs.isEmpty()) {
        query["AtomList"] = inputs;
        query["DataList"] = values;
    }
    if (!outputs.isEmpty()) {
        query["OutPutAtomList"] = outputs;
        query["OutPutAtomType"] = outputTypes;
    }
    const std::optional<QJsonObject> reply = parsed(sendHttpRequest(requestText(source, {query})));
    if (!reply)
        return {};
    std::shared_ptr<VxDataTable> table = tableOf(*reply);
    const QJsonObject answers = (*reply)["PROCEDURE_DATA"].toArray().first().toObject();
    for (const ProcedureParam &param : sent) {
        const auto info = std::make_shared<ProcedureParamInfo>();
        info->paramName = param.name;
        info->dataType = param.dataType;
        info->dataLength = param.dataLength;
        info->value = answers.contains(param.name) ? textOf(answers[param.name]) : Kiss::toString(param.value);
        info->parameterType = param.direction;
        table->setProcedureParams(info);
    }
    takeParams(params, table.get());
    return table;
}

QByteArray RemoteDbJsonService::openBlob(const QString &sql, DataSourceInfo &source)
{
    const auto row = readRow(sendHttpRequest(makeRequest(sql, "OpenBlob", source)));
    const QString value = row ? row->value(0) : QString();
    return StringLib::isBase64String(value) ? Base64::dataWithBase64String(value) : QByteArray();
}

bool RemoteDbJsonService::execute(const QString &sql, DataSourceInfo &source)
{
    return !write(sql, source).isNull();
}

QString RemoteDbJsonService::executeKey(const QString &sql, DataSourceInfo &source)
{
    const QString key = write(sql, source);
    return key.isNull() ? "-1" : key;
}

bool RemoteDbJsonService::executeBlob(const QByteArray &bytes, const QString &, const QString &varName, int,
                                      const QString &tableName, const QString &fieldName, const QString &whereClause,
                                      DataSourceInfo &source)
{
    // Without bytes no file travels that could take the place of a "?".
    const QString sql =
        QStringLiteral("UPDATE %1.%2 SET %3 = %4 WHERE %5")
            .arg(source.getModuleKey(), tableName, fieldName, bytes.isEmpty() ? "NULL" : "?", whereClause);
    m_requestInfo.atomList = {{{.name = varName, .bytes = bytes}}};
    m_requestInfo.tableName = tableName;
    return !write(sql, source).isNull();
}

bool RemoteDbJsonService::executeTransactionService(const QString &eventName, DataSourceInfo &source)
{
    return !send("DATA=" + requestText(source, {}), eventName).isNull();
}

QString RemoteDbJsonService::makeRequest(const QString &sql, const QString &, DataSourceInfo &source, int) const
{
    return requestText(source, {QJsonObject{{"EventType", eventType(sql)}, {"Query", sql}}});
}

QString RemoteDbJsonService::sendHttpRequest(const QString &request) const
{
    return read(address("DATA", request), "");
}

QString RemoteDbJsonService::checkServerError(const QString &reply) const
{
    const std::optional<QJsonObject> object = parsed(reply);
    const QString code = object ? textOf((*object)["RESULT_CODE"]) : QString();
    if (code != QLatin1String("0000") && code != QLatin1String("2000")) // the two failures
        return reply;
    showServerMessage(textOf((*object)["RESULT_MSG"]));
    return {};
}

QString RemoteDbJsonService::readScalar(const QString &reply) const
{
    const QJsonObject object = parsed(reply).value_or(QJsonObject());
    if (object.contains("RESULT_PK"))
        return textOf(object["RESULT_PK"]);
    const QJsonValue data = object["RESULT_DATA"];
    return textOf(data.isArray() ? data[0][0] : data);
}

std::optional<QStringList> RemoteDbJsonService::readRow(const QString &reply) const
{
    const std::optional<QJsonObject> object = parsed(reply);
    if (!object)
        return std::nullopt;
    QStringList values;
    for (const QJsonValue row : (*object)["RESULT_DATA"].toArray())
        values += textsOf(row);
    return values;
}

std::shared_ptr<VxDataTable> RemoteDbJsonService::readTable(const QString &reply) const
{
    if (reply.isEmpty() && !reply.isNull())
        return std::make_shared<VxDataTable>();
    const std::optional<QJsonObject> object = parsed(reply);
    return object ? tableOf(*object, m_requestInfo.isExact) : nullptr;
}

// The check of a reply and the reader of its values ask one after the other.
std::optional<QJsonObject> RemoteDbJsonService::parsed(const QString &reply) const
{
    if (m_strParsed.isNull() || m_strParsed != reply) {
        m_strParsed = reply;
        m_parsed = ::parsed(reply);
    }
    return m_parsed;
}

QString RemoteDbJsonService::address(const QString &name, const QString &value, bool hasCaller) const
{
    const auto escaped = [](const QString &text) { return URLEncoding::escaped(text, "._~"); };
    QString url = m_strServerUri + "/QueryService.do?";
    if (hasCaller && !m_requestInfo.modelTitle.isEmpty() && !m_requestInfo.eventName.isEmpty())
        url += "appName=" + escaped(m_requestInfo.modelTitle) + "&eventName=" + escaped(m_requestInfo.eventName) + '&';
    return url + name + '=' + escaped(value);
}

// The word "multiQurey" stands for the statements of the request context.
QString RemoteDbJsonService::write(const QString &sql, DataSourceInfo &source)
{
    QStringList statements = sql == QLatin1String("multiQurey") ? m_requestInfo.saRealSQLs : QStringList(sql);
    statements.removeAll(QString());
    if (statements.isEmpty())
        return "";
    Parcel parcel;
    for (qsizetype i = 0; i < statements.size(); ++i)
        parcel.add(statements[i], m_requestInfo.atomList.value(i), m_requestInfo, source);
    TransactionX &transaction =
        m_requestInfo.pTransXMgr ? m_requestInfo.pTransXMgr->getTransctionX() : source.getTransactionX();
    if (transaction.transactionStatus() == TransactionX::Begin)
        RecordSave::commitWaiting(); // the server gives up what is open when another transaction begins
    const QString request = requestText(source, parcel.queries, parcel.oldFiles);
    const QString key = send(request, transaction.getTransactionStatusString(), parcel.names, parcel.files);
    if (!key.isNull() && transaction.transactionStatus() == TransactionX::Begin) {
        transaction.start();
        transaction.setModuleKey(source.getModuleKey());
    }
    return key;
}

QString RemoteDbJsonService::send(const QString &request, const QString &control, const QStringList &names,
                                  const QByteArrayList &files) const
{
    const bool isEnd = control == QLatin1String("COMMIT") || control == QLatin1String("ROLLBACK");
    HttpLib http;
    QString reply;
    if (!files.isEmpty())
        reply = http.uploadTransaction(address("TCL", control, false), names, files, request, "DATA");
    else if (isEnd)
        reply = http.post(address("TCL", control), request, HttpLib::Text).toString();
    else
        reply = http.sendRequestTransaction(address("TCL", control), request, "DATA");
    if (isEnd && !reply.trimmed().startsWith(u'{') && isEnded(reply))
        return "";
    if (parsed(reply)) {
        const QString checked = checkServerError(reply);
        return checked.isNull() ? checked : readScalar(checked);
    }
    // An error page is no answer, whatever its status. After an undone change nothing is saved either way.
    if (control != QLatin1String("ROLLBACK"))
        showNotSaved(http);
    return {};
}
