/*
 * Turns the JSON replies of a market into tables, app records, members, markets and reviews. The
 * readers start from parse(), which turns a reply it can't use into an empty table, so none of
 * them needs an error path of its own. App lists fill their records straight from the JSON and
 * details go by column name, while the readers of members, markets, reviews and screenshots pick
 * cells by position. A file cell holds a path and a name around a "$", which pathOf() and
 * fileNameOf() take apart. App lists end in makeAppStatus(), which compares each record with what
 * is installed.
 */
#include "store/market/MarketRows.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

struct JsonTable
{
    // Both run parallel to the cells of a row. The number of types, not of names, sets the width
    // of the table.
    QStringList names, types;
    QJsonArray rows;
};

// Ties a column to the text field it fills, so one loop can serve a whole record. Prices, flags
// and file cells need converting and are read apart from these tables.
struct TextColumn
{
    const char *name;
    QString MarketAppInfo::*field;
};

const TextColumn g_listColumns[] = {
    {"APP_ID", &MarketAppInfo::appId},        {"ITEM_NAME", &MarketAppInfo::appName},
    {"SELLER_ID", &MarketAppInfo::sellerId},  {"ITEM_SUMMARY", &MarketAppInfo::description},
    {"ITEM_GROUP", &MarketAppInfo::category}, {"USER_SCORE", &MarketAppInfo::userScore},
    {"VERSION", &MarketAppInfo::version},     {"DV_TOOL", &MarketAppInfo::dvTool},
};

const TextColumn g_detailColumns[] = {
    {"ITEM_NAME", &MarketAppInfo::appName},
    {"SELLER_ID", &MarketAppInfo::sellerId},
    {"ITEM_SUMMARY", &MarketAppInfo::description},
    {"ITEM_DESCRIPT", &MarketAppInfo::detailAppInfo},
    {"ITEM_GROUP", &MarketAppInfo::category},
    {"카테고리", &MarketAppInfo::categoryStr},
    {"CATE_JOB", &MarketAppInfo::part},
    {"OS_ENV", &MarketAppInfo::platform},
    {"ITEM_AVI", &MarketAppInfo::aviUrl},
    {"DOWNLOAD_NUM", &MarketAppInfo::downloadNum},
    {"TOTSALES_NUM", &MarketAppInfo::salesNum},
    {"ITEM_FILESIZE", &MarketAppInfo::fileSize},
    {"REGISTER_DAY", &MarketAppInfo::registerDay},
    {"USER_SCORE", &MarketAppInfo::userScore},
    {"REVIEW_RATE", &MarketAppInfo::reviewRate},
    {"VERSION", &MarketAppInfo::version},
    {"LASTUPDATE_DAY", &MarketAppInfo::lastUpdateDay},
    {"USER_MP", &MarketAppInfo::userMP},
    {"ITEM_EFFICACY", &MarketAppInfo::efficacy},
    {"ITEM_FUNCTION", &MarketAppInfo::function},
    {"ITEM_MERIT", &MarketAppInfo::merit},
    {"DV_TOOL", &MarketAppInfo::dvTool},
    {"MM_ID", &MarketAppInfo::marketID},
};

// Null for a cell that is neither a text nor a number.
QString textOf(QJsonValueConstRef cell)
{
    return cell.isDouble() ? Kiss::doubleToString(cell.toDouble()) : cell.toString();
}

QString textAt(const QJsonArray &row, qsizetype column) // null: there is no such cell
{
    // A column that the reply lacks arrives here as -1, from indexOf(), and a short row ends
    // early; both give null.
    return column >= 0 && column < row.size() ? textOf(row.begin()[column]) : QString();
}

QStringList textsOf(const QJsonValue &cells)
{
    QStringList texts;
    const QJsonArray row = cells.toArray();
    for (const QJsonValueConstRef cell : row)
        texts << textOf(cell);
    return texts;
}

JsonTable parse(const QString &reply)
{
    // An empty reply would fail in the parser as well; leaving here keeps it out of the error log.
    if (reply.isEmpty())
        return {};
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(reply.toUtf8(), &error);
    if (document.isNull()) {
        VxLog::error("json parsing error: " + error.errorString());
        return {};
    }
    VxLog::debug(document.isArray() ? "array" : "dictionary");
    // A document that is an array gives an empty object here and so fails the test of the code
    // below. The code must be the text "1000": a JSON number reads as an empty text and is
    // refused.
    const QJsonObject table = document.object();
    if (table["RESULT_CODE"].toString() != "1000")
        return {};
    return {textsOf(table["RESULT_COLUMN_NAME"]), textsOf(table["RESULT_COLUMN_TYPE"]), table["RESULT_DATA"].toArray()};
}

