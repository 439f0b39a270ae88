/*
 * Runs the built-in functions the way scripts reach them: an expression is wrapped into a one-line
 * script, which a ScriptForm compiles and calls, and its result is compared as text. Large tables
 * of rows cover texts and dates, while numbers() asks FuncServer directly to see the bare answers.
 * Functions that depend on the app, such as SQL text and server time, get a setting with a data
 * source first. The clock stands still unless a test steps it, so times can be compared exactly.
 */
#include "ScriptBench.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/io/SqliteLib.h"
#include "platform/io/Pasteboard.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QJsonArray>
#include <QTest>

// Built-in functions as scripts call them.
class tst_BuiltIns : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test calls init() and cleanup() around every row as well as every function, so no row
    // sees the clock or alerts of the one before.
    void init() { m_pBench = std::make_unique<plat::Bench>(); } // 15 May 2024, 10:00
    void cleanup() { m_pBench.reset(); }
    void numbers_data();
    void numbers();
    void texts_data();
    void texts();
    void dates_data();
    void dates();
    void random();
    void wrongDate();
    void stopwatch();
    void clipboard();
    void sqlText();
    void serverTime_data();
    void serverTime();
    void timeOfDeviceFile();

private:
    std::unique_ptr<plat::Bench> m_pBench;
};

namespace {

// "=" and the result as text; "" when the call fails, since the expression has no value then.
QString valueOf(const QString &expression)
{
    return ScriptForm("function test() { return \"=\" & " + expression + "; }").call("test");
}

} // namespace

void tst_BuiltIns::numbers_data()
{
    QTest::addColumn<int>("id");
    QTest::addColumn<int>("argCount");
    QTest::addColumn<ScriptResult>("answer");
    // Numbers outside the list and in its gaps must give NotServed, not BadArguments, even though
    // an argument is there.
    for (const int id : {-1, 9, 110, 228, 305, 318})
        QTest::addRow("no function has %d", id) << id << 1 << ScriptResult::NotServed;
    QTest::newRow("one that does nothing") << 208 << 0 << ScriptResult::Done;
    QTest::newRow("without arguments") << 26 << 0 << ScriptResult::BadArguments;
    QTest::newRow("with too few") << 3 << 2 << ScriptResult::BadArguments;
}

void tst_BuiltIns::numbers()
{
    QFETCH(int, id);
    QFETCH(int, argCount);
    QFETCH(ScriptResult, answer);
    FuncServer functions;
    CVarArrayX args;
    // Element 0 of the arguments holds their count and the arguments start at 1, hence the size of
    // argCount + 1. The slots themselves stay empty; only their number matters here.
    args.add(argCount);
    args.setSize(argCount + 1);
    VariantX value = QString("old");
    QCOMPARE(functions.action(-1, id, args, value), answer);
    // None of these calls has a result to give, so the value from before must be left as it was.
    QCOMPARE(value.toStringX(), "old");
    QCOMPARE(functions.setProperty(-1, id, args, value), ScriptResult::NotServed);
}

