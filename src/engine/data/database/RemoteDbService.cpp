#include "engine/data/database/RemoteDbService.h"

#include "engine/data/DataNotice.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/ProcedureParamInfo.h"
#include "foundation/io/Base64.h"
#include "foundation/io/HttpLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"

#include <QRegularExpression>
#include <QXmlStreamReader>

namespace {

constexpr int kMostColumns = 4096; // of any database; choices and lists go through all of them in each row
const QString g_errorStart = QStringLiteral("<Result><Error><Reason>");
const QString g_errorEnd = QStringLiteral("</Reason>");
const QString g_begin = QStringLiteral("TransactionBegin");
const QString g_commit = QStringLiteral("TransactionCommit");
const QString g_rollBack = QStringLiteral("TransactionRollback");
const QString g_openCursor = QStringLiteral("OpenCursor");
const QString g_nextCursor = QStringLiteral("NextCursor");

// A server keeps one cursor for each form, and the search of one list closes that of the list before it. So that both
// can read on, here stands how far each has come.
struct CursorPlace
{
    int rows = 0;
    int blockSize = 0;
};
using FormCursors = QMap<QString, CursorPlace>; // by reader, since the form opened

QMap<QString, FormCursors> &formCursors() // by the UID of the form
{
    static QMap<QString, FormCursors> s_cursors;
    return s_cursors;
}

QString xml(const QString &text)
{
    // A bare line break inside an attribute would reach the server as a blank.
    return StringLib::stringWithXmlSafe(text).replace(u'\n', "&#10;").replace(u'\r', "&#13;").replace(u'\t', "&#9;");
}

// `<name a="1" b="2">content</name>`
QString element(const QString &name, const QList<QPair<QString, QString>> &attributes, const QString &content = {})
{
    QString text = '<' + name;
    for (const auto &[key, value] : attributes)
        text += ' ' + key + "=\"" + xml(value) + '"';
    return text + '>' + content + "</" + name + '>';
}

QString queryRequest(const QList<QPair<QString, QString>> &attributes, const QString &content = {})
{
    return "<Request><Model>" + element("WebQuery", attributes, content) + "</Model></Request>";
}

QList<QPair<QString, QString>> queryAttributes(const QString &eventName, const QString &sql,
                                               const DataSourceInfo &source)
{
    return {{"EventName", eventName},
            {"Statement", Base64::base64String(sql.toUtf8())},
            {"DBIndex", QString::number(source.getDbIndex())},
            {"ModuleKey", source.getModuleKey()}};
}

// With the texts of inner elements. Qt's own way calls itself for each of them, until the program ends.
QString textIn(QXmlStreamReader &reader)
{
    QString text = ""; // an empty text: null would be tested as NULL
    for (int depth = 1; depth > 0 && !reader.atEnd();) {
        reader.readNext();
        depth += reader.isStartElement() - reader.isEndElement();
        if (reader.isCharacters() || reader.isEntityReference())
            text += reader.text();
    }
    return text;
}

// Reads the "Result" of a reply. What it hands out are the elements and texts right inside an element: its nodes.
class ResultReader
{
public:
    explicit ResultReader(const QString &reply) : m_xml(reply)
    {
        QString parent;
        QStringList parents;
        while (!m_xml.atEnd()) {
            m_xml.readNext();
            if (m_xml.isStartElement()) {
                if (m_xml.name() == u"Result" && !parents.isEmpty() && parents.last() == u"WebQuery") {
                    m_bFound = true;
                    return;
                }
                parents.append(m_xml.name().toString());
            } else if (m_xml.isEndElement()) {
                parents.removeLast();
            }
        }
    }
    bool isFound() const { return m_bFound; }
    int number(const char *attribute) const
    {
        return Kiss::toInt32(m_xml.attributes().value(QLatin1String(attribute)).toString());
    }
    QString text() { return StringLib::trimAll(textIn(m_xml)); }

