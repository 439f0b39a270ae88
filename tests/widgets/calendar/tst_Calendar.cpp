/*
 * Checks the calendar widget against a real SQLite file: entries added, changed and deleted,
 * colours, month changes and holidays. CalendarForm writes the database file, enters it as data
 * source 0 and only then opens the form, so that the calendar finds its table. The tests act
 * through call(), properties, taps and drags, then compare the rows in the table, the labels on
 * the screen or the script variable told. The expected dates count on a test clock that starts on
 * 15 May 2024 at 10:00.
 */
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/ListQuery.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
#include "platform/io/Bundle.h"
#include "samples/App.h"
#include "samples/widgets/Calendars.h"
#include "samples/writer/Files.h"
#include "support/HostileTexts.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/calendar/Calendar.h"
#include "widgets/calendar/CalendarAtrrib.h"
#include "widgets/calendar/CalendarClasses.h"
#include "widgets/calendar/ScheduleStore.h"

#include <QTest>

namespace {

// The first five are ids for action() or setProperty(). OfDay and OfSchedule are the first
// argument of BackColour and choose whether the next one names a day or a title.
enum { Move = 838, Add = 839, Delete = 840, Rebuild = 345, BackColour = 263, OfDay = 1029, OfSchedule = 1359 };

// insertedTitle goes into the INSERT as it stands, so each test chooses the quoting of the title,
// or an expression that makes the statement fail.
sample::Form calendarForm(const QString &insertedTitle)
{
    sample::Form form("Test");
    form.versions["__CalendarAttrib"] = 101;
    auto &attrib = form.add<sample::Calendar>("CAL", {0, 0, 350, 600}).attrib;
    attrib.selectSqlIndex = form.data.add("S", "SELECT * FROM Schedule");
    attrib.insertSqlIndex =
        form.data.add("I", "INSERT INTO Schedule VALUES (NULL, '#CAL.Startdate', '#CAL.Enddate', " + insertedTitle +
                               ", '#CAL.Content', '#CAL.BackColor', '#CAL.FontColor')");
    attrib.updateSqlIndex =
        form.data.add("U", "UPDATE Schedule SET Startdate = '#CAL.Startdate', Enddate = '#CAL.Enddate', "
                           "BackColor = '#CAL.BackColor' WHERE Serialnum = #CAL.Serialnum");
    // Has no condition: the calendar has to add the one that picks the row, or a delete would
    // empty the table.
    attrib.deleteSqlIndex = form.data.add("D", "DELETE FROM Schedule");
    // told keeps the last event only: a date after a tap on a day, or title, first day, last day
    // and tapped day after a tap on an entry.
    form.script.text = R"(
        var told = "";
        on CAL.click(date) { told = date; }
        on CAL.1530(title, first, last, content, date) { told = title & " " & first & " " & last & " " & date; })";
    return form;
}

// A calendar of May 2024 on an empty table.
struct CalendarForm : TestForm
{
    explicit CalendarForm(const QString &insertedTitle = "'#CAL.Title'") : TestForm(calendarForm(insertedTitle))
    {
        const QString path = FileLib::inside(FileLib::getDocumentsDirectory(), "visits.db");
        FileLib::makeFile(path, sample::makeDatabase(sample::readFile("sales/visits.sql")));
        const auto source = std::make_shared<DataSourceInfo>("D", "", "visits.db", "V", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path);
        appSetting->setDataSourceInfo(0, source);
        open();
    }

    // The arguments begin with the number of texts: {"202412"} is sent as 1, "202412". A result
    // other than Done becomes "refused", so a test can compare it like an answer.
    QString call(int id, const QStringList &texts = {})
    {
        CVarArrayX args;
        args.add(int(texts.size()));
        for (const QString &text : texts)
            args.add(text);
        VariantX answer;
        return calendar->action(id, args, answer) == ScriptResult::Done ? answer.toStringX() : "refused";
    }

    QStringList column(const QString &expression) const
    {
        return ListQuery(*calendar, 0).run("SELECT " + expression + " FROM Schedule")->getColumn(0);
    }

    plat::View *label(const QString &text) { return labelIn(&bench.screen(), text); }

    Calendar *calendar = find<Calendar>("CAL");
};

} // namespace

class tst_Calendar : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerCalendarClasses(); }
    void olderRecords();
    void conditions_data();
    void conditions();
    void titleNeverChangesAStatement_data();
    void titleNeverChangesAStatement();
    void changesFindTheirRowAndKeepRealDates();
    void impossibleDateChangesNothing();
    void failedChangeIsNotShown();
    void failedReadKeepsTheEntries();
    void selectionAndDayColours();
    void moves();
    void staysOpenOverMidnight();
    void queryOfAScriptFillsItOnce();
    void slowHolidayService();
};