void tst_BuiltIns::texts_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    // The expression doubles as the name of the row, so a failure shows the call that caused it.
    const auto row = [](const char *expression, const char *value) {
        QTest::newRow(expression) << expression << value;
    };
    row(R"(FormatString())", "=");
    // When arguments run out, the placeholder stays in the text. The next row shows that an
    // inserted "%s" isn't filled again and that the surplus "c" is dropped.
    row(R"(FormatString("%s-%s", "a"))", "=a-%s");
    row(R"(FormatString("%s-%s!", "%s", "b", "c"))", "=%s-b!");
    row(R"(GetASCII("A"))", "=65");
    row(R"(GetASCII("A", "EUC-KR"))", "=65");
    row(R"(GetASCII("×", "UTF-8"))", "=38851"); // C3 97, the second byte in front
    // Three bytes keep their order, EA B0 80 = 15380608, unlike the two UTF-8 bytes above. EUC-KR
    // also keeps it: B0 A1 = 45217.
    row(R"(GetASCII("가", "UTF-8"))", "=15380608");
    row(R"(GetASCII("가", "EUC-KR"))", "=45217");
    // Character 252 doesn't exist in EUC-KR, which gives -1, as does a charset name that isn't
    // known.
    row(R"(GetASCII(GetChar(252), "EUC-KR"))", "=-1");
    row(R"(GetASCII("A", "ASCII"))", "=-1");
    row(R"(GetChar(44032))", "=가");
    // 65601 - 65536 = 65, the code of A.
    row(R"(GetChar(65601))", "=A"); // 16 bits count
    row(R"(Abs(0 - 2.5))", "=2.5");
    // The colour is opaque and comes as a signed 32-bit number: 0xFF010203 is 4278256131, and
    // minus 2^32 that is -16711165.
    row(R"(GetRgb(1, 2, 3))", "=-16711165");
    // A missing part gives an empty value, but the call itself succeeds; compare the rows that
    // expect no "=" at all.
    row(R"(GetRgb(1, 2))", "=");
    row(R"(Encoding("가 나", "BASE64"))", "=6rCAIOuCmA==");
    row(R"(Encoding("가", "URL"))", "=%EA%B0%80");
    // The third argument picks the charset whose bytes get escaped; without it they are UTF-8.
    row(R"(Encoding("가", "URL", "EUC-KR"))", "=%B0%A1");
    row(R"(Encoding("가", "ROT13"))", "=가");
    row(R"(Decoding("6rCAIOuCmA==", "BASE64"))", "=가 나");
    row(R"(Decoding("6r!", "BASE64"))", "=");
    row(R"(Decoding("%EA%B0%80", "URL"))", "=가");
    row(R"(Encrypt(1027, "abc", "AES128"))", "=kmO5X6pI1oDm2zr+rSd12w=="); // with the key that servers know
    // 1027 encrypts and 1028 decrypts. The case of the cipher's name doesn't matter.
    row(R"(Encrypt(1028, Encrypt(1027, "비밀 1", "AES128"), "aes128"))", "=비밀 1");
    row(R"(Encrypt(1028, Encrypt(1027, "비밀 1", "key", 0, 1), "key", 0, 1))", "=비밀 1");
    // Text that can't be decrypted comes back unchanged, and so does a method that can't be
    // undone, such as SHA256 below.
    row(R"(Encrypt(1028, "no cipher", "AES128"))", "=no cipher");
    row(R"(Encrypt(1027, "abc", "SHA256"))", "=ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    row(R"(Encrypt(1028, "abc", "SHA256"))", "=abc");
    row(R"(Encrypt(1, "abc", "SHA256"))", "");
    row(R"(MakeSQLString("O'Neil"))", "=O''Neil");
    // Empty text becomes the bare word NULL.
    row(R"(MakeSQLString(""))", "=NULL");
    row(R"(GetResolution("세로"))", "=3376"); // 844 points at scale 2
    row(R"(GetResolution("1239"))", "=1560");
    row(R"(GetResolution("height"))", "=-1");
}

void tst_BuiltIns::texts()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QCOMPARE(valueOf(expression), value);
}

void tst_BuiltIns::dates_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    const auto row = [](const char *expression, const char *value) {
        QTest::newRow(expression) << expression << value;
    };
    row(R"(CurrentDate(1029))", "=20240515");
    row(R"(CurrentDate(1029, "-"))", "=2024-05-15");
    row(R"(CurrentDate(1033))", "=수요일");
    // An unknown style gives an empty value and doesn't fail the call.
    row(R"(CurrentDate(1))", "=");
    row(R"(CurrentTime(1034, ":"))", "=10:00:00");
    row(R"(CurrentTime(1038))", "=0");
    // The step is years/months/days. A month after 31 January would be 31 February, so it ends on
    // the last day, the 29th in 2024.
    row(R"(CalcDate(1029, "20240131", "0/1/0"))", "=20240229");
    // Years and months come first, then days: 31 January 2024 becomes 31 March 2025, and 3 days
    // later it is 3 April.
    row(R"(CalcDate(1029, "20240131", "1/2/3", "."))", "=2025.04.03");
    row(R"(CalcDate(1029, "20240301", -1))", "=20240229");
    // A date that doesn't exist gives an empty value, but a missing argument fails the call, as
    // the next row shows.
    row(R"(CalcDate(1029, "20240231", 1))", "=");
    row(R"(CalcDate(1029, "20240301"))", "");
    row(R"(CalcDate(1033, "20240515"))", "=수요일");
    row(R"(CalcDate(1033, "20240515", 1))", "=목요일");
    // Days from the first date to the second, so an earlier second date gives a negative number.
    row(R"(CalcDate(1039, "20240101", "20231231"))", "=-1");
    row(R"(CalcDate(1039, "20240101", "soon"))", "=");
    row(R"(CalcTime(1034, "0930", "-0015", ":"))", "=09:15");
    row(R"(CalcTime(1034, "093000", "+010203", ":"))", "=10:32:03");
    // For 1034 the step needs its sign; "15" alone is not taken.
    row(R"(CalcTime(1034, "0930", "15", ":"))", "=");
    // From 09:00 back to 08:30 the minus sits on the minutes, not in front of the whole.
    row(R"(CalcTime(1040, "0900", "0830", ":"))", "=00:-30");
    row(R"(CalcTime(1040, "0900", "101112", ":"))", "=01:11:12");
    // The step is laid out like a date and time: here one month and one second. 31 January
    // 23:59:59 goes to 29 February 23:59:59 and then over midnight to 1 March.
    row(R"(CalcTime(1041, "20240131235959", "00000100000001", ""))", "=20240301000000");
    row(R"(CalcTime(1041, "20240301000000", "-00000000000001"))", "=20240229235959");
    row(R"(CalcTime(1041, "20240301000000", "1"))", "");
    // The difference leads with days: one day, then 01:02:03.
    row(R"(CalcTime(1042, "20240101000000", "20240102010203", ":"))", "=01:01:02:03");
    row(R"(CalcTime(1034, "0930", ""))", "");
    row(R"(CheckVaildDate("20240229"))", "=1");
    row(R"(CheckVaildDate("20230229"))", "=0");
    row(R"(CheckValidTime("123000"))", "=1");
    row(R"(CheckValidTime("09:30:00"))", "=1");
    row(R"(CheckValidTime("25:00:00"))", "=0");
    // Seven digits are just a wrong time, but the five characters of "12:30" below make the call
    // fail.
    row(R"(CheckValidTime("1230000"))", "=0");
    row(R"(CheckValidTime("12:30"))", "");
    row(R"(DateTypeReplace("2024-05-06", "yyyy.MM.dd"))", "=2024.05.06");
    row(R"(DateTypeReplace("2024-05-06 07:08:09", "HH:mm"))", "=07:08");
    row(R"(TimeConvert(1338, 3723))", "=01:02:03");
    // 90000 seconds are 25 hours; whole days fall away and 01:00:00 is left.
    row(R"(TimeConvert(1338, 90000))", "=01:00:00");
    row(R"(TimeConvert(1337, "1:02:03"))", "=3723");
}