    // The texts of all nodes inside the present element. Blanks between them are none.
    QStringList nodes(bool keepsBlanks = false)
    {
        QStringList texts;
        while (!m_xml.atEnd()) {
            m_xml.readNext();
            if (m_xml.isStartElement())
                texts.append(keepsBlanks ? textIn(m_xml) : text());
            else if (m_xml.isCharacters() && !m_xml.isWhitespace())
                texts.append(keepsBlanks ? m_xml.text().toString() : StringLib::trimAll(m_xml.text().toString()));
            else if (m_xml.isEndElement())
                break;
        }
        return texts;
    }
    QString nextElement() // right inside the present one; null at its end
    {
        return m_xml.readNextStartElement() ? m_xml.name().toString() : QString();
    }
    void skip() { m_xml.skipCurrentElement(); }
    bool hasError() const { return m_xml.hasError(); }

private:
    QXmlStreamReader m_xml;
    bool m_bFound = false;
};

// A web page is no reply of a server, however well it is written.
bool isAnswer(const QString &text)
{
    QXmlStreamReader reader(text);
    if (reader.readNextStartElement() && reader.name().compare(u"html", Qt::CaseInsensitive) == 0)
        return false;
    while (!reader.atEnd())
        reader.readNext();
    return !reader.hasError() && !text.contains(QLatin1String("<Error><Reason>"));
}

// A web page comes from a machine in between, such as that of a hotel's Wi-Fi where one has to log in first.
bool isWebPage(const QString &reply)
{
    static const QRegularExpression start(R"(\A\s*(<\?[^>]*>\s*)?(<!--.*?-->\s*)*<(!doctype\s+)?html\b)",
                                          QRegularExpression::CaseInsensitiveOption |
                                              QRegularExpression::DotMatchesEverythingOption);
    return start.match(reply).hasMatch();
}

// From that status on it is a machine in between that answers.
bool isHeard(const HttpLib &http)
{
    constexpr int badGateway = 502;
    return http.urlResponse() && http.urlResponse()->status < badGateway;
}

// "name;type;length;value;direction", where the value may hold semicolons.
std::shared_ptr<ProcedureParamInfo> paramInfo(const QString &text)
{
    const QStringList fields = text.split(u';');
    const auto info = std::make_shared<ProcedureParamInfo>();
    info->paramName = fields.value(0);
    info->dataType = Kiss::toInt32(fields.value(1));
    info->dataLength = Kiss::toInt32(fields.value(2));
    if (fields.size() < 5) {
        info->value = fields.value(3);
        return info;
    }
    info->value = fields.mid(3, fields.size() - 4).join(u';');
    info->parameterType = Kiss::toInt32(fields.last());
    return info;
}

} // namespace

QString RemoteDbService::openScalar(const QString &sql, DataSourceInfo &source)
{
    const QString reply = sendHttpRequest(makeRequest(sql, "Scalar", source));
    return reply.isNull() ? reply : readScalar(reply);
}

std::optional<QStringList> RemoteDbService::openRow(const QString &sql, DataSourceInfo &source)
{
    return readRow(sendHttpRequest(makeRequest(sql, "DataRow", source)));
}

std::shared_ptr<VxDataTable> RemoteDbService::openDataTable(const QString &sql, DataSourceInfo &source)
{
    return readTable(sendHttpRequest(makeRequest(sql, "DataTable", source)));
}

std::shared_ptr<VxDataTable> RemoteDbService::openCursor(const QString &sql, DataSourceInfo &source)
{
    return readBlock(sql, g_openCursor, source, ServersSize);
}

std::shared_ptr<VxDataTable> RemoteDbService::nextCursor(const QString &sql, DataSourceInfo &source)
{
    return readBlock(sql, g_nextCursor, source, ServersSize);
}

std::shared_ptr<VxDataTable> RemoteDbService::procedure(const QString &name, QList<ProcedureParam> &params,
                                                        DataSourceInfo &source)
{
    QString list;
    for (const ProcedureParam &param : params)
        list += element("Param",
                        {{"DataType", QString::number(param.dataType)},
                         {"DataLength", QString::number(param.dataLength)},
                         {"Value", Kiss::toString(param.value)},
                         {"Direction", QString::number(param.direction)}},
                        xml(param.name));
    const QString request = queryRequest(queryAttributes("Procedure", name, source), element("ParamInfo", {}, list));
    std::shared_ptr<VxDataTable> table = readTable(tellPending(source) ? sendHttpRequest(request) : QString());
    takeParams(params, table.get());
    return table;
}

