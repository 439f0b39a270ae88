/*
 * Checks how a plain list turns its data into shown rows, from the text of a single cell to the
 * sum rows placed between and after the data. The tests fill a list and read its ShownRows, which
 * apply decimals and display formats, add the sums and map between data rows and shown rows.
 * CellText then makes the text that is drawn, for instance with separators. Texts use "," between
 * cells and ";" between rows, both for filling and for comparing.
 */
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/list/PlainList.h"
#include "widgets/list/rows/CellText.h"

#include <QTest>

namespace {

// A negative summed leaves the list without a summed column. The flag is added with |=, so that
// column 0 keeps HidesRepeated when it is summed as well.
PlainList::Description sales(const QStringList &sums, int summed = 1)
{
    PlainList::Description list;
    list.attrib.addColumn("T", "DEPT").flags = sample::BrowseAtom::HidesRepeated;
    list.attrib.addColumn("T", "AMOUNT");
    list.attrib.addColumn("T", "NOTE");
    if (summed >= 0)
        list.attrib.columns[summed]->flags |= sample::BrowseAtom::Summed;
    list.attrib.sums = sums;
    return list;
}

QString textOf(const ShownRows &rows)
{
    QStringList texts;
    for (int row = 0; row < rows.count(); ++row)
        texts.append(rows.values(row).join(u','));
    return texts.join(u';');
}

} // namespace

// Qt Test calls initTestCase() first, so the classes are registered before a test adds a list to
// its form. Each _data() slot supplies the rows for the slot of the same name.
class tst_ShownRows : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { PlainList::registerClasses(); }
    void cellText_data();
    void cellText();
    void sumRows_data();
    void sumRows();
    void fieldOfAnotherTableMakesNoGroups();
    void mapsRowsAndFollowsChanges();
    void longSumsStayExact();
};

void tst_ShownRows::cellText_data()
{
    QTest::addColumn<QString>("type");
    QTest::addColumn<int>("decimals");
    QTest::addColumn<QString>("display");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("displayed");
    QTest::addColumn<QString>("drawn");
    const auto row = [](const char *name, QString type, int decimals, QString display, QString value, QString displayed,
                        QString drawn = {}) {
        // A row without its own drawn text expects the displayed text to be drawn unchanged.
        QTest::newRow(name) << type << decimals << display << value << displayed
                            << (drawn.isNull() ? displayed : drawn);
    };
    // A code is separated from its text by = or $. D occurs twice, and the part from $PERIOD on
    // belongs to no code.
    const QString codes = "$USER:A=Apple,B$Banana,,C,D=1,D=a$b$PERIOD:2";
    row("all decimals are written", "float", 2, "", "1234.5", "1234.50", "1,234.50");
    // -1.005 has no exact binary form and lies slightly nearer to 0 as a double, so plain rounding
    // of the double would give -1.00.
    row("halves go away from 0", "float", 2, "", "-1.005", "-1.01");
    // The value becomes 1.0 before the codes are searched, so the code 1 no longer matches.
    row("decimals come before the format", "float", 1, "$USER:1=One", "1", "1.0");
    row("blanks around a number don't count", "float", 2, "", " 12.5 ", "12.50");
    row("texts have no decimals", "varchar", 2, "", " 2.5 ", " 2.5 ", "2.5");
    row("an empty number stays empty", "int", 2, "", "", "");
    row("a code with =", "int", 0, codes, "A", "Apple");
    row("a code with $", "float", 0, codes, "B", "Banana");
    row("a code without text", "char", 0, codes, "C", "C");
    row("the later code counts, up to the decimals", "char", 0, codes, "D", "a$b");
    row("a date is its digits", "char", 0, "$DATE:YYYY-MM-DD", "2024. 02. 29", "2024-02-29");
    // MM occurs twice: after YYYY it is the month 02, after HH the minutes 45. Seconds and their
    // fraction are dropped.
    row("minutes are no month", "datetime", 0, "$DATE:YYYY/MM/DD HH:MM", "2024-02-29 13:45:10.123", "2024/02/29 13:45");
    row("hours and minutes", "char", 0, "$DATE:시분", "134510", "13:45");
    row("with seconds", "char", 0, "$DATE:시분초", "134510", "13:45:10");
    row("with units", "char", 0, "$DATE:HH시mm분", "134510", "13시45분");
    row("what is no date stays", "char", 0, "$DATE:YYYY-MM-DD", "none", "none");
    row("what is no time stays", "char", 0, "$DATE:시분", "-", "-");
    // The fraction is cut, not rounded, since .89 would otherwise end in 902. The number is also
    // too large for 32 bits.
    row("an integer loses its fraction", "int", 0, "", "12345678901.89", "12345678901.89", "12,345,678,901");
    row("separators are set once", "int", 0, "", "1,234", "1234", "1,234");
    row("separators end no number", "double", 2, "", "1,234.5", "1234.50", "1,234.50");
    // Both steps differ here: the displayed value keeps 1234.56, and only drawing rounds it to one
    // decimal.
    row("the format's decimals are only drawn", "double", 0, "$PERIOD:1", "1234.56", "1234.56", "1,234.6");
    row("the dash of a sum row is no 0", "int", 0, "", "-", "-");
    row("the title of a sum row is no number", "float", 0, "$PERIOD:1", "Subtotal", "Subtotal");
}

