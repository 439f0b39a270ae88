/*
 * Plays an app server on top of one SQLite file. Queries and uploads pass through served(), which
 * applies the breakdowns a test has arranged, to an answer method; this asks trouble() first and
 * then has its statements run by query() or insert(), after translated() has put them into
 * SQLite's SQL. Result carries the outcome back and is written as JSON or XML. All requests share
 * the connection m_db, so a transaction can stretch over several of them, while run(), value() and
 * column() open the file on their own.
 */
#include "support/AppServer.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QXmlStreamReader>

#include <sqlite3.h>

namespace {

constexpr int kLongestWait = 5000; // milliseconds, for the test that looks at the file

QString jsonError(const QString &reason)
{
    const QJsonObject reply{{"RESULT_CODE", "2000"}, {"RESULT_MSG", reason}};
    return QString::fromUtf8(QJsonDocument(reply).toJson());
}

QString xmlReply(const QString &result)
{
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<Response><WebQuery>" + result + "</WebQuery></Response>";
}

QString xmlError(const QString &reason)
{
    return xmlReply("<Result><Error><Reason>" + reason.toHtmlEscaped() + "</Reason></Error></Result>");
}

// A text as the dialect writes it, from its first quote on; `at` ends behind its last.
QString textAt(const QString &sql, qsizetype &at, bool escapes)
{
    // Reads 'It''s' as It's: behind a quote `at` moves on by one, and if a second quote stands
    // there, it is taken as a letter. Otherwise the text is over and `at` already stands behind
    // it. A text without a closing quote ends with the statement.
    QString text;
    for (++at; at < sql.size(); ++at) {
        const bool isEscaped = escapes && sql[at] == u'\\' && at + 1 < sql.size();
        if (isEscaped)
            ++at;
        else if (sql[at] == u'\'' && (++at == sql.size() || sql[at] != u'\''))
            break;
        // With escapes, \' is a quote that does not end the text, and \0 is the null character,
        // which quoted() writes as CHAR(0).
        text += isEscaped && sql[at] == u'0' ? QChar() : sql[at];
    }
    static const QRegularExpression s_continued(R"(\\\r?\n)"); // a line of MS SQL
    return escapes ? text : text.remove(s_continued);
}

QString quoted(QString text)
{
    // The quotes are doubled first, or those that the second replacement puts in would be doubled
    // too. query() hands the statement over as a string that ends at its first zero, so a null
    // character must not stay in it: a, null, b becomes 'a'||CHAR(0)||'b'.
    return '\'' + text.replace(u'\'', "''").replace(QChar(), "'||CHAR(0)||'") + '\'';
}

} // namespace

// What a statement gave, with values of the types null, number, text and bytes.
struct AppServer::Result
{
    QString error; // null: none
    bool isDuplicate = false;
    QStringList names;
    QStringList types;
    QList<QVariantList> rows;
    QString key;

    QString text(const QVariant &value) const
    {
        return value.typeId() == QMetaType::QByteArray ? value.toByteArray().toBase64() : value.toString();
    }
    QJsonObject json() const
    {
        QJsonArray data;
        for (const QVariantList &row : rows) {
            QJsonArray cells;
            // A null stays null in JSON, while cells() writes it as an empty column. Bytes go out
            // as Base64 in both.
            for (const QVariant &value : row)
                cells.append(value.typeId() == QMetaType::QByteArray ? text(value) : QJsonValue::fromVariant(value));
            data.append(cells);
        }
        return {{"RESULT_CODE", "1000"},
                {"RESULT_DATA", data},
                {"RESULT_COLUMN_NAME", QJsonArray::fromStringList(names)},
                {"RESULT_COLUMN_TYPE", QJsonArray::fromStringList(types)}};
    }
    QString cells(const QVariantList &row) const
    {
        QString xml;
        for (const QVariant &value : row)
            xml += "<Col>" + text(value).toHtmlEscaped() + "</Col>";
        return xml;
    }
};