void tst_BuiltIns::dates()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QCOMPARE(valueOf(expression), value);
    // Rows that fail must do so silently; the formats that bring up a message are in wrongDate().
    QVERIFY(!plat::shownAlert());
}

void tst_BuiltIns::random()
{
    ScriptForm form("function draw(least, most, count) { return Random(least, most, count); }"
                    "function one(least, most) { return Random(least, most); }");
    const auto draw = [&form](int least, int most, int count) {
        VariantX value;
        form.callFunction("draw", CVarArrayX::arguments({least, most, count}), value);
        QStringList numbers = value.toArray();
        // The draw comes in random order, so it is sorted before comparing.
        numbers.sort();
        return numbers;
    };
    // Asking for as many numbers as the range has must give each of them once.
    QCOMPARE(draw(1, 3, 3), QStringList({"1", "2", "3"}));
    // Two numbers from a range of one can't differ, so here repeats are allowed instead of
    // searching forever.
    QCOMPARE(draw(7, 7, 2), QStringList({"7", "7"}));
    // The range holds 2^31 numbers, one more than an int can count. removeDuplicates() returns how
    // many it took out, so 0 means that all 1000 differ.
    QCOMPARE(draw(0, std::numeric_limits<int>::max(), 1000).removeDuplicates(), 0);
    QCOMPARE(draw(1, 9, -1), QStringList());
    QCOMPARE(draw(1, 9, std::numeric_limits<int>::max()), QStringList()); // not while the memory lasts
    // Without a count the result is a single number, and equal bounds give an empty one, unlike
    // the list above.
    QCOMPARE(form.call("one", {5, 5}), "");
    QVERIFY(QStringList({"5", "6"}).contains(form.call("one", {5, 6})));
}

void tst_BuiltIns::wrongDate()
{
    // ScriptBench brings a bench of its own, so the one from init() has to go first.
    m_pBench.reset();
    ScriptBench phone;
    for (const QString expression : {R"(DateTypeReplace("2024-5-6", "yyyy"))", R"(TimeConvert(1337, "1:2"))",
                                     R"(TimeConvert(1337, "1:2:99"))", R"(TimeConvert(1337, "1::3"))"}) {
        QCOMPARE(phone.valueOf(expression), "");
        QVERIFY2(plat::shownAlert(), qPrintable(expression));
        QCOMPARE(plat::shownAlert()->text, "날짜나 시간 형식이 올바르지 않습니다.");
        // The message must be answered and the clock stepped before the next expression, or the
        // alert of this one could pass for the next.
        plat::answer(0);
        phone.bench.step(1);
    }
}

