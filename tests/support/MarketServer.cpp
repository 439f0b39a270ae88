#include "support/MarketServer.h"

#include "samples/writer/Package.h"

#include <QBuffer>
#include <QImage>
#include <QJsonArray>
#include <QPainter>

namespace {

const QString g_listColumns = "NUMB, APP_ID, ITEM_NAME, SALES_PRICE, SELLER_ID, ITEM_SUMMARY, DOWNLOAD_URL, VERSION, "
                              "ITEM_ICON, ITEM_GROUP, USER_SCORE, POINTSALE_LIMIT, DV_TOOL";
const QString g_detailColumns = g_listColumns +
                                ", ITEM_DESCRIPT, 카테고리, CATE_JOB, ITEM_SCRSHOT1, OS_ENV, ITEM_AVI, DOWNLOAD_NUM, "
                                "TOTSALES_NUM, ITEM_FILESIZE, REGISTER_DAY, REVIEW_RATE, LASTUPDATE_DAY, USER_MP, "
                                "ITEM_EFFICACY, ITEM_FUNCTION, ITEM_MERIT, MM_ID";
const QString g_pages = "/ups/qumarket/mobile/s/";

QString unscrambled(QString text)
{
    static const QByteArray s_key = "zqm417";
    text = QString::fromUtf8(QByteArray::fromBase64(text.replace('-', '+').toLatin1()));
    for (qsizetype i = 0; i < text.size(); ++i) {
        const char16_t sent = text[i].unicode();
        const char16_t unit = sent == 0x10 ? u' ' : sent == 0x11 ? u';' : sent;
        text[i] = QChar(unit ^ ((s_key[i % s_key.size()] & 0x1E) | 1));
    }
    return text;
}

QString pageOf(const TestServer::Request &request)
{
    return QString(" LIMIT %1 OFFSET %2").arg(MarketServer::PageSize).arg(request.value("cs").toInt());
}

// Every name has a picture of its own colour: an icon, a banner or a screen.
TestServer::Reply picture(const QString &name)
{
    if (name.isEmpty())
        return TestServer::Reply::failure(404);
    const bool isScreen = name.contains("shot");
    QImage image(isScreen             ? QSize(200, 300)
                 : name == "logo.png" ? QSize(320, 100)
                                      : QSize(120, 120),
                 QImage::Format_RGB32);
    image.fill(QColor::fromHsv(qChecksum(name.toUtf8()) % 360, 140, 215));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 255, 255, 200));
    for (int row = 0; isScreen && row < 5; ++row)
        painter.drawRoundedRect(QRectF(16, 50 + 48 * row, 168, 36), 6, 6);
    if (!isScreen)
        painter.drawEllipse(QRectF(image.rect()).center(), 30, 30);
    painter.end();
    QBuffer bytes;
    image.save(&bytes, "PNG");
    return {bytes.data(), "image/png"};
}

TestServer::Reply paymentPage(const TestServer::Request &request)
{
    return QString("<meta name='viewport' content='width=device-width'>"
                   "<body style='font: 18px sans-serif; margin: 24px'><h2>%1</h2>"
                   "<p><a id='pay' href='%2pay?C=%3'>Pay</a><p><a id='cancel' href='ZorelResult=Cancel'>Cancel</a>")
        .arg(request.path.contains("charge") ? "Charge 10,000 won" : "Purchase", g_pages,
             request.value("C").toUtf8().toPercentEncoding());
}

} // namespace

MarketServer::MarketServer(Generation generation)
{
    inThread([&] { stock(generation); });
    on("/zorelstore.do", [this](const Request &request) { return answerQuery(request); });
    on("/ups/Download.do", [](const Request &request) { return picture(request.value("FileName")); });
    on("/ups/DownloadSimple.do", [](const Request &request) { return picture(request.value("filename")); });
    for (const char *page : {"buy01_m.html", "buy02_m.html", "recharge/cash_charge_m.html"})
        on(g_pages + page, paymentPage);
    on(g_pages + "pay", [this](const Request &request) { return pay(request); });
}

MarketServer::~MarketServer()
{
    die(); // no request may reach the database while it goes
}

void MarketServer::run(const QString &sql, const QVariantList &values)
{
    inThread([&] {
        if (!m_db.execute(sql, values))
            qFatal("The market refuses: %s", qPrintable(sql));
    });
}

QString MarketServer::value(const QString &sql)
{
    QString answer;
    inThread([&] { answer = m_db.openScalar(sql); });
    return answer;
}