// m_folder is declared before m_strPath, so it exists when the path is made from it.
AppServer::AppServer(int dbKind) : m_nDbKind(dbKind), m_strPath(m_folder.filePath("server.db"))
{
    open();
    on("/QueryService.do", [this](const Request &request) { return served(request, &AppServer::answerJson); });
    on("/ups/WebQueryService.do", [this](const Request &request) { return served(request, &AppServer::answerXml); });
    on("/ups/Upload.do", [this](const Request &request) { return served(request, &AppServer::answerUpload); });
    on("/ups/PortalService.do", [this](const Request &request) {
        // Forgets the place of that form's cursor, whatever else the request says.
        m_cursors.remove(request.value("ModelUID"));
        return Reply(xmlReply("<Result/>"));
    });
}

AppServer::~AppServer()
{
    // The handlers use members of this class, so the server has to stop before these are
    // destroyed.
    die();
}

DataSourceInfo *AppServer::serve(AppSetting &setting, Protocol protocol, int dbIndex)
{
    const auto source = std::make_shared<DataSourceInfo>("D", "Shop", "shop", "SHOP", "dbo", m_nDbKind, dbIndex);
    setting.setServerUri(url());
    setting.setIsJSONServer(protocol == Json);
    // answerXml() compares the session of a request with this value, and the answer methods
    // compare its ModuleKey with the key of the source above, so they have to change together.
    setting.setJsessionid("session-1");
    setting.setDataSourceInfo(dbIndex, source);
    // The local shared pointer ends here: the result is good as long as the setting keeps the
    // source.
    return source.get();
}

void AppServer::run(const QString &sql)
{
    sqlite3 *db = nullptr;
    sqlite3_open(m_strPath.toUtf8(), &db);
    // If a request's transaction holds the file locked, the statement waits up to 5 seconds and
    // then fails, which ends the program.
    sqlite3_busy_timeout(db, kLongestWait);
    if (sqlite3_exec(db, sql.toUtf8(), nullptr, nullptr, nullptr) != SQLITE_OK)
        qFatal("%s: %s", sqlite3_errmsg(db), qPrintable(sql));
    sqlite3_close(db);
}

QString AppServer::value(const QString &sql)
{
    return column(sql).value(0);
}

QStringList AppServer::column(const QString &sql)
{
    SqliteLib file;
    return file.open(m_strPath) ? file.openDataTable(sql)->getColumn(0) : QStringList();
}

QStringList AppServer::statements() const
{
    // query() appends in the server's thread while the test reads, so the list is copied under the
    // lock.
    const std::lock_guard lock(m_mutex);
    return m_statements;
}

void AppServer::failNext(const QString &reason)
{
    const std::lock_guard lock(m_mutex);
    // trouble() takes the reason out with the next request. A second call before that replaces the
    // first.
    m_strReason = reason;
}

void AppServer::dieNext(int requests)
{
    m_nDiesAfter = requests;
}

void AppServer::breakRequest(Trouble trouble, int after)
{
    // Stored before the count that arms it, so that a request which sees the new count sees the
    // new trouble as well.
    m_trouble = trouble;
    m_nBreaksAfter = after;
}

void AppServer::die()
{
    TestServer::die();
    // The connection and the cursors belong to the server's thread. m_db is null afterwards, so
    // that another die() closes nothing and the next open() connects anew.
    inThread([this] {
        sqlite3_close(std::exchange(m_db, nullptr)); // undoes what was not committed
        m_cursors.clear();
    });
}

void AppServer::open()
{
    if (m_db)
        return;
    sqlite3_open(m_strPath.toUtf8(), &m_db);
    sqlite3_busy_timeout(m_db, kLongestWait);
    sqlite3_exec(m_db, "PRAGMA synchronous = OFF", nullptr, nullptr, nullptr); // the machine itself won't die
}

