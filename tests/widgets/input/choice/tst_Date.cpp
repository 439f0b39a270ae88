#include "engine/document/processing/ProcessEventCondition.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Keys.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/choice/Date.h"
#include "widgets/input/choice/DatePickerView.h"
#include "widgets/input/text/Input.h"

#include <QTest>

using Record = sample::DateAttrib;

namespace {

Date *addDate(TestForm &form, const std::function<void(Record &)> &describe = {})
{
    sample::Date date;
    date.rect = {20, 60, 300, 50};
    if (describe)
        describe(date.attrib);
    return form.add<Date>(date);
}

// The dialog that a tap on the widget opens, on the screen.
DatePickerView *open(TestForm &form, Date &date)
{
    form.bench.step();
    form.bench.tap(date.getAtomView());
    const auto &shown = form.screen.screen()->view()->views();
    auto *picker = shown.empty() ? nullptr : dynamic_cast<DatePickerView *>(shown.back());
    if (picker)
        form.bench.screen().insert(picker);
    form.bench.step();
    return picker;
}

void turn(TestForm &form, DatePickerView &picker, int wheel, int wheels, int rows)
{
    const double width = 308. / wheels;
    for (int i = 0; i < rows; ++i) { // a tap on the next row
        form.bench.tap(picker.dialogView(), {16 + width * (wheel + 0.5), 62 + 85 + 36});
        form.bench.step(1);
    }
}

void press(TestForm &form, DatePickerView &picker, int button)
{
    form.bench.tap(picker.dialogView(), {16 + 77 * (button + 0.5), 286});
    form.bench.step();
}

enum Button { Cancel, Delete, Next, Ok };

} // namespace

class tst_Date : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void values_data();
    void values();
    void asDatabasesWriteIt_data();
    void asDatabasesWriteIt();
    void minutesAfterMidnight();
    void withoutRecord();
    void comparedAsDatabasesWriteIt();
    void displayTextAsValue();
    void writtenBack_data();
    void writtenBack();
    void nextDay_data();
    void nextDay();
    void picking_data();
    void picking();
    void lengthOfMonths();
    void beginsWithWhatShows();
    void goesOn();
    void openedByTheTabKey();
    void readOnly();
};

void tst_Date::values_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("format");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("shown");
    QTest::newRow("a date") << int(Record::Date) << ""
                            << "20240229"
                            << "20240229"
                            << "2024-02-29";
    QTest::newRow("as databases write it") << int(Record::Date) << ""
                                           << "2024-02-29"
                                           << "20240229"
                                           << "2024-02-29";
    QTest::newRow("with Korean units") << int(Record::Date) << "년월일"
                                       << "20240229"
                                       << "20240229"
                                       << "2024년02월29일";
    QTest::newRow("a time") << int(Record::Time) << ""
                            << "091500"
                            << "091500"
                            << "09:15";
    QTest::newRow("a duration") << int(Record::Time) << ""
                                << "36:30"
                                << "3630"
                                << "36:30";
    QTest::newRow("both") << int(Record::DateAndTime) << ""
                          << "20240229091500"
                          << "20240229091500"
                          << "2024-02-29 09:15";
    QTest::newRow("no date") << int(Record::Date) << ""
                             << "20241399"
                             << "20241399"
                             << "2024-13-99";
    QTest::newRow("a number that stands for no date") << int(Record::Date) << ""
                                                      << "0"
                                                      << "0"
                                                      << "0";
    QTest::newRow("nothing") << int(Record::Date) << ""
                             << ""
                             << ""
                             << "";
}

void tst_Date::values()
{
    QFETCH(QString, text);
    TestForm form;
    auto *date = addDate(form, [](Record &record) {
        QFETCH(int, kind);
        QFETCH(QString, format);
        record.kind = kind;
        record.format = format;
        record.dataFlags = Record::FormatData;
    });
    QVERIFY(date->getContentString(false).startsWith(date->nIsDateAtom() == 1 ? "1000" : "20240515")); // the present
    date->setContentString(text, false);
    QTEST(date->getContentString(false), "value");
    VariantX shown;
    date->getProperty(203, {}, shown);
    QTEST(shown.toStringX(), "shown");
}