// The market names a file by its path on the server, a "$" and its own name.
QString pathOf(QString cell)
{
    // "/icons/a.png$b.png" gives "/icons/a.png"; a cell without a "$" stays whole.
    if (const qsizetype mark = cell.indexOf(u'$'); mark >= 0)
        cell.truncate(mark);
    return cell;
}

QStringView fileNameOf(QStringView cell) // null: it has none
{
    const qsizetype mark = cell.indexOf(u'$');
    if (mark < 0)
        return {};
    // "/files/a$Memo.1.zip$x" gives "Memo.1.zip". A cell that ends in its only "$" gives an empty
    // view that is not null, so it still counts as having a name. The view points into the
    // caller's string, which must outlive it.
    const qsizetype end = cell.indexOf(u'$', mark + 1);
    return end < 0 ? cell.sliced(mark + 1) : cell.sliced(mark + 1, end - mark - 1);
}

QString packageOf(QStringView fileName)
{
    // Cuts at the first dot: "Memo.1.zip" gives "Memo". A name that begins with a dot, or has
    // none, stays whole.
    const qsizetype dot = fileName.indexOf(u'.');
    return (dot > 0 ? fileName.first(dot) : fileName).toString();
}

bool allowsPoints(const QString &limit)
{
    return limit == u"-1";
}

} // namespace

VxDataTable MarketRows::makeJsonToDataTable(const QString &reply)
{
    const JsonTable json = parse(reply);
    VxDataTable table;
    table.setColumnNameList(json.names);
    table.setColumnTypeList(json.types);
    table.setColumnCount(int(json.types.size()));
    for (const QJsonValue row : json.rows)
        table.addRow(textsOf(row));
    return table;
}

QList<QMap<QString, QString>> MarketRows::getAppInfoListByColumnName(const VxDataTable &table)
{
    QList<QMap<QString, QString>> rows;
    const QStringList &names = table.columnNameList();
    if (names.isEmpty())
        return rows;
    // Each row gives a map, even a row without cells, so positions in the result match those in
    // the table.
    for (const VxDataTable::Row &row : table.rowList()) {
        QMap<QString, QString> &cells = rows.emplace_back();
        // The shortest of the three widths counts: 5 names, 4 types and a row of 3 cells give 3
        // entries. Of two columns with the same name the later one wins.
        for (int column = 0; column < std::min({int(names.size()), table.columnCount(), row->getCount()}); ++column)
            cells.insert(names[column], row->getAt(column));
    }
    return rows;
}