// A connection that breaks takes its transaction along.
AppServer::Reply AppServer::served(const Request &request, Reply (AppServer::*answer)(const Request &))
{
    // Counts down with each request: from 2, two requests pass and the third finds 0. That leaves
    // -1, which is not counted any further, so later ones pass again. A ROLLBACK whose turn it is
    // uses the turn up and is served as usual.
    const bool isTurn = m_nBreaksAfter >= 0 && m_nBreaksAfter-- == 0;
    const bool isBroken = isTurn && request.value("TCL") != QLatin1String("ROLLBACK"); // which nothing can prevent
    if (isBroken && m_trouble == Refuses)
        failNext("Refused");
    // Refuses still calls the answer method, which finds the reason in trouble() and words it in
    // its own protocol. BreaksOff skips the work, and LosesAnswer does it but drops the reply
    // below.
    const Reply reply = isBroken && m_trouble == BreaksOff ? Reply() : (this->*answer)(request);
    if (isBroken && m_trouble != Refuses) {
        // The answer may never have been called, so the connection may still be closed after a
        // death. What was committed stays even if the answer is lost; without an open transaction
        // the ROLLBACK fails, which does not matter.
        open();
        sqlite3_exec(m_db, "ROLLBACK", nullptr, nullptr, nullptr);
        return Reply::fault(Reply::Dropped);
    }
    // Comes after the answer, so the last request is still done before the file closes. A request
    // dropped above does not count.
    if (m_nDiesAfter > 0 && --m_nDiesAfter == 0)
        die();
    return reply;
}

QString AppServer::trouble()
{
    open(); // after the server's death the file is closed
    const std::lock_guard lock(m_mutex);
    // The reason is used up even when the ended session takes its place. Callers test for null, so
    // an empty reason that is not null would count as a failure.
    const QString reason = std::exchange(m_strReason, {});
    return m_bSessionEnded ? QStringLiteral("세션종료: 다시 로그인하세요") : reason;
}

// BEGIN, COMMIT and ROLLBACK, each in its place alone.
QString AppServer::control(const QString &step)
{
    // SQLite leaves autocommit inside a transaction. BEGIN needs none open, the other two need
    // one, so equal flags are the error: open and BEGIN, or not open and COMMIT.
    const bool isOpen = !sqlite3_get_autocommit(m_db);
    if (isOpen == (step == QLatin1String("BEGIN")))
        return isOpen ? "A transaction is open" : "No transaction is open";
    return sqlite3_exec(m_db, step.toUtf8(), nullptr, nullptr, nullptr) == SQLITE_OK ? QString() : sqlite3_errmsg(m_db);
}

AppServer::Reply AppServer::answerJson(const Request &request)
{
    if (const QString reason = trouble(); !reason.isNull())
        return jsonError(reason);
    // The document comes in the address, as a part of a form, or as the body.
    QByteArray text = request.part("DATA");
    if (text.isNull())
        text = request.body.isEmpty() ? request.value("DATA").toUtf8() : request.body;
    if (text.startsWith("DATA="))
        text = text.mid(5);
    const QJsonObject document = QJsonDocument::fromJson(text).object();
    // A text that is no JSON gives an empty object and so ends here too.
    if (document["ModuleKey"] != "SHOP")
        return jsonError("Unknown database");

    const QString step = request.value("TCL");
    // A BEGIN that succeeds goes on, because its request may carry statements as well. COMMIT and
    // ROLLBACK return at once, and DB is for statements inside a transaction that is already open.
    if (step == QLatin1String("BEGIN") || step == QLatin1String("COMMIT") || step == QLatin1String("ROLLBACK")) {
        const QString error = control(step);
        if (!error.isNull() || step != QLatin1String("BEGIN")) // the end of a transaction has nothing to say
            return error.isNull() ? "" : jsonError(error);
    } else if (step == QLatin1String("DB") && sqlite3_get_autocommit(m_db)) {
        return jsonError("No transaction is open");
    }
    // The statements of one request are done together or not at all.
    sqlite3_exec(m_db, "SAVEPOINT request", nullptr, nullptr, nullptr);
    Result result;
    for (const QJsonValue query : document["Querys"].toArray()) {
        QMap<int, QByteArray> files; // in the order of their parts
        // A JSON object is walked by the names of its fields. The map sorts the files by the
        // numbers of their parts instead, which is the order in which query() binds them to the
        // "?" marks. Of two equal numbers the later one stays.
        for (const QJsonValue file : query["FileField"].toObject())
            files.insert(file["FileKey"][0].toString().toInt(), request.part(file["FileKey"][0].toString()));
        const QString sql = query["Query"].toString();
        const QJsonValue key = query["DataList"]["_CheckDuplicate_"];
        // A text under _CheckDuplicate_ is the first key to try, and insert() counts it up. The
        // reply is built from the last statement; with no statements at all it is a success
        // without rows.
        result = key.isString()        ? insert(sql, m_strKeyPrefix, key.toString(), files.values())
                 : query.isUndefined() ? Result()
                                       : this->query(sql, files.values());
        if (!result.error.isNull())
            break;
    }
    const bool isDone = result.error.isNull();
    // ROLLBACK TO undoes the changes but keeps the savepoint, so RELEASE has to follow, which also
    // ends the transaction that the savepoint may have opened.
    sqlite3_exec(m_db, isDone ? "RELEASE request" : "ROLLBACK TO request; RELEASE request", nullptr, nullptr, nullptr);
    // If the transaction stayed open, control() would refuse the next BEGIN.
    if (!isDone && step == QLatin1String("BEGIN"))
        control("ROLLBACK"); // the client sends BEGIN again
    else if (!isDone && step == QLatin1String("DB") && sqlite3_get_autocommit(m_db))
        control("BEGIN"); // the statement has undone all before it, and the commit will tell nothing of that
    if (!isDone)
        return jsonError(result.error);
    QJsonObject reply = result.json();
    // Set by insert() and by statements that start with INSERT; null for all others.
    if (!result.key.isNull())
        reply["RESULT_PK"] = result.key;
    return reply;
}