void tst_ShownRows::cellText()
{
    QFETCH(QString, type);
    QFETCH(int, decimals);
    QFETCH(QString, display);
    QFETCH(QString, value);
    PlainList::Description description;
    sample::BrowseAtom &column = description.attrib.addColumn("T", "F", type);
    column.decimals = decimals;
    column.display = display;
    TestForm form;
    auto *list = form.add<PlainList>(description);
    list->setData(value, 0, 0);

    // The text passes two steps, and the result of the first is the input of the second. A wrong
    // drawn text can therefore have its cause in either.
    const QString displayed = list->shownRows().value(0, 0);
    QTEST(displayed, "displayed");
    QTEST(CellText::getTextBydataType(displayed, *list->findBrowseAtomWithID(0)), "drawn");
}

void tst_ShownRows::sumRows_data()
{
    QTest::addColumn<QStringList>("sums");
    QTest::addColumn<int>("summed");
    QTest::addColumn<QString>("rows");
    QTest::addColumn<QString>("shown");
    const QString rows = "A,10,x;A,20,y;B,5,z";
    // A definition is a title and a key joined by @. T.DEPT closes a group when the department
    // changes, TOTAL closes at the end. A: 10 + 20 = 30.000000; B has one row and keeps its 5 as
    // written. Columns that aren't summed show "-".
    QTest::newRow("a group of one row keeps its text") << QStringList{"Sub@T.DEPT", "Sum@TOTAL"} << 1 << rows
                                                       << "A,10,x;A,20,y;Sub,30.000000,-;B,5,z;Sub,5,-;Sum,35.000000,-";
    // After the last row both sums are due and follow the definitions, Sum before Sub. The text
    // many counts as 0 in the total, but stays as it is in its group of one row.
    QTest::newRow("the order is that of the definitions")
        << QStringList{"Sum@TOTAL", "Sub@T.DEPT"} << 1 << "A,1,x;B,many,y"
        << "A,1,x;Sub,1,-;B,many,y;Sum,1.000000,-;Sub,many,-";
    QTest::newRow("keys that name no column never break")
        << QStringList{"a@DEPT", "b@T$.DEPT"} << 1 << rows << rows + ";a,35.000000,-;b,35.000000,-";
    // Title and sum share the first column here: 1 + 2.5 gives "Sum - 3.500000". The second row
    // has one cell, and the missing ones are empty.
    QTest::newRow("the first column is summed") << QStringList{"Sum@TOTAL"} << 0 << "1,a,x;2.5"
                                                << "1,a,x;2.5,,;Sum - 3.500000,-,-";
    QTest::newRow("bad definitions") << QStringList{"a@b@TOTAL", "", "TOTAL"} << 1 << rows << rows;
    QTest::newRow("no summed column") << QStringList{"Sum@TOTAL"} << -1 << rows << rows;
    QTest::newRow("no rows") << QStringList{"Sum@TOTAL"} << 1 << ""
                             << "";
}