// Lists can be long, so their cells go straight from the JSON into the records.
QList<MarketAppInfo> MarketRows::apps(const QString &reply, bool areTestApps)
{
    const JsonTable table = parse(reply);
    // Names without a type are dropped, which matches the column count that makeJsonToDataTable()
    // sets.
    const QStringList names = table.names.mid(0, table.types.size());
    // The positions are looked up once for the reply and not for each row. A missing column keeps
    // -1, and its field becomes null.
    QList<std::pair<qsizetype, QString MarketAppInfo::*>> texts;
    for (const TextColumn &column : g_listColumns)
        texts.append({names.indexOf(column.name), column.field});
    const qsizetype price = names.indexOf("SALES_PRICE"), points = names.indexOf("POINTSALE_LIMIT");
    const qsizetype icon = names.indexOf("ITEM_ICON"), package = names.indexOf("DOWNLOAD_URL");

    QList<MarketAppInfo> apps;
    for (const QJsonValue value : table.rows) {
        const QJsonArray row = value.toArray();
        // The first cell is the app number and has to be a JSON text. A row that is empty, or has
        // a number in that place, gives an empty text and is skipped.
        QString number = row.at(0).toString();
        if (number.isEmpty())
            continue;
        // Room is made at the first usable row and for 10,000 records at most; a longer list grows
        // as it is read.
        if (apps.isEmpty())
            apps.reserve(std::min<qsizetype>(table.rows.size(), 10'000));
        MarketAppInfo &app = apps.emplace_back();
        app.appNumber = std::move(number);
        for (const auto &[column, field] : std::as_const(texts))
            app.*field = textAt(row, column);
        // makeAppStatus() needs this copy for installed apps that have a creation date but no
        // version.
        app.createDate = app.version;
        app.price = Kiss::toInt32(textAt(row, price));
        app.canUsePoint = allowsPoints(textAt(row, points));
        app.iconUrl = pathOf(textAt(row, icon));
        QString file = textAt(row, package);
        // The name is a view into the cell, so the package name is copied out before the string is
        // moved away. Without a "$" both fields stay empty.
        if (const QStringView name = fileNameOf(file); !name.isNull()) {
            app.appPackage = packageOf(name);
            app.fileUrl = pathOf(std::move(file));
        }
    }
    // Comes last because it reads the number, version and date that the loop has filled in.
    makeAppStatus(apps, areTestApps);
    return apps;
}

void MarketRows::readDetails(const QString &reply, MarketAppInfo &app)
{
    const auto rows = getAppInfoListByColumnName(makeJsonToDataTable(reply));
    if (rows.isEmpty())
        return;
    const QMap<QString, QString> &cells = rows.first();
    for (const TextColumn &column : g_detailColumns) {
        // A column that the reply lacks reads as null too, and so empties its field. The field
        // becomes "" and not null because StoreInstall::checkPlatform() takes a null platform as a
        // sign that no details have come.
        const QString cell = cells[column.name];
        app.*column.field = cell.isNull() ? "" : cell; // the cell has come, and is empty
    }
    app.price = Kiss::toInt32(cells["SALES_PRICE"]);
    app.canUsePoint = allowsPoints(cells["POINTSALE_LIMIT"]);
    // Unlike the texts above, a path keeps its earlier value, perhaps from the list, when its cell
    // is null.
    const auto readPath = [&](const char *column, QString &field) {
        if (const QString cell = cells[column]; !cell.isNull())
            field = pathOf(cell);
    };
    readPath("ITEM_ICON", app.iconUrl);
    readPath("ITEM_SCRSHOT1", app.sampleUrl);
    readPath("DOWNLOAD_URL", app.fileUrl);
    const QString file = cells["DOWNLOAD_URL"];
    if (const QStringView name = fileNameOf(file); !name.isNull())
        app.fileName = name.toString();
}

QStringList MarketRows::screenShots(const QString &reply)
{
    const VxDataTable table = makeJsonToDataTable(reply);
    QStringList names;
    // Columns 2 to 5 hold up to four pictures, filled from the left: the first null cell or bare
    // "$" ends the list, and later cells are not looked at.
    for (int column = 2; column <= 5; ++column) {
        const QString cell = table.getAtRowIndex(0, column);
        if (cell.isNull() || cell == "$")
            break;
        names << pathOf(cell);
    }
    return names;
}

MarketMember MarketRows::member(const QString &reply)
{
    const VxDataTable table = makeJsonToDataTable(reply);
    const auto at = [&](int column) { return table.getAtRowIndex(0, column); };
    // The cells go into the fields in the order in which the struct declares them, so reordering
    // MarketMember would mix up its values. The same holds for the markets and reviews below.
    return {at(0), at(1), at(2), at(3), at(4)};
}

QList<MemberMarket> MarketRows::getMarketListWithResult(const QString &reply)
{
    const VxDataTable table = makeJsonToDataTable(reply);
    QList<MemberMarket> markets;
    for (const VxDataTable::Row &row : table.rowList()) {
        const auto at = [&](int column) { return row->getAt(column); };
        markets.append({at(0), at(1), at(2), at(3), at(4), at(5), at(6)});
    }
    return markets;
}

QList<MarketReview> MarketRows::reviews(const QString &reply)
{
    const VxDataTable table = makeJsonToDataTable(reply);
    QList<MarketReview> reviews;
    for (const VxDataTable::Row &row : table.rowList()) {
        const auto at = [&](int column) { return row->getAt(column); };
        reviews.append({at(0), at(1), at(2), at(3), at(4), at(5)});
    }
    return reviews;
}

void MarketRows::makeAppStatus(QList<MarketAppInfo> &apps, bool areTestApps)
{
    if (apps.isEmpty())
        return;
    // Books go in after apps, so a book replaces an app of the same number. The hash shares
    // ownership, which keeps the plain pointer in the loop below valid.
    QHash<QString, std::shared_ptr<AppSetting>> installed;
    for (const auto &list : {AppManager().getInstalledAppList(), AppManager().getInstalledBookList()}) {
        for (const std::shared_ptr<AppSetting> &setting : list)
            installed.insert(setting->appId(), setting);
    }
    for (MarketAppInfo &app : apps) {
        // The exchange clears the flag at the first record, so only that one escapes the
        // comparison, and this happens even if it is not installed. A record without a date is not
        // compared either.
        const bool isCompared = !std::exchange(areTestApps, false) && !app.createDate.isEmpty();
        const AppSetting *own = app.appId.isEmpty() ? nullptr : installed.value(app.appId).get();
        if (!own) {
            app.status = MarketAppInfo::NotInstalled;
            continue;
        }
        // Any difference counts, older or newer: version "3" installed and "2" in the market gives
        // OtherVersion. Without an installed version the creation dates decide.
        const bool isSame =
            own->version().isEmpty() ? own->createdate() == app.createDate : own->version() == app.version;
        app.status = isCompared && !isSame ? MarketAppInfo::OtherVersion : MarketAppInfo::Installed;
    }
}