AppServer::Reply AppServer::answerXml(const Request &request)
{
    if (const QString reason = trouble(); !reason.isNull())
        return xmlError(reason);
    QXmlStreamReader reader(request.body);
    while (!reader.atEnd() && reader.name() != u"WebQuery")
        reader.readNextStartElement();
    // Reads from the element at which the reader stands. CursorSize is asked for far below, so the
    // reader must not move on in between.
    const auto attribute = [&](const char *name) { return reader.attributes().value(QLatin1String(name)).toString(); };
    const QString event = attribute("EventName");
    const QString sql = QString::fromUtf8(QByteArray::fromBase64(attribute("Statement").toLatin1()));
    if (attribute("ModuleKey") != "SHOP" || request.value("jsessionid") != "session-1")
        return xmlError("Unknown database or session");

    // The word "Transaction" has 11 letters, so "TransactionCommit" leaves COMMIT. With a
    // statement the same kind of event runs that statement further down.
    if (event.startsWith("Transaction") && sql.isEmpty()) {
        const QString error = control(event.mid(11).toUpper()); // "TransactionBegin"
        return error.isNull() ? "" : xmlError(error);
    }
    if (sql.isEmpty())
        return xmlReply("<Result>1</Result>");
    if (event == QLatin1String("TransactionKeyPortal")) {
        // Finds the place of a key to be counted. 'C[<001>]' gives the prefix C and the number
        // 001, a bare [<7>] gives no prefix and 7. Only one of the two number groups can match, so
        // joining them gives the number. The whole mark, quotes included, becomes the "?" that
        // insert() fills.
        static const QRegularExpression s_marked(R"('([^'\[]*)\[<([^'>]*)>\]'|\[<(\d+)>\])");
        const QRegularExpressionMatch match = s_marked.match(sql);
        const Result result = match.hasMatch() ? insert(QString(sql).replace(match.captured(), "?"), match.captured(1),
                                                        match.captured(2) + match.captured(3), {})
                                               : query(sql);
        return result.error.isNull() ? xmlReply("<Result>" + result.key.toHtmlEscaped() + "</Result>")
                                     : xmlError(result.error);
    }
    const Result result = query(sql);
    if (!result.error.isNull())
        return xmlError(result.error);
    // Without rows this is an empty list, and its value(0) is a null value, so the replies below
    // need no check of their own.
    const QVariantList first = result.rows.value(0);
    if (event == QLatin1String("OpenBlob"))
        return Reply(first.value(0).toByteArray(), "application/octet-stream");
    if (event == QLatin1String("Scalar") || event == QLatin1String("Transaction"))
        return xmlReply("<Result>" + result.text(first.value(0)).toHtmlEscaped() + "</Result>");
    if (event == QLatin1String("DataRow"))
        return xmlReply("<Result>" + result.cells(first) + "</Result>");

    // A cursor gives a block at a time. Each form has one.
    int begin = 0;
    int end = int(result.rows.size());
    if (event.endsWith("Cursor")) {
        // The statement runs again for each block, and only the rows from begin up to end are
        // sent. Of 45 rows in blocks of 20, OpenCursor sends 0 to 19, the next requests 20 to 39
        // and 40 to 44, and only the last says that nothing remains. Later requests must repeat
        // the statement exactly. The size "0" gives all rows that are left.
        Cursor &cursor = m_cursors[request.value("ModelUID")];
        if (event == QLatin1String("OpenCursor"))
            cursor = {sql};
        else if (cursor.sql != sql)
            return xmlError("The cursor is closed");
        const QString size = attribute("CursorSize");
        begin = cursor.begin;
        if (size != "0") // all rows
            end = std::min(end, begin + (size.isEmpty() ? m_nBlockSize.load() : size.toInt()));
        cursor.begin = end;
    }
    QString rows;
    for (int i = begin; i < end; ++i)
        rows += "<Row>" + result.cells(result.rows[i]) + "</Row>";
    return xmlReply(QStringLiteral("<Result colCount=\"%1\" cursorRemain=\"%2\">")
                        .arg(result.names.size())
                        .arg(end < result.rows.size()) +
                    "<colName>" + result.names.join(';').toHtmlEscaped() + "</colName><colType>" +
                    result.types.join(';') + "</colType>" + rows + "</Result>");
}