void tst_ShownRows::sumRows()
{
    QFETCH(QStringList, sums);
    QFETCH(int, summed);
    QFETCH(QString, rows);
    TestForm form;
    auto *list = form.add<PlainList>(sales(sums, summed));
    list->fill(rows);
    QTEST(textOf(list->shownRows()), "shown");
}

void tst_ShownRows::fieldOfAnotherTableMakesNoGroups()
{
    PlainList::Description description = sales({"Sub@T.DEPT"});
    // The third column now has the field DEPT too, but in table U. Its values x and y differ, so
    // matching by field alone would close a group after each row.
    description.attrib.columns[2]->table = "U";
    description.attrib.columns[2]->field = "DEPT";
    TestForm form;
    auto *list = form.add<PlainList>(description);
    list->fill("A,10,x;A,20,y");
    QCOMPARE(textOf(list->shownRows()), "A,10,x;A,20,y;Sub,30.000000,-");
}

void tst_ShownRows::mapsRowsAndFollowsChanges()
{
    TestForm form;
    auto *list = form.add<PlainList>(sales({"Sub@T.DEPT", "Note@T.NOTE"}));
    list->fill("A,10,x;A,20,x;B,5,y;C,1,y");
    const ShownRows &rows = list->shownRows();

    QList<int> dataRows;
    for (int row = -1; row <= rows.count(); ++row)
        dataRows.append(rows.dataRow(row));
    // The shown rows are two of data, Sub, Note, B, Sub, C, Sub, Note. Sum rows and the places
    // just outside, -1 and 9, have no data row and give -1.
    QCOMPARE(dataRows, (QList{-1, 0, 1, -1, -1, 2, -1, 3, -1, -1, -1}));
    QCOMPARE((QList{rows.viewRow(0), rows.viewRow(1), rows.viewRow(2), rows.viewRow(3), rows.viewRow(4)}),
             (QList{0, 1, 4, 6, -1}));
    QCOMPARE(rows.unrepeatedValue(0, 0), "A");
    // DEPT hides what repeats the row above, so the second A is empty, while NOTE lacks the flag
    // and shows its x again.
    QCOMPARE(rows.unrepeatedValue(1, 0), "");
    QCOMPARE(rows.unrepeatedValue(1, 2), "x");

    list->setData("1", 0, 1);
    // The reference taken before the change sees the new sum, 1 + 20. The comma of the next value
    // separates thousands: 1001 + 20 = 1021.
    QCOMPARE(rows.value(2, 1), "21.000000");
    list->setData("1,001", 0, 1); // as services and scripts may write it
    QCOMPARE(rows.value(2, 1), "1021.000000");
    list->deleteRows({0, 1, 2});
    QCOMPARE(textOf(rows), "C,1,y;Sub,1,-;Note,1,-");
    list->clear();
    QCOMPARE(rows.count(), 0);
}

void tst_ShownRows::longSumsStayExact()
{
    TestForm form;
    auto *list = form.add<PlainList>(sales({"Sum@TOTAL"}));
    list->fill(QString("A,12345.67;").repeated(20000));
    // 20000 * 12345.67 is exactly 246913400. Adding up doubles would collect rounding errors,
    // which six decimals can show. The sum row has index 20000, so the ";" at the end of the text
    // adds no empty row.
    QCOMPARE(list->shownRows().value(20000, 1), "246913400.000000");
}

static const TestCase s_case = testCase<tst_ShownRows>();
#include "tst_ShownRows.moc"