QByteArray RemoteDbService::openBlob(const QString &sql, DataSourceInfo &source)
{
    const QByteArray bytes =
        HttpLib().post(queryUrl(), makeRequest(sql, "OpenBlob", source), HttpLib::Bytes).toByteArray();
    // An error comes as a short XML text in place of the bytes.
    const bool isError = bytes.startsWith('<') && bytes.left(4096).contains(g_errorStart.toUtf8());
    return isError && checkServerError(QString::fromUtf8(bytes)).isNull() ? QByteArray() : bytes;
}

bool RemoteDbService::execute(const QString &sql, DataSourceInfo &source)
{
    return !write(makeRequest(sql, "Transaction", source), source).isNull();
}

QString RemoteDbService::executeKey(const QString &sql, DataSourceInfo &source)
{
    const QString reply = write(queryRequest(queryAttributes("TransactionKeyPortal", sql, source) +
                                             QList<QPair<QString, QString>>{{"RealValue", "_CheckDuplicate_"},
                                                                            {"ContinueTransaction", "true"}}),
                                source);
    return reply.isNull() ? Failed : readScalar(reply);
}

bool RemoteDbService::executeBlob(const QByteArray &bytes, const QString &atomType, const QString &varName, int dbIndex,
                                  const QString &tableName, const QString &fieldName, const QString &whereClause,
                                  DataSourceInfo &source)
{
    const QString request = "<Request><Model>" +
                            element(atomType, {{"VarName", varName},
                                               {"ModuleKey", source.getModuleKey()},
                                               {"DBIndex", QString::number(dbIndex)},
                                               {"Table", tableName},
                                               {"Field", fieldName},
                                               {"Where", whereClause}}) +
                            "</Model></Request>";
    if (!tellPending(source))
        return false;
    const QString name = "__FILE_" + varName;
    HttpLib http;
    const QString reply =
        http.upload(address("Upload.do") + "?&RequestDevice=iOSEngine" + callerValues(), request, name, name, bytes);
    return !checkWrite(reply, http).isNull();
}

bool RemoteDbService::hasCursor(const QString &modelUID)
{
    return formCursors().contains(modelUID);
}

void RemoteDbService::closeCursor(DataSourceInfo &)
{
    formCursors().remove(m_requestInfo.modelUID);
    const QString url = address("PortalService.do") + "?pn=&clk=&ServiceName=executeCloseModel&ModelUID=" +
                        URLEncoding::queryValue(m_requestInfo.modelUID) +
                        "&ModelPath=" + URLEncoding::escaped(m_requestInfo.modelTitle, "._~");
    HttpLib().post(url, "", HttpLib::Text, {.timeoutInterval = 3});
}

bool RemoteDbService::executeTransactionService(const QString &eventName, DataSourceInfo &source)
{
    const bool isEnd = eventName == g_commit || eventName == g_rollBack;
    if (isEnd && source.getTransactionStatus() == TransactionX::Begin) {       // nothing has been written
        source.getTransactionX().setTransactionStatus(TransactionX::Rollback); // the answer alone may have been lost
        return true;
    }
    if (eventName == g_rollBack) {
        HttpLib http;
        return tell(TransactionX::Rollback, http, source, !plat::shownAlert()); // what went wrong first says more
    }
    if (!tellPending(source))
        return false;
    HttpLib http;
    const QString reply = http.post(queryUrl(), makeRequest("", eventName, source), HttpLib::Text).toString();
    if (eventName == g_begin && !isHeard(http))
        source.beginTrans(); // the next write tells the server first
    return isEnded(reply) || !checkWrite(reply, http).isNull();
}

std::shared_ptr<VxDataTable> RemoteDbService::dbBlockSearch(const QString &sql, DataSourceInfo &source,
                                                            const QString &eventName, int blockSize)
{
    return readBlock(sql, eventName, source, blockSize);
}

QString RemoteDbService::getOpenBlob(const QString &sql, DataSourceInfo &source)
{
    return queryUrl() + '|' + makeRequest(sql, "OpenBlob", source);
}

QString RemoteDbService::makeRequest(const QString &sql, const QString &eventName, DataSourceInfo &source,
                                     int cursorSize) const
{
    QList<QPair<QString, QString>> attributes = queryAttributes(eventName, sql, source);
    if (cursorSize != ServersSize)
        attributes.prepend({"CursorSize", QString::number(cursorSize)});
    return queryRequest(attributes);
}

