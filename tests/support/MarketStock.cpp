/*
 * Fills the market's database and makes the files it hands out. stock() cuts one SQL script into
 * statements and runs them against a database in memory; a first-generation market gets one more,
 * which recodes the products. file() looks a path up in m_files, then tries the bundle, then asks
 * the product table which APP_ID the path belongs to, so packages are found only once stock() has
 * run. What file() makes it keeps in m_files, and later calls get the same bytes.
 */
#include "support/MarketServer.h"

#include "samples/customers/Customers.h"
#include "samples/gallery/Gallery.h"
#include "samples/hello/Hello.h"
#include "samples/moon/Moon.h"

namespace {

// Eight products are listed by hand, so there are 28 in all, or three pages of ten with the last
// one short. These become P101 to P120 with the ids tool1 to tool20; n % 4 / 3 * 1000 is integer
// arithmetic, so only n = 3, 7, 11, 15 and 19 cost 1000. Below 4 there would be too few products
// for the gallery's twelve reviews, which are made from product rows.
constexpr int kFurtherApps = 20; // with the others they fill three pages

// A market has one member here, its USER_ID.
const char g_tables[] = R"(
CREATE TABLE product (NUMB PRIMARY KEY, APP_ID, ITEM_NAME, ITEM_SUMMARY, SALES_PRICE INTEGER DEFAULT 0,
    ITEM_GROUP DEFAULT '101', USER_SCORE REAL DEFAULT 3, TOTSALES_NUM INTEGER DEFAULT 0, FAVOR_LIST INTEGER DEFAULT 0,
    SELLER_ID DEFAULT 'studio@example.com', VERSION DEFAULT '1.0', POINTSALE_LIMIT DEFAULT '0', DV_TOOL DEFAULT 'Zorel',
    DOWNLOAD_URL, ITEM_ICON, ITEM_SCRSHOT1, ITEM_SCRSHOT2, ITEM_SCRSHOT3 DEFAULT '$', ITEM_SCRSHOT4 DEFAULT '$',
    ITEM_DESCRIPT, 카테고리, CATE_JOB DEFAULT 'Common tasks', OS_ENV DEFAULT 'ANDIOS', ITEM_AVI DEFAULT '', DOWNLOAD_NUM,
    ITEM_FILESIZE DEFAULT '24 KB', REGISTER_DAY DEFAULT '2024-01-09', LASTUPDATE_DAY, REVIEW_RATE DEFAULT '0',
    USER_MP DEFAULT 'Everybody', ITEM_EFFICACY DEFAULT 'Saves time',
    ITEM_FUNCTION DEFAULT 'Opens at once and works without a network.', ITEM_MERIT DEFAULT 'Small and simple.',
    MM_ID DEFAULT '', TESTER DEFAULT '', IS_BOOK INTEGER DEFAULT 0);
CREATE TABLE member (ID PRIMARY KEY, PASSWORD, NAME, EMAIL, TEL, POINT INTEGER, CASH INTEGER, COMPANY);
CREATE TABLE market (MARKET_ID, MARKET_NAME, ADMIN_ID, ADMIN_NAME, USER_ID, USER_COUNT, OPEN_APP, OPENDAY, PUBLIC);
CREATE TABLE purchase (CLIENT_ID, PID, PRIMARY KEY (CLIENT_ID, PID));
CREATE TABLE favourite (USER_ID, PID, PRIMARY KEY (USER_ID, PID));
CREATE TABLE review (PID, RE_USERNAME, DT, POINT, DESCRIPT, RE_USER);
CREATE TABLE inquiry (PID, MEMBER, TITLE, CONTENT);
CREATE TABLE report (PID, MEMBER, TYPE, CONTENT);

INSERT INTO member VALUES ('82ann@example.com', 'secret', 'Ann', 'ann@example.com', '010-1234-5678', 1200, 25000, '');
INSERT INTO market VALUES ('M1', 'Book Club', '82bo@example.com', 'Bo', '82ann@example.com', 12, 1, '2023-11-02', 'Y');
INSERT INTO product (NUMB, APP_ID, ITEM_NAME, ITEM_SUMMARY, SALES_PRICE, ITEM_GROUP, USER_SCORE, TOTSALES_NUM, FAVOR_LIST)
VALUES ('P1', 'hello', 'Hello', 'Greets you by your name', 0, '101', 4.5, 5200, 8),
    ('P2', 'customers', 'Customers', 'Your customers and their orders', 0, '102', 4, 3100, 8),
    ('P3', 'gallery', 'Gallery', 'Shapes, buttons and motion', 3000, '105', 3.5, 1800, 8),
    ('P4', 'moon', 'The Moon', 'Four pages about the moon', 0, '201', 5, 950, 8),
    ('P5', 'bundle', 'Starter Bundle', 'Hello and Customers in one', 0, '102', 3, 700, 0),
    ('P6', 'obrien', 'O''B & 100%', 'A name that needs care', 0, '104', 2.5, 400, 0),
    ('P7', 'club', 'Club Notes', 'For members only', 0, '104', 4, 12, 0),
    ('TA1', 'draft', 'Draft', 'Not yet published', 0, '101', 0, 0, 0);
WITH RECURSIVE number (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < :further)
INSERT INTO product (NUMB, APP_ID, ITEM_NAME, ITEM_SUMMARY, SALES_PRICE, TOTSALES_NUM, SELLER_ID)
SELECT 'P' || (100 + n), 'tool' || n, printf('Tool %02d', n), 'One of many', n % 4 / 3 * 1000, 100 - n, 'tools@example.com'
FROM number;
UPDATE product SET DOWNLOAD_URL = printf('storefile/%s.apk$%s.apk', APP_ID, APP_ID),
    ITEM_ICON = APP_ID || '-icon.png$icon.png', ITEM_SCRSHOT1 = APP_ID || '-shot1.png$1.png',
    ITEM_SCRSHOT2 = APP_ID || '-shot2.png$2.png', DOWNLOAD_NUM = TOTSALES_NUM * 2,
    ITEM_DESCRIPT = ITEM_SUMMARY || '. This is a sample, made to try the store with.',
    LASTUPDATE_DAY = date('2024-05-10', -rowid || ' days'),
    카테고리 = CASE ITEM_GROUP WHEN '101' THEN 'Lifestyle' WHEN '102' THEN 'Business' WHEN '105' THEN 'Entertainment'
        ELSE 'Education' END;
UPDATE product SET REVIEW_RATE = '2' WHERE NUMB = 'P1';
UPDATE product SET POINTSALE_LIMIT = '-1', ITEM_AVI = 'http://video.example.com/gallery', REVIEW_RATE = '12' WHERE NUMB = 'P3';
UPDATE product SET IS_BOOK = 1 WHERE NUMB = 'P4';
UPDATE product SET DV_TOOL = 'zip', DOWNLOAD_URL = 'storefile/bundle.zip$bundle.zip' WHERE NUMB = 'P5';
UPDATE product SET MM_ID = 'M1' WHERE NUMB = 'P7';
UPDATE product SET TESTER = '82ann@example.com' WHERE NUMB = 'TA1';
INSERT INTO review VALUES ('P1', 'Bo', '2024-03-01 09:30:00', '4', 'Does what it says.', '82bo@example.com'),
    ('P1', '민수', '2024-04-12 18:05:00', '5', '간단하고 좋아요.', '82minsu@example.com');
INSERT INTO review SELECT 'P3', 'Reader ' || rowid, '2024-04-20 12:00:00', '3.5', 'Review ' || rowid, '' FROM product
ORDER BY rowid LIMIT 12)";