AppServer::Reply AppServer::answerUpload(const Request &request)
{
    if (const QString reason = trouble(); !reason.isNull())
        return xmlError(reason);
    QXmlStreamReader reader(request.part("__FILE_UPLOAD_INFO"));
    while (!reader.atEnd() && !reader.attributes().hasAttribute("VarName"))
        reader.readNextStartElement();
    const auto attribute = [&](const char *name) { return reader.attributes().value(QLatin1String(name)).toString(); };
    if (attribute("ModuleKey") != "SHOP")
        return xmlError("Unknown database");
    // arg() with three texts fills all places in one pass, so a %1 inside the condition, as in
    // LIKE '%1', is left alone. The "?" takes the bytes of the uploaded part.
    const QString sql =
        QStringLiteral("UPDATE %1 SET %2 = ? WHERE %3").arg(attribute("Table"), attribute("Field"), attribute("Where"));
    const Result result = query(sql, {request.part("__FILE_" + attribute("VarName"))});
    return result.error.isNull() ? xmlReply("<Result>1</Result>") : xmlError(result.error);
}

// Counts the key up until no record has it. The key stands where the statement has its first "?".
AppServer::Result AppServer::insert(const QString &sql, const QString &prefix, const QString &number,
                                    const QList<QByteArray> &files)
{
    // Bounds the tries; after the last one its duplicate error is returned.
    const int most = 1000;
    Result result;
    for (int i = 0; i < most; ++i) {
        // Keeps the width: 009 is followed by 010, while 999 grows to 1000. The first try uses the
        // number just as it came.
        const QString next = QString::number(number.toInt() + i).rightJustified(number.size(), u'0');
        const QString key = prefix + (i == 0 ? number : next);
        // Each try starts from the untouched statement, since its first "?" is the key's. Those
        // left over belong to the files. Every try shows up in statements().
        result = query(QString(sql).replace(sql.indexOf(u'?'), 1, quoted(key)), files);
        // Replaces the row number that query() has set for an INSERT.
        result.key = key;
        if (!result.isDuplicate)
            break;
    }
    return result;
}