QString RemoteDbService::sendHttpRequest(const QString &request) const
{
    return read(queryUrl(), request);
}

QString RemoteDbService::read(const QString &url, const QString &request) const
{
    HttpLib http;
    return checkRead(http.post(url, request, HttpLib::Text).toString(), http);
}

QString RemoteDbService::checkRead(const QString &reply, const HttpLib &http) const
{
    const bool isReceived = !reply.isNull() && !isWebPage(reply);
    if (!isReceived && !http.isTimedOut()) // the user knows of a time-out already
        tellNotRead("Data not received");
    return isReceived ? checkServerError(reply) : QString();
}

QString RemoteDbService::checkServerError(const QString &reply) const
{
    const qsizetype start = reply.indexOf(g_errorStart);
    const qsizetype end = start < 0 ? -1 : reply.indexOf(g_errorEnd, start);
    if (end < 0)
        return reply;
    const QString reason = reply.mid(start + g_errorStart.size(), end - start - g_errorStart.size());
    QXmlStreamReader reader("<Reason>" + reason + g_errorEnd);
    reader.readNextStartElement();
    const QString text = textIn(reader);
    showServerMessage(reader.hasError() ? reason : text);
    return {};
}

QString RemoteDbService::readScalar(const QString &reply) const
{
    ResultReader reader(reply);
    const QString text = reader.isFound() ? reader.text() : QString();
    return reader.hasError() || text.isNull() ? "" : text;
}

std::optional<QStringList> RemoteDbService::readRow(const QString &reply) const
{
    ResultReader reader(reply);
    if (!reader.isFound())
        return isAnswer(reply) ? std::optional(QStringList()) : std::nullopt;
    const QStringList row = reader.nodes();
    return reader.hasError() ? std::nullopt : std::optional(row);
}

std::shared_ptr<VxDataTable> RemoteDbService::readTable(const QString &reply) const
{
    auto table = std::make_shared<VxDataTable>();
    ResultReader reader(reply);
    if (!reader.isFound())
        return !reply.isNull() && (reply.isEmpty() || isAnswer(reply)) ? table : nullptr;
    table->setColumnCount(qMin(reader.number("colCount"), kMostColumns));
    table->setCursorRemain(reader.number("cursorRemain") != 0);
    for (QString name; !(name = reader.nextElement()).isNull();) {
        if (name == QLatin1String("Row")) {
            table->addRow(reader.nodes(m_requestInfo.isExact));
        } else if (name == QLatin1String("colName") && table->columnNameList().isEmpty()) {
            table->setColumnNames(reader.text());
        } else if (name == QLatin1String("colType") && table->columnTypeList().isEmpty()) {
            table->setColumnTypes(reader.text());
        } else if (name == QLatin1String("param") && table->procedureParamInfoList().empty()) {
            while (!reader.nextElement().isNull())
                table->setProcedureParams(paramInfo(reader.nodes().value(0)));
        } else {
            reader.skip();
        }
    }
    return reader.hasError() ? nullptr : table;
}

// After the words for an ended session nothing works any more. A new login keeps what has been typed; an app without
// one ends with the message.
void RemoteDbService::showServerMessage(const QString &message) const
{
    if (!message.contains(QStringLiteral("세션종료"))) // "end of the session"
        tellMessage(message);
    else if (m_bUsesLogin)
        tellMessage(message, [](int, const QString &) { HttpLib::askForLogin(); });
    else
        tellMessage(message, [](int, const QString &) { plat::Screen::close(); });
}

void RemoteDbService::showNotSaved(const HttpLib &http) const
{
    if (m_requestInfo.lacksAnswer)
        *m_requestInfo.lacksAnswer = true;
    if (!http.isTimedOut()) // the user knows of a time-out already
        tellNotice("Not saved");
}

bool RemoteDbService::isEnded(const QString &reply)
{
    return !reply.isNull() && !isWebPage(reply) && !reply.contains(QLatin1String("<Error><Reason>"));
}