void tst_Date::asDatabasesWriteIt_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("stored");
    QTest::addColumn<QString>("read"); // by a script
    QTest::newRow("a date") << int(Record::Date) << "2024-02-29"
                            << "20240229";
    QTest::newRow("a date with midnight behind") << int(Record::Date) << "2024-02-29 00:00:00.000"
                                                 << "20240229";
    QTest::newRow("a time") << int(Record::Time) << "09:15:30.0000000"
                            << "091530";
    QTest::newRow("a time in a column of numbers") << int(Record::Time) << "91530"
                                                   << "091530";
    QTest::newRow("a time before ten") << int(Record::Time) << "9:15:30"
                                       << "091530";
    QTest::newRow("midnight there") << int(Record::Time) << "0"
                                    << "000000";
    QTest::newRow("a time without seconds") << int(Record::Time) << "0915"
                                            << "0915";
    QTest::newRow("both") << int(Record::DateAndTime) << "2024-02-29 09:15:30.123"
                          << "20240229091530";
}

void tst_Date::asDatabasesWriteIt()
{
    QFETCH(QString, stored);
    TestForm form;
    auto *date = addDate(form, [](Record &record) {
        QFETCH(int, kind);
        record.kind = kind;
    });
    date->setDisplayData(stored);
    VariantX value;
    date->getProperty(203, {}, value);
    QTEST(value.toStringX(), "read");
    date->setContentString(stored, true);
    QTEST(date->getContentString(false), "read");
}

// A column of numbers drops all zeros in front.
void tst_Date::minutesAfterMidnight()
{
    TestForm form;
    auto *date = addDate(form, [](Record &record) {
        record.kind = Record::Time;
        record.type = Record::Int;
    });
    date->setContentString("4500", true);
    QCOMPARE(date->getContentString(false), "004500");
}

// As in a damaged file.
void tst_Date::withoutRecord()
{
    Date date;
    date.setAttrib(nullptr);
    QCOMPARE(date.digitsIn("2024-02-29"), "20240229");
}

void tst_Date::comparedAsDatabasesWriteIt()
{
    sample::Form written("Test");
    written.add<sample::Date>("DUE", {20, 60, 300, 50});
    sample::setFormula(written.add<sample::Input>("RESULT", {20, 120, 300, 50}).attrib, "DUE", "DUE");
    TestForm form(std::move(written));
    form.open();
    auto *due = form.find<Date>("DUE");
    due->setDisplayData("2024-02-29");
    due->onRunOperate();
    QCOMPARE(form.find<Input>("RESULT")->getContentString(false), "20240229");
    QVERIFY(ProcessEventCondition({"", ">", "", "DUE", "20240101"}).compare(*form.document));
}

void tst_Date::displayTextAsValue()
{
    TestForm form;
    auto *date = addDate(form, [](Record &record) { record.format = "Month DD, YYYY"; });
    const QString shown = date->getValueToDateFormat("20240131");
    QCOMPARE(shown, "January 31, 2024");
    date->setContentString(shown, true);
    QCOMPARE(date->getContentString(false), "20240131");
}

void tst_Date::writtenBack_data()
{
    QTest::addColumn<QString>("script");
    QTest::newRow("at once") << R"(TO.value = "20261226"; TO.value = TO.value;)";
    QTest::newRow("after another one was read")
        << R"(TO.value = "20261226"; var old = TO.value; TO.value = "20200101"; var other = TO.value; TO.value = old;)";
    QTest::newRow("into another date") << R"(FROM.value = "20261226"; TO.value = FROM.value;)";
    QTest::newRow("from a database that writes midnight behind") << "TO.value = FROM.value;";
}

// A script reads the date as it is shown.
void tst_Date::writtenBack()
{
    QFETCH(QString, script);
    sample::Form written("Test");
    for (const char *name : {"FROM", "TO"}) {
        Record &record = written.add<sample::Date>(name, {20, 60, 300, 50}).attrib;
        record.format = "DD/MM/YYYY";
        record.dataFlags = Record::FormatData;
    }
    written.script.text = "on 96() { " + script + " }";
    TestForm form(std::move(written));
    form.open();
    form.find<Date>("FROM")->setDisplayData("2026-12-26 00:00:00.000");
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.find<Date>("TO")->getContentString(false), "20261226");
}

void tst_Date::nextDay_data()
{
    QTest::addColumn<QString>("day");
    QTest::addColumn<QString>("next");
    QTest::newRow("in the next month") << "20240131"
                                       << "20240201";
    QTest::newRow("in the next year") << "20231231"
                                      << "20240101";
    QTest::newRow("no such day") << "20240230"
                                 << "";
    QTest::newRow("too short") << "202401"
                               << "";
}

void tst_Date::nextDay()
{
    QFETCH(QString, day);
    QTEST(Date().getDateIncrease(day), "next");
}

