/*
 * Feeds hand-made answers of the market to the row readers and checks the records that come out.
 * An answer names its columns and their types and then lists rows of cells; table() builds one.
 * Apps are also compared with what AppManager has installed, which gives their status, while
 * details are read over a record that already has values. Broken or odd cells are part of most
 * tables, since a reader has to take them without losing the sound rows.
 */
#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "samples/hello/Hello.h"
#include "samples/moon/Moon.h"
#include "store/market/DOZStoreHelper.h"
#include "store/market/MarketRows.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// How the market's tables become records.
class tst_MarketRows : public QObject
{
    Q_OBJECT

private slots:
    void listRows_data();
    void listRows();
    void status_data();
    void status();
    void details();
    void screenShots();
    void categoryOfACode();
};

namespace {

// A table of the market. The arguments have ' in place of ".
QByteArray table(const QByteArray &names, const QByteArray &rows, const QByteArray &types = {})
{
    // Without types the names are used for them, which gives each column a type. The quotes are
    // exchanged last and everywhere, so no cell can hold an apostrophe.
    return QByteArray("{'RESULT_CODE':'1000','RESULT_COLUMN_NAME':[" + names + "],'RESULT_COLUMN_TYPE':[" +
                      (types.isEmpty() ? names : types) + "],'RESULT_DATA':[" + rows + "]}")
        .replace('\'', '"');
}

} // namespace

void tst_MarketRows::listRows_data()
{
    QTest::addColumn<QByteArray>("reply");
    QTest::addColumn<QString>("read"); // number, price, points, icon, file and package of each
    const QByteArray names = "'N','SALES_PRICE','POINTSALE_LIMIT','ITEM_ICON','DOWNLOAD_URL'";
    // A $ parts the pieces of a cell: the icon is i, the file is dir/a.apk, and b.c.apk, cut at
    // its first point, gives the package b. The limit -1 means that points can be used.
    const QByteArray whole = "['1','3000','-1','i$j$k','dir/a.apk$b.c.apk$d']";
    QTest::newRow("cells are cut at their marks") << table(names, whole) << "1,3000,1,i,dir/a.apk,b;";
    // The cell a.apk has no $ and so no file name, which leaves both file and package empty. A
    // price that is no number, x or an empty text, reads as 0.
    QTest::newRow("a file needs a name; a leading point stays")
        << table(names, "['1','x','0','i','a.apk'],['2','','','','a$.b.apk']") << "1,0,0,i,,;2,0,0,,a,.b.apk;";
    // Just the last of the six rows has a text in its first cell. Its missing cells read as empty
    // or 0.
    QTest::newRow("rows without a text as number are left out")
        << table(names, "[''],[7],[null],[],5,['2']") << "2,0,0,,,;";
    // The numbers 3000 and -1 count like their texts; null and an object give an empty text.
    QTest::newRow("a price as a number is no gift") << table(names, "['1',3000,-1,null,{}]") << "1,3000,1,,,;";
    // Two types for five columns: the number and the price are read, the other three columns are
    // not.
    QTest::newRow("columns without a type are not read") << table(names, whole, "'c','c'") << "1,3000,0,,,;";
    QTest::newRow("another code") << table(names, whole).replace("1000", "9000") << "";
    QTest::newRow("an array") << QByteArray("[[\"1\"]]") << "";
    // Without its last three characters the answer is no whole JSON, and nothing is read from the
    // part that is there.
    QTest::newRow("cut off") << table(names, whole).chopped(3) << "";
}

void tst_MarketRows::listRows()
{
    QFETCH(QByteArray, reply);
    QFETCH(QString, read);
    plat::Bench bench;
    QString found;
    for (const MarketAppInfo &app : MarketRows::apps(reply)) {
        found +=
            QStringList{
                app.appNumber, QString::number(app.price), QString::number(app.canUsePoint), app.iconUrl, app.fileUrl,
                app.appPackage}
                .join(',') +
            ';';
    }
    QCOMPARE(found, read);
}