// Runs after the whole script, so 카테고리 is already filled from the old codes and keeps its words:
// the gallery stays 'Entertainment' while its group goes from 105 to 04. CASE reads the old value,
// so no code is changed twice. Groups 104 and 201 both fall to 03, and a FAVOR_LIST of 8 becomes
// 4.
const char g_forFirstGeneration[] =
    "UPDATE product SET OS_ENV = 'ALL', FAVOR_LIST = FAVOR_LIST / 2, ITEM_GROUP = CASE ITEM_GROUP WHEN '102' THEN '01' "
    "WHEN '101' THEN '02' WHEN '105' THEN '04' ELSE '03' END";

// Every product without a sample of its own greets, under its own id.
QByteArray packageFile(const QString &id)
{
    if (id == "customers")
        return sample::customers().file();
    if (id == "gallery")
        return sample::gallery().file();
    if (id == "moon")
        return sample::moon().file();
    // A copy, so the sample itself keeps its id and name. For tool7 both become "tool7"; the
    // sample's own id leaves its name alone.
    sample::Package package = sample::hello();
    if (id != package.id)
        package.id = package.name = id;
    return package.file();
}

} // namespace

void MarketServer::stock(Generation generation)
{
    // The cut is made at each semicolon, even inside a quoted text, so no text in the script may
    // hold one. The last statement has none after it, which would leave an empty piece. Order
    // matters: the general UPDATE sets every DOWNLOAD_URL before P5 gets its own.
    QStringList statements = QString(g_tables).replace(":further", QString::number(kFurtherApps)).split(';');
    if (generation == FirstGeneration)
        statements << g_forFirstGeneration;
    if (!m_db.open(":memory:"))
        qFatal("The market has no database");
    for (const QString &sql : statements) {
        if (!m_db.execute(sql))
            qFatal("The market refuses: %s", qPrintable(sql));
    }
}

// Packages are made when they are first asked for.
QByteArray MarketServer::file(const QString &path)
{
    // An entry goes before anything made here, even if its bytes are empty.
    if (m_files.contains(path))
        return m_files[path];
    // The query below matches only paths that end in .apk, so the bundle is made here. Each line
    // of applist.txt names an entry of the zip, an id and a version. Both packages come straight
    // from packageFile(), so a different file in m_files for hello does not change the bundle.
    if (path == "storefile/bundle.zip") {
        return m_files[path] = sample::zip({{"applist.txt", "a.apk$hello$1.0\r\nb.apk$customers$1.0"},
                                            {"a.apk", packageFile("hello")},
                                            {"b.apk", packageFile("customers")}});
    }
    // "storefile/tool7.apk" gives tool7. A path that no product has leaves no entry behind, so it
    // is looked up again next time and is found once such a product exists.
    const QString id = m_db.openScalar("SELECT APP_ID FROM product WHERE 'storefile/' || APP_ID || '.apk' = ?", {path});
    return id.isEmpty() ? QByteArray() : m_files[path] = packageFile(id);
}