void MarketServer::publish(const sample::Package &package)
{
    putFile("storefile/" + package.id + ".apk", package.file());
    run("UPDATE product SET VERSION = ? WHERE APP_ID = ?", {package.version, package.id});
}

void MarketServer::putFile(const QString &path, const QByteArray &bytes)
{
    inThread([&] { m_files[path] = bytes; });
}

void MarketServer::setParts(int count)
{
    inThread([&] { m_nParts = count; });
}

void MarketServer::spoil(const QByteArray &inAddress, const Reply &answer)
{
    inThread([&] { m_spoiled.append({inAddress, answer}); });
}

TestServer::Reply MarketServer::answerQuery(const Request &request)
{
    for (qsizetype i = 0; i < m_spoiled.size(); ++i) {
        if (request.address.contains(m_spoiled[i].first))
            return m_spoiled.takeAt(i).second;
    }
    const QString service = request.value("sn");
    if (service == "li") {
        return m_db.openRow("SELECT 1 FROM member WHERE ID = ? AND PASSWORD = ?",
                            {request.value("id"), unscrambled(request.value("pw"))})
                   ? "success"
                   : "fail";
    }
    if (service == "listx")
        return list(request);
    return service.startsWith("dl") ? download(request) : Reply(act(request));
}

TestServer::Reply MarketServer::list(const Request &request)
{
    const QString statement = request.value("st"), pid = request.value("pid");
    if (statement == "ProductList")
        return products(request, "TESTER = '' AND MM_ID = ''");
    if (statement == "MemberList" && request.value("ca").isEmpty())
        return markets(request);
    if (statement == "MemberList")
        return products(request, "MM_ID IN (SELECT MARKET_ID FROM market WHERE ? IN (MARKET_ID, MARKET_NAME))", {pid});
    if (statement == "TestAppList")
        return table(g_listColumns, "FROM product WHERE TESTER = ? AND TESTER != ''", {request.value("co")});
    if (statement == "ProductDetail")
        return table(g_detailColumns, "FROM product WHERE NUMB = ?", {pid});
    if (statement == "ProductScreenShot") {
        return table("NUMB, ITEM_NAME, ITEM_SCRSHOT1, ITEM_SCRSHOT2, ITEM_SCRSHOT3, ITEM_SCRSHOT4",
                     "FROM product WHERE NUMB = ?", {pid});
    }
    if (statement == "AppReplyList") {
        return table("RE_USERNAME, DT, POINT, DESCRIPT, rowid, RE_USER",
                     "FROM review WHERE PID = ? ORDER BY rowid DESC" + pageOf(request), {pid});
    }
    if (statement == "UserInfo")
        return table("NAME, EMAIL, TEL, POINT, CASH", "FROM member WHERE ID = ?", {pid});
    return Reply::failure(400);
}

TestServer::Reply MarketServer::products(const Request &request, const QString &among, const QVariantList &values)
{
    QString condition = request.value("co").trimmed(), from = "product";
    if (condition.startsWith("USER_ID"))
        from += " JOIN favourite ON PID = NUMB";
    else if (condition.startsWith("CLIENT_ID"))
        from += " JOIN purchase ON PID = NUMB";
    if (!condition.isEmpty() && !condition.startsWith("AND"))
        condition.prepend("AND ");
    const QString paid = request.value("pr");
    const QString price = paid == "0" ? " AND SALES_PRICE = 0" : paid == "1" ? " AND SALES_PRICE > 0" : "";
    const QString kind = request.value("at") == "BK" ? " AND IS_BOOK" : " AND NOT IS_BOOK";
    return table(g_listColumns,
                 "FROM " + from + " WHERE " + among + price + kind + ' ' + condition + ' ' + request.value("ob") +
                     pageOf(request),
                 values);
}

TestServer::Reply MarketServer::markets(const Request &request)
{
    const QString columns = "MARKET_ID, MARKET_NAME, ADMIN_NAME, USER_COUNT, OPEN_APP, OPENDAY, PUBLIC";
    const QString rest = "FROM market WHERE 1 ", condition = request.value("co");
    if (condition.startsWith(" AND"))
        return table(columns, rest + condition + request.value("ob"));
    if (condition.isEmpty())
        return table(columns, rest + "AND ADMIN_ID = ?", {request.value("lic")});
    return table(columns, rest + "AND USER_ID = ?", {condition});
}