void tst_MarketRows::status_data()
{
    QTest::addColumn<QString>("ownVersion");
    QTest::addColumn<QByteArray>("rows");
    QTest::addColumn<bool>("areTestApps");
    QTest::addColumn<QString>("states");
    const auto row = [](const char *name, const char *own, const char *rows, const char *states,
                        bool areTestApps = false) {
        QTest::newRow(name) << own << QByteArray(rows) << areTestApps << states;
    };
    // Each digit is the status of one row: 0 not installed, 1 installed, 2 installed in another
    // version. As numbers 1.1 and 1.10 would be equal; as texts they differ.
    row("versions are texts", "1.1", "['1','hello','1.1'],['2','hello','1.10']", "12");
    row("other and missing ids", "1.1", "['1','other','1.1'],['2','','1.1'],['3']", "000");
    row("no version offers no update", "1.1", "['1','hello',''],['2','hello','2']", "12");
    // With no version of its own the installed app is compared by its creation date, 20250101, so
    // that text gives 1 and 1.0 gives 2.
    row("without its own version the date counts", "", "['1','hello','20250101'],['2','hello','1.0']", "12");
    row("books count", "1.1", "['1','moon','1.0']", "1");
    // Both rows offer version 2 against the installed 1.1, yet the first stays at 1 when the list
    // is one of test apps.
    row("the first test app is not compared", "1.1", "['1','hello','2'],['2','hello','2']", "12", true);
}

void tst_MarketRows::status()
{
    QFETCH(QString, ownVersion);
    QFETCH(QByteArray, rows);
    QFETCH(bool, areTestApps);
    QFETCH(QString, states);
    plat::Bench bench;
    const QString path = FileLib::getDocumentsDirectory() + "/a.apk";
    const MarketAppInfo own{.fileName = "a.ipa", .appId = "hello", .version = ownVersion, .createDate = "20250101"};
    // The file has to be there before it is installed, and the path is used again for the book.
    // Only the first install brings a market record along; the book has none and still counts as
    // installed.
    QVERIFY(FileLib::makeFile(path, sample::hello().file()) && AppManager().install(path, &own));
    QVERIFY(FileLib::makeFile(path, sample::moon().file()) && AppManager().install(path));
    QString found;
    for (const MarketAppInfo &app : MarketRows::apps(table("'N','APP_ID','VERSION'", rows), areTestApps))
        found += QString::number(app.status);
    QCOMPARE(found, states);
}

void tst_MarketRows::details()
{
    MarketAppInfo app{
        .appId = "a", .appName = "Listed", .price = 5, .iconUrl = "listed", .status = MarketAppInfo::Installed};
    const QByteArray names = "'ITEM_NAME','SALES_PRICE','ITEM_ICON','DOWNLOAD_URL','카테고리','ITEM_SCRSHOT1','MM_ID'";
    // An answer with columns but no row leaves the record as it was.
    MarketRows::readDetails(table(names, ""), app);
    QCOMPARE(app.appName, "Listed");
    // The row is one cell short, so the market ID stays empty. The null icon keeps the listed one.
    MarketRows::readDetails(table(names, "['Told',null,null,'dir/a$b.apk','Games','s$t']"), app);
    QCOMPARE(QStringList({app.appId, app.appName, app.iconUrl, app.fileUrl, app.fileName, app.categoryStr,
                          app.sampleUrl, app.marketID}),
             QStringList({"a", "Told", "listed", "dir/a", "b.apk", "Games", "s", ""}));
    // A null price, unlike the null icon, does replace the old value: 5 becomes 0.
    QCOMPARE(app.price, 0);
    QCOMPARE(app.status, MarketAppInfo::Installed);
}

void tst_MarketRows::screenShots()
{
    const auto read = [](const char *row) { return MarketRows::screenShots(table("", row)); };
    // Shots are found by place, after the first two cells, and no more than four are read, so e is
    // dropped. The cell $y has nothing before its mark but keeps its place as an empty text.
    QCOMPARE(read("['1','n','a$x','$y','c','d$','e$']"), QStringList({"a", "", "c", "d"}));
    // A cell with the mark alone ends the shots, so b behind it is not read.
    QCOMPARE(read("['1','n','$','b$x']"), QStringList());
    QCOMPARE(read("['1','n','a$x']"), QStringList{"a"});
}

void tst_MarketRows::categoryOfACode()
{
    plat::Bench bench;
    QCOMPARE(DOZStoreHelper::getCategoryNameWithGroupCode("0101"), "라이프스타일");
    QCOMPARE(DOZStoreHelper::getCategoryNameWithGroupCode("%"), "");
    // Both numbers lie outside their tables and must give empty texts; joined, one comparison
    // covers the two.
    QCOMPARE(DOZStoreHelper::getCategoryName(7) + DOZStoreHelper::getSortOptionOrder(-1), "");
}

static const TestCase s_case = testCase<tst_MarketRows>();

#include "tst_MarketRows.moc"