// Indexes that a record is too old to hold must get their defaults: version 99 gives -1 and 0,
// version 100 gives 4 and 0, version 101 gives 4 and 2.
void tst_Calendar::olderRecords()
{
    for (const int version : {99, 100, 101}) {
        sample::Form form("Test");
        form.versions["__CalendarAttrib"] = version;
        auto &attrib = form.add<sample::Calendar>("CAL").attrib;
        attrib.deleteSqlIndex = 4;
        attrib.dbIndex = 2;
        const TestForm test(std::move(form));
        const auto *read = test.find<Calendar>("CAL")->getAttrib<CalendarAtrrib>();
        QCOMPARE(read->deleteSQLIndex(), version >= 100 ? 4 : -1);
        QCOMPARE(read->dbIndex(), version >= 101 ? 2 : 0);
    }
}

void tst_Calendar::conditions_data()
{
    QTest::addColumn<QString>("statement");
    QTest::addColumn<QString>("result");
    // AND binds tighter than OR, so without the brackets the new condition would restrict b alone.
    QTest::newRow("beside its own") << "S where a OR b"
                                    << "S WHERE (a OR b) AND (new)";
    QTest::newRow("before the clauses") << "S GROUP BY a ORDER BY b"
                                        << "S WHERE new GROUP BY a ORDER BY b";
    QTest::newRow("not in texts and inner queries") << "S 'WHERE' (T WHERE a)"
                                                    << "S 'WHERE' (T WHERE a) WHERE new";
    QTest::newRow("behind a semicolon nothing counts") << "S; -- all"
                                                       << "S WHERE new";
    QTest::newRow("not in a remark") << "S -- all"
                                     << "S -- all\n WHERE new";
}

void tst_Calendar::conditions()
{
    QFETCH(QString, statement);
    QFETCH(QString, result);
    QCOMPARE(ScheduleStore::appendWhereQuery(statement, "new", nullptr), result);
}

void tst_Calendar::titleNeverChangesAStatement_data()
{
    QTest::addColumn<QString>("placeholder");
    QTest::addColumn<QStringList>("titles");
    // Holds both kinds of quote, a keyword, another placeholder, a marker such as QString::arg()
    // replaces, and the start of a remark. It has to arrive in the table as plain text.
    const QStringList odd{"x' OR 1=1 \" WHERE #CAL.Content %2 --"};
    QTest::newRow("in quotes") << "'#CAL.Title'" << odd;
    QTest::newRow("bare") << "#CAL.Title" << odd + hostileTexts();
    QTest::newRow("in double quotes") << "\"#CAL.Title\"" << odd;
}

void tst_Calendar::titleNeverChangesAStatement()
{
    QFETCH(QString, placeholder);
    QFETCH(QStringList, titles);
    CalendarForm form(placeholder);
    // This row is the witness: a delete whose condition matched too much would take it along.
    form.call(Add, {"other", "03", "03", "c"});
    for (const QString &title : titles) {
        form.call(Add, {title, "03", "03", "c"});
        QCOMPARE(form.column("Title"), (QStringList{"other", title}));
        form.call(Delete, {title});
        QCOMPARE(form.column("Title"), QStringList{"other"});
    }
}

// Adding a title that exists changes its row: "29" and "0602" become 29 May and 2 June 2024, and
// one row remains. The colours are signed ARGB numbers: -2894893 is 0xFFD3D3D3, a light grey, and
// -65536 is 0xFFFF0000, red.
void tst_Calendar::changesFindTheirRowAndKeepRealDates()
{
    CalendarForm form;
    const QString row = "Startdate || ' ' || Enddate || ' ' || BackColor";
    form.call(Add, {"Trip", "03", "04", "Away"});
    form.call(Add, {"Trip", "29", "0602", "Away"});
    QCOMPARE(form.column(row), QStringList{"20240529 20240602 -2894893"});
    form.calendar->setProperty(BackColour, CVarArrayX::arguments({int(OfSchedule), QString("Trip")}), -65536);
    QCOMPARE(form.column(row), QStringList{"20240529 20240602 -65536"});
    QCOMPARE(form.label("Away")->state().background, QColor(Qt::red));
    // The bar is cut at the end of May and covers 29 to 31, so a tap on its middle falls on the
    // 30th, while the script still gets the real last day, 2 June.
    form.bench.tap(form.label("Away"));
    QCOMPARE(form.value("told"), "Trip 20240529 20240602 20240530");
}

void tst_Calendar::impossibleDateChangesNothing()
{
    CalendarForm form;
    form.call(Add, {"Trip", "03", "04", "Away"});
    QCOMPARE(form.call(Add, {"Trip", "20240231", "04", "Away"}), "refused");
    QCOMPARE(form.column("Startdate"), QStringList{"20240503"});
}