AppServer::Result AppServer::query(const QString &sql, const QList<QByteArray> &files)
{
    {
        const std::lock_guard lock(m_mutex);
        // Noted before it is translated or run, so statements() also lists those that fail.
        m_statements.append(sql);
    }
    Result result;
    sqlite3_stmt *statement = nullptr;
    const QByteArray text = translated(sql).toUtf8();
    int answer = sqlite3_prepare_v2(m_db, text, -1, &statement, nullptr);
    // SQLite counts parameters from 1. SQLITE_STATIC makes no copy, so the files must live until
    // the statement is finalized.
    for (int i = 0; i < files.size(); ++i)
        sqlite3_bind_blob(statement, i + 1, files[i].constData(), int(files[i].size()), SQLITE_STATIC);
    while (answer == SQLITE_OK || answer == SQLITE_ROW) {
        answer = sqlite3_step(statement);
        // Waits for the first step, because SQLite gives types to values and not to columns: those
        // of the first row stand for all. The names are there even if no row comes.
        if (result.names.isEmpty())
            for (int i = 0; i < sqlite3_column_count(statement); ++i) {
                result.names.append(sqlite3_column_name(statement, i));
                result.types.append(sqlite3_column_type(statement, i) == SQLITE_INTEGER ? "int" : "varchar");
            }
        if (answer != SQLITE_ROW)
            break;
        QVariantList row;
        for (int i = 0; i < result.names.size(); ++i) {
            // The pointer is good only until the next step, so texts and bytes are copied from it
            // at once. They are copied by length, which keeps null characters inside them.
            const char *bytes = static_cast<const char *>(sqlite3_column_blob(statement, i));
            switch (sqlite3_column_type(statement, i)) {
            case SQLITE_INTEGER:
                row.append(qint64(sqlite3_column_int64(statement, i)));
                break;
            case SQLITE_FLOAT:
                row.append(sqlite3_column_double(statement, i));
                break;
            case SQLITE_TEXT:
                row.append(QString::fromUtf8(bytes, sqlite3_column_bytes(statement, i)));
                break;
            case SQLITE_BLOB:
                row.append(QByteArray(bytes, sqlite3_column_bytes(statement, i)));
                break;
            default:
                row.append(QVariant());
            }
        }
        result.rows.append(row);
    }
    result.isDuplicate = answer == SQLITE_CONSTRAINT;
    if (sql.startsWith("INSERT")) // the number that the database has given the record
        result.key = QString::number(sqlite3_last_insert_rowid(m_db));
    // The message tells of the latest failed call on the connection, so it is read before anything
    // else is done with m_db.
    if (answer != SQLITE_DONE)
        result.error = sqlite3_errmsg(m_db);
    sqlite3_finalize(statement);
    return result;
}

// The statement as SQLite has it. Texts are read by the rules of their own dialect.
QString AppServer::translated(const QString &sql) const
{
    // shop.dbo.CUSTOMER becomes CUSTOMER, because the SQLite file has no such owners.
    static const QRegularExpression s_owner(R"(\b(SHOP\.)?(shop\.)(dbo\.)?)");
    static const QRegularExpression s_top(R"(^\s*SELECT\s+TOP\s+(\d+))", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression s_now(R"(\bGETDATE ?\(\))");
    // Looks ahead to the parenthesis without taking it, so isnull(A, 0) becomes IFNULL(A, 0).
    static const QRegularExpression s_ifNull(R"(\bisnull\b(?=\s*\())");
    const bool isMySql = m_nDbKind == DataSourceInfo::MySql;
    QString result;
    QString code;
    QString limit;
    // Gathers code up to the next quote, rewrites it and then lets textAt() read the text and move
    // i behind it. So GETDATE() within a text stays as it is. The extra pass at i == sql.size()
    // writes the code behind the last text.
    for (qsizetype i = 0; i <= sql.size();) {
        if (i < sql.size() && sql[i] != u'\'') {
            code += sql[i++];
            continue;
        }
        // Holds when the code gathered is all that stands between two texts. There MySQL joins
        // texts by a mere space and the others by +, which in SQLite would add numbers: 'a'+'b'
        // becomes 'a'||'b'.
        const bool isBetweenTexts = result.endsWith(u'\'') && i < sql.size();
        if (isBetweenTexts && (isMySql ? code.trimmed().isEmpty() : code == QLatin1String("+")))
            code = "||";
        else if (isBetweenTexts && code == QLatin1String("+CHAR(0)+"))
            code = "||CHAR(0)||";
        const QRegularExpressionMatch top = s_top.match(code);
        if (top.hasMatch()) {
            // SQLite wants the limit at the very end, behind any ORDER BY, so it is kept until all
            // else is written: SELECT TOP 5 NAME FROM T becomes SELECT NAME FROM T LIMIT 5.
            limit = " LIMIT " + top.captured(1);
            code.replace(top.captured(), "SELECT");
        }
        result += code.replace(s_owner, "").replace(s_now, "CURRENT_TIMESTAMP").replace(s_ifNull, "IFNULL");
        code.clear();
        if (i == sql.size())
            break;
        result += quoted(textAt(sql, i, isMySql));
    }
    return result + limit;
}