TestServer::Reply MarketServer::table(const QString &columns, const QString &rest, const QVariantList &values)
{
    const QString sql = "SELECT " + columns + ' ' + rest;
    if (!m_db.execute(sql, values))
        return QJsonObject{{"RESULT_CODE", "9000"}};
    QJsonArray rows;
    const auto found = m_db.openDataTable(sql, values);
    for (const VxDataTable::Row &row : found->rowList())
        rows.append(QJsonArray::fromStringList(row->toStringList()));
    const QStringList names = columns.split(", ");
    return QJsonObject{{"RESULT_CODE", "1000"},
                       {"RESULT_COLUMN_NAME", QJsonArray::fromStringList(names)},
                       {"RESULT_COLUMN_TYPE", QJsonArray::fromStringList(QStringList(names.size(), "char"))},
                       {"RESULT_DATA", rows}};
}

QString MarketServer::act(const Request &request)
{
    const QString statement = request.value("st"), pid = request.value("pid"), member = request.value("ui");
    const auto secret = [&](const char *name) { return unscrambled(request.value(name)); };
    const auto change = [&](const QString &sql, const QVariantList &values, const QString &done) {
        return m_db.execute(sql, values) && m_db.openScalar("SELECT changes()") != "0" ? "Y|" + done
                                                                                       : QString("N|Refused.");
    };
    if (statement == "UserIDCheck")
        return m_db.openRow("SELECT 1 FROM member WHERE EMAIL = ?", {member}) ? "N|This ID is taken."
                                                                              : "Y|This ID is free.";
    if (statement == "UserJoin") {
        return change("INSERT INTO member VALUES (?, ?, ?, ?, ?, 0, 0, ?)",
                      {"82" + member, secret("pw"), request.value("un"), member, request.value("mp"), secret("co")},
                      "Welcome.");
    }
    if (statement == "PayCheck")
        return m_db.openRow("SELECT 1 FROM purchase WHERE CLIENT_ID = ? AND PID = ?", {member, pid}) ? "Y|" : "N|";
    if (statement == "FreePay") {
        return change(
            "REPLACE INTO purchase SELECT ID, NUMB FROM member, product WHERE ID = ? AND NUMB = ? AND SALES_PRICE = 0",
            {request.value("id"), pid}, "");
    }
    if (statement == "FavorRegister")
        return change("INSERT INTO favourite VALUES (?, ?)", {member, pid}, "Added to your favourites.");
    if (statement == "CounselRegister")
        return change("INSERT INTO inquiry VALUES (?, ?, ?, ?)", {pid, member, secret("ti"), secret("de")},
                      "Inquiry sent.");
    if (statement == "ReportRegister")
        return change("INSERT INTO report VALUES (?, ?, ?, ?)", {pid, member, request.value("ti"), secret("de")},
                      "Report sent.");
    if (statement == "AppReplyRegister") {
        return change("INSERT INTO review SELECT ?, NAME, '2024-05-15 10:00:00', ?, ?, ID FROM member WHERE ID = ?",
                      {pid, request.value("po"), secret("de"), member}, "Thank you for your review.");
    }
    if (statement == "TestAppDelete")
        return change("DELETE FROM product WHERE NUMB = ? AND TESTER != ''", {pid}, "Deleted.");
    return "N|Unknown request.";
}

TestServer::Reply MarketServer::download(const Request &request)
{
    const QString service = request.value("sn");
    if (service == "dlcnt")
        return QString::number(m_nParts + 1);
    const QString name = request.value("fn").replace(".iosapk", ".apk");
    const bool isPart = service == "dldat";
    const QByteArray bytes = file(isPart ? name.section('.', 0, -3) : name);
    const int part = name.section('.', -2, -2).toInt();
    if (bytes.isNull() || (isPart && part >= m_nParts))
        return Reply::failure(404);
    const qsizetype size = isPart ? bytes.size() / m_nParts + 1 : bytes.size();
    return {bytes.mid(isPart ? part * size : 0, size), "application/octet-stream"};
}

TestServer::Reply MarketServer::pay(const Request &request)
{
    const QString order = request.value("C"), member = order.section("id_mail:", 1);
    const bool isPurchase = order.startsWith("pcode:");
    if (isPurchase)
        m_db.execute("REPLACE INTO purchase VALUES (?, ?)", {member, order.section(',', 0, 0).section(':', 1)});
    else
        m_db.execute("UPDATE member SET CASH = CASH + 10000 WHERE ID = ?", {member});
    return QString("<meta http-equiv='refresh' content='0; url=ZorelResult=Y%7C") + (isPurchase ? "ok" : "charge") +
           "'>";
}