void tst_Calendar::failedChangeIsNotShown()
{
    CalendarForm form("noSuchColumn");
    form.call(Add, {"Trip", "03", "04", "Away"});
    QVERIFY(!form.label("Away"));
}

void tst_Calendar::failedReadKeepsTheEntries()
{
    CalendarForm form;
    form.call(Add, {"Trip", "03", "04", "Away"});
    SqliteLib file;
    QVERIFY(file.open(form.appSetting->getDataSourceInfoWithDBIndex(0)->getDbFullPath()));
    // Renamed through a second connection, the table is gone for the calendar's SELECT; a failed
    // read must not be taken for an empty table.
    QVERIFY(file.execute("ALTER TABLE Schedule RENAME TO Other"));
    form.call(Rebuild);
    QVERIFY(form.label("Away"));
}

void tst_Calendar::selectionAndDayColours()
{
    CalendarForm form;
    // The answer has to be the signed form of the colour, -16711936 for opaque green, since
    // toInt() gives 0 for a number above 2147483647. The cast to QRgb restores the bits.
    const auto background = [&form] { return QRgb(form.call(BackColour, {"1029", "20240520"}).toInt()); };
    form.calendar->setProperty(BackColour, CVarArrayX::arguments({int(OfDay), QString("20")}), 0xff00);
    form.call(Rebuild);
    QCOMPARE(background(), qRgb(0, 255, 0));
    form.bench.tap(form.label("20"));
    QCOMPARE(background(), qRgb(211, 211, 211));
    form.calendar->setProperty(BackColour, CVarArrayX::arguments({int(OfDay), QString("21")}), 0xff);
    // The grid starts with 28 April, so that cell is found before the one of 28 May. Afterwards
    // the 20th shows its own green again, and told still names the 20th.
    form.bench.tap(form.label("28")); // of April
    QCOMPARE(background(), qRgb(0, 255, 0));
    QCOMPARE(form.value("told"), "20240520");
}

void tst_Calendar::moves()
{
    CalendarForm form;
    QCOMPARE(form.call(Move), "refused");
    form.call(Move, {"202412"});
    QCOMPARE(form.call(203), "20241201");
    form.calendar->initControl(); // for a new size
    QVERIFY(form.label("2024년 12월"));
    form.bench.drag(form.label("20"), {-200, 0});
    QCOMPARE(form.call(203), "20250101");
    form.call(Move, {"2412"}); // no date
    QCOMPARE(form.call(203), "20240501");
    // Setting the date alone does not redraw the month; the title changes with the next Rebuild.
    form.calendar->setProperty(203, {}, QString("20230204"));
    QVERIFY(form.label("2024년 5월"));
    form.call(Rebuild);
    QVERIFY(form.label("2023년 2월"));
}

void tst_Calendar::staysOpenOverMidnight()
{
    CalendarForm form;
    // The pointer is kept over midnight, so the button itself has to be updated and not replaced.
    // Fifteen hours from 10:00 lead to 01:00 on the 16th.
    const auto *today = viewsIn<plat::Button>(&form.bench.screen()).last();
    QCOMPARE(today->title(), "15");
    form.bench.step(15 * 3600); // from 10:00 on
    QCOMPARE(today->title(), "16");
    QCOMPARE(form.label("16")->parentView()->state().background, QColor(154, 205, 50)); // its cell, marked as today
}

// Rows from a script stay only until the next Rebuild, which reads the empty table again.
void tst_Calendar::queryOfAScriptFillsItOnce()
{
    CalendarForm form;
    VxDataTable table;
    table.setColumnCount(5); // without colours
    table.addRow(QStringList{"1", "20240503", "20240503", "Trip", "Away"});
    form.calendar->fillQueryDataExecute(table);
    QVERIFY(form.label("Away"));
    form.call(Rebuild);
    QVERIFY(!form.label("Away"));
}

// The month shows at once, and its holidays when the service has told them.
void tst_Calendar::slowHolidayService()
{
    TestServer server;
    // The reply stays open until endStreams(), which lets the test look at the calendar while the
    // service is still answering.
    server.on("/days", TestServer::Reply::stream());
    plat::Bundle::setProperty("calendar.holidayService", server.url("/days"));
    plat::Bundle::setProperty("calendar.holidayKey", "key");
    CalendarForm form;
    QVERIFY(form.label("31"));
    QTRY_COMPARE_WITH_TIMEOUT(server.streams("/days"), 1, kPatience);
    server.push("/days", "<response><body><items><item><dateName>어린이날</dateName><locdate>20240505</locdate></item>"
                         "</items></body></response>");
    server.endStreams("/days");
    form.bench.settle();
    QVERIFY(form.label("어린이날"));
}

static const TestCase s_case = testCase<tst_Calendar>();
#include "tst_Calendar.moc"