void tst_Date::picking_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<int>("wheel");
    QTest::addColumn<int>("rows");
    QTest::addColumn<int>("button");
    QTest::addColumn<QString>("value");
    QTest::addColumn<int>("changes");
    const int date = Record::Date, time = Record::Time, both = Record::DateAndTime;
    QTest::newRow("a later day") << date << 2 << 2 << int(Ok) << "20240517" << 1;
    QTest::newRow("a later year") << date << 0 << 1 << int(Ok) << "20250515" << 1;
    QTest::newRow("a later minute") << time << 1 << 1 << int(Ok) << "100100" << 1;
    QTest::newRow("a later hour") << both << 3 << 1 << int(Ok) << "20240515110000" << 1;
    QTest::newRow("cancelled") << date << 2 << 1 << int(Cancel) << "20240515" << 0;
    QTest::newRow("emptied") << date << 2 << 1 << int(Delete) << "" << 1;
    QTest::newRow("not changed") << date << 2 << 0 << int(Ok) << "20240515" << 0;
}

void tst_Date::picking()
{
    QFETCH(int, wheel);
    QFETCH(int, rows);
    QFETCH(int, button);
    QFETCH(int, kind);
    TestForm form;
    auto *date = addDate(form, [&](Record &record) { record.kind = kind; });
    DatePickerView *picker = open(form, *date);
    QVERIFY(picker);
    turn(form, *picker, wheel, kind == Record::Date ? 3 : kind == Record::Time ? 2 : 5, rows);
    press(form, *picker, button);
    QTEST(date->getContentString(false), "value");
    QTEST(form.raisedCount(98), "changes");
    QCOMPARE(form.raisedCount(53), 1);
    QCOMPARE(form.raisedCount(55), 1);
}

void tst_Date::lengthOfMonths()
{
    TestForm form;
    auto *date = addDate(form);
    date->setContentString("20240131", false);
    DatePickerView *picker = open(form, *date);
    turn(form, *picker, 1, 3, 1);
    QCOMPARE(picker->moment().date(), QDate(2024, 2, 29));
    press(form, *picker, Ok);
    QCOMPARE(date->getContentString(false), "20240229");
}

void tst_Date::beginsWithWhatShows()
{
    TestForm form;
    auto *month = addDate(form, [](Record &record) { record.format = "YYYY-MM"; });
    month->setContentString("202402", false);
    DatePickerView *picker = open(form, *month);
    QCOMPARE(picker->moment().date(), QDate(2024, 2, 15));
    press(form, *picker, Ok);
    QCOMPARE(month->getContentString(false), "202402");

    month->setContentString("0", false); // of a number column
    press(form, *open(form, *month), Ok);
    QCOMPARE(month->getContentString(false), "20240515");
}

void tst_Date::goesOn()
{
    sample::Form written("Test");
    auto &day = written.add<sample::Date>("DAY", {20, 60, 300, 50});
    day.order = 1;
    written.add<sample::Input>("NAME", {20, 120, 300, 50}).order = 2;
    TestForm form(std::move(written));
    form.open();
    auto *date = form.find<Date>("DAY");
    press(form, *open(form, *date), Next);
    QCOMPARE(form.document->selectedAtom(), form.find<Input>("NAME"));
    QCOMPARE(form.raisedCount(64), 1);
}

void tst_Date::openedByTheTabKey()
{
    sample::Form written("Test");
    written.add<sample::Input>("NAME", {20, 60, 300, 50}).order = 1;
    written.add<sample::Date>("DAY", {20, 120, 300, 50}).order = 2;
    written.add<sample::Input>("CITY", {20, 180, 300, 50}).order = 3;
    TestForm form(std::move(written));
    form.bench.screen().insert(form.screen.screen()->view(), 0);
    form.open();
    form.bench.step();
    auto *name = form.find<Input>("NAME");
    for (const bool isTaken : {false, true}) {
        name->becomeFirstResponder();
        form.bench.type("\t");
        QVERIFY(!plat::TextBox::focused());
        if (isTaken)
            plat::pressReturnKey();
        else
            plat::pressBackKey();
        form.bench.step();
        QCOMPARE(plat::TextBox::focused(), (isTaken ? form.find<Input>("CITY") : name)->VxTextView());
    }
}

void tst_Date::readOnly()
{
    TestForm form;
    auto *date = addDate(form, [](Record &record) { record.readOnly = true; });
    QVERIFY(!open(form, *date));
    QCOMPARE(form.raisedCount(53), 0);
}

static const TestCase s_case = testCase<tst_Date>();
#include "tst_Date.moc"