void tst_BuiltIns::stopwatch()
{
    ScriptForm form("function begin() { TimeCheck(1051); } function read(label) { return TimeCheck(0, label); }");
    // Before the watch is started there is nothing to report.
    QCOMPARE(form.call("read", {QString("x")}), "");
    form.call("begin");
    m_pBench->step(61.5);
    // 61.5 seconds after 10:00:00 it is 10:01:01.5; hours, minutes and seconds are written without
    // leading zeros.
    const QString times = "시작 시간 = 10:0:0.000\n종료 시간 = 10:1:1.500\n처리 시간 = 61.500";
    QCOMPARE(form.call("read"), times);
    // Reading doesn't stop or reset the watch, so the times are the same; a label adds a line in
    // front.
    QCOMPARE(form.call("read", {QString("load")}), "[load]\n" + times);
}

void tst_BuiltIns::clipboard()
{
    valueOf(R"(ClipBoardCopy("가"))");
    QCOMPARE(plat::Pasteboard::items().value(0).value("public.utf8-plain-text"), QByteArray("가"));
}

// In MySQL a backslash would take the closing quote along.
void tst_BuiltIns::sqlText()
{
    const auto setting = std::make_shared<AppSetting>();
    // The kind of database decides the escaping: for MySQL the backslash is doubled along with the
    // quote, while the plain rows above double only the quote.
    setting->setDataSourceInfo(1, std::make_shared<DataSourceInfo>("", "", "", "", "", DataSourceInfo::MySql, 1));
    ScriptForm form("function test(text) { return MakeSQLString(text); }");
    form.setAppSetting(setting);
    QCOMPARE(form.call("test", {QString(R"(\' OR 1=1)")}), R"(\\'' OR 1=1)");
}

void tst_BuiltIns::serverTime_data()
{
    QTest::addColumn<int>("dbKind");
    QTest::addColumn<QString>("answer");
    QTest::addColumn<QString>("value");
    // The answer is brought into the style that the script asks for, with or without a fraction of
    // a second; the fraction is dropped.
    QTest::newRow("MS SQL") << int(DataSourceInfo::MsSql) << "2024-05-06 07:08:09.123"
                            << "20240506070809";
    QTest::newRow("MySQL") << int(DataSourceInfo::MySql) << "2024-05-06 07:08:09"
                           << "20240506070809";
    QTest::newRow("MySQL with milliseconds") << int(DataSourceInfo::MySql) << "2024-05-06 07:08:09.000"
                                             << "20240506070809";
    // An answer that isn't a date is handed on as it is.
    QTest::newRow("something else") << int(DataSourceInfo::MsSql) << "noon"
                                    << "noon";
}

void tst_BuiltIns::serverTime()
{
    QFETCH(int, dbKind);
    QFETCH(QString, answer);
    QFETCH(QString, value);
    AppServer server(dbKind);
    server.on("/QueryService.do", QJsonObject{{"RESULT_CODE", "1000"},
                                              {"RESULT_DATA", QJsonArray{QJsonArray{answer}}},
                                              {"RESULT_COLUMN_NAME", QJsonArray{"now"}},
                                              {"RESULT_COLUMN_TYPE", QJsonArray{"datetime"}}});
    const auto setting = std::make_shared<AppSetting>();
    server.serve(*setting, AppServer::Json);
    ScriptForm form("function test(style) { return GetServerDateTime(style); }");
    form.setAppSetting(setting);
    QCOMPARE(form.call("test", {QString("yyyyMMddHHmmss")}), value);
}

// A file of the device has nothing but the app's own tables.
void tst_BuiltIns::timeOfDeviceFile()
{
    const auto source = std::make_shared<DataSourceInfo>("", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
    source->setDbFullPath(plat::Device::documents() + "/shop.db");
    QVERIFY(SqliteLib().open(source->getDbFullPath()));
    const auto setting = std::make_shared<AppSetting>();
    setting->setDataSourceInfo(0, source);
    ScriptForm form("function test() { return GetServerDateTime(\"yyyyMMddHHmmss\"); }");
    form.setAppSetting(setting);
    const QDateTime time = QDateTime::fromString(form.call("test"), "yyyyMMddHHmmss");
    // Also catches a call that failed, since neither "" nor "-" parses as a date.
    QVERIFY(time.isValid());
    // Compared with the machine's clock, not the bench's day in May 2024. The text is parsed as
    // local time, so an answer in UTC would be hours off in most zones; a minute leaves room for a
    // slow run.
    QVERIFY(qAbs(time.secsTo(QDateTime::currentDateTime())) < 60);
}

static const TestCase s_case = testCase<tst_BuiltIns>();
#include "tst_BuiltIns.moc"