void RemoteDbService::takeParams(QList<ProcedureParam> &params, const VxDataTable *table)
{
    params.clear();
    if (!table)
        return;
    for (const auto &info : table->procedureParamInfoList()) {
        const bool isNull = info->value.compare(QLatin1String("NULL"), Qt::CaseInsensitive) == 0;
        params.append({info->paramName, info->dataType, info->dataLength, isNull ? QString("") : info->value,
                       info->parameterType});
    }
}

// A server has one cursor for each form. When it refuses the next block, since another list has searched, a new cursor
// begins with the rows that the reader has.
std::shared_ptr<VxDataTable> RemoteDbService::readBlock(const QString &sql, const QString &eventName,
                                                        DataSourceInfo &source, int size) const
{
    FormCursors &cursors = formCursors()[m_requestInfo.modelUID];
    const QString reader = m_requestInfo.atomVar + '\n' + m_requestInfo.reader + '\n' + sql;
    CursorPlace place = eventName == g_nextCursor ? cursors.value(reader) : CursorPlace();
    HttpLib http;
    const QString reply = http.post(queryUrl(), makeRequest(sql, eventName, source, size), HttpLib::Text).toString();
    const int known = reply.contains(g_errorStart) ? place.rows : 0;
    const std::shared_ptr<VxDataTable> table = readTable(
        known == 0 ? checkRead(reply, http)
                   : sendHttpRequest(makeRequest(sql, g_openCursor, source, known + qMax(size, place.blockSize))));
    if (!table)
        return nullptr;
    const auto &rows = table->rowList();
    table->setRowList({rows.begin() + std::min<qsizetype>(known, qsizetype(rows.size())), rows.end()});
    place.rows += table->getRowCount();
    place.blockSize = table->getRowCount();
    cursors.insert(reader, place);
    return table;
}

QString RemoteDbService::address(const QString &service) const
{
    return m_strServerUri + "/ups/" + service + ";jsessionid=" + m_strJsessionid;
}

QString RemoteDbService::callerValues() const
{
    return "&ModelUID=" + URLEncoding::queryValue(m_requestInfo.modelUID) +
           "&ModelPath=" + URLEncoding::queryValue(m_requestInfo.modelTitle) +
           "&AtomVar=" + URLEncoding::queryValue(m_requestInfo.atomVar);
}

QString RemoteDbService::queryUrl() const
{
    return address("WebQueryService.do") + "?pn=&clk=&ServiceName=executeWebQueryService&RequestDevice=iOSEngine" +
           callerValues();
}

// Null unless the server says that it is done.
QString RemoteDbService::write(const QString &request, DataSourceInfo &source) const
{
    if (!tellPending(source))
        return {};
    HttpLib http;
    return checkWrite(http.post(queryUrl(), request, HttpLib::Text).toString(), http);
}

// An error page is no answer, whatever its status.
QString RemoteDbService::checkWrite(const QString &reply, const HttpLib &http) const
{
    const QString checked = checkServerError(reply);
    if (checked.isNull() != reply.isNull() || isAnswer(reply))
        return checked;
    showNotSaved(http);
    return {};
}

// A server that does not hear of a transaction's begin or roll-back hears of it before the next write.
bool RemoteDbService::tell(TransactionX::Status step, HttpLib &http, DataSourceInfo &source, bool isTold) const
{
    const QString &event = step == TransactionX::Begin ? g_begin : g_rollBack;
    const QString reply = http.post(queryUrl(), makeRequest("", event, source), HttpLib::Text).toString();
    source.getTransactionX().setTransactionStatus(isHeard(http) ? TransactionX::None : step);
    return isAnswer(isTold ? checkServerError(reply) : reply);
}

// A write must not get into a transaction that was given up: it would never be committed, or together with half a save.
// Nor must that of a script be saved alone when the script wants to roll it back. A form's save has no part in that.
bool RemoteDbService::tellPending(DataSourceInfo &source) const
{
    const auto step = TransactionX::Status(source.getTransactionStatus());
    const bool isScript = !g_userWaits;
    if (step != TransactionX::Rollback && (step != TransactionX::Begin || !isScript))
        return true;
    HttpLib http;
    tell(step, http, source, false);
    if (source.getTransactionStatus() == TransactionX::None)
        return true;
    showNotSaved(http);
    return false;
}
