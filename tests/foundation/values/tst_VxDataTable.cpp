/*
 * Checks the data table and its rows: access by index and by column name, typed reading of cells,
 * and growth when something is written beyond the present size. Most tests build a small table,
 * change it in a few steps and compare whole rows, so a later expectation includes the effect of
 * every step before it. The tests also fix which calls are ignored, and that copied tables keep
 * separate lists of the same rows.
 */
#include "support/TestCase.h"

#include "foundation/values/VariantX.h"
#include "foundation/values/VxDataTable.h"

#include <QTest>

class tst_VxDataTable : public QObject
{
    Q_OBJECT

private slots:
    void cellsOfARow();
    void columnsByName();
    void columnNames();
    void setValueAddsRows();
    void typedCell_data();
    void typedCell();
    void insertedColumns();
    void setColumn();
    void tablesShareRows();
    void outsideTheTable();
};

void tst_VxDataTable::cellsOfARow()
{
    // The second cell is empty and the third is null; the row keeps the two apart.
    VxDataRow row({"가나", "", QString()});
    QCOMPARE(row.getAt(0), QString("가나"));
    QVERIFY(!row.getAt(1).isNull());
    QVERIFY(row.isNull(2));
    row.setAt(0, "longer than before");
    row.setAt(2, "c");
    row.insertAt(1, "b");
    // An index equal to the number of cells appends. The next call uses 6 with five cells present
    // and changes nothing.
    row.insertAt(4, "end");
    row.insertAt(6, "outside");
    // Cells change from short to long and back, which must leave their neighbours untouched.
    row.setAt(0, "가");
    QCOMPARE(row.toStringList(), QStringList({"가", "b", "", "c", "end"}));
}

void tst_VxDataTable::columnsByName()
{
    VxDataTable table;
    table.setColumnCount(3);
    table.setColumnNames("ID;Name;나이");
    // There are two types for three columns; the third column reports char as well.
    table.setColumnTypes("int;char");
    QCOMPARE(table.getColumnIndexOfColumnName("NAME"), 1);
    QCOMPARE(table.getColumnIndexOfColumnName("나이"), 2);
    QCOMPARE(table.getColumnIndexOfColumnName("other"), -1);
    QCOMPARE(table.getColumnTypeAtColumnName("id"), QString("int"));
    QCOMPARE(table.getColumnTypeAtColumnName("나이"), QString("char"));
    table.addRow({"1", "Kim"});
    QCOMPARE(table.getAtRowIndexColumnName(0, "name"), QString("Kim"));
    table.setColumnCount(1);
    // Reducing the table to one column also removes the later names from the lookup.
    QCOMPARE(table.getColumnIndexOfColumnName("NAME"), -1);
}

void tst_VxDataTable::columnNames()
{
    VxDataTable table;
    table.setColumnNames("a;;b;");
    // An empty text leaves the names as they are. In the line above, the empty names count, also
    // the one behind the last semicolon.
    table.setColumnNames("");
    QCOMPARE(table.columnNameList(), QStringList({"a", "", "b", ""}));
    QCOMPARE(table.getColumnNameAtColumnIndex(5), QString(""));
}

void tst_VxDataTable::setValueAddsRows()
{
    VxDataTable table;
    table.setColumnCount(2);
    // Column 2 is outside a table of two columns, so the call must not add rows either.
    table.setValue("x", 3, 2);
    QCOMPARE(table.getRowCount(), 0);
    // Writing to row 3 of an empty table creates rows 0 to 3.
    table.setValue("x", 3, 1);
    QCOMPARE(table.getColumn(1), QStringList({"", "", "", "x"}));
    table.addRow({"narrow"});
    // The row has one cell although the table has two columns, so writing to column 1 widens it
    // first.
    table.setValue("y", 4, 1);
    QCOMPARE(table.getRow(4)->toStringList(), QStringList({"narrow", "y"}));
}

void tst_VxDataTable::typedCell_data()
{
    QTest::addColumn<QString>("columnType");
    QTest::addColumn<QString>("cell");
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("text");
    QTest::newRow("integer") << "INTEGER"
                             << " 12 " << int(VariantX::Integer) << "12";
    QTest::newRow("double") << "numeric"
                            << "2.50" << int(VariantX::Double) << "2.5";
    // A null cell in a number column is read as 0 and not as a missing value.
    QTest::newRow("missing number") << "double" << QString() << int(VariantX::Double) << "0";
    // The type names are case sensitive here, and "decimal" and "integer" in small letters give a
    // text. Its blanks are trimmed all the same.
    QTest::newRow("decimal stays text") << "decimal"
                                        << " 12 " << int(VariantX::String) << "12";
    QTest::newRow("other letter case") << "integer"
                                       << " 12 " << int(VariantX::String) << "12";
}

void tst_VxDataTable::typedCell()
{
    QFETCH(QString, columnType);
    QFETCH(QString, cell);
    VxDataTable table;
    table.setColumnTypes("char;" + columnType);
    table.addRow({"a", cell, "c"});
    const std::optional<VariantX> value = table.getVariantXAtRowIndex(0, 1);
    QVERIFY(value);
    QCOMPARE(table.columnCount(), 3); // taken from the row
    QTEST(int(value->type()), "type");
    QTEST(value->toStringX(), "text");
    QVERIFY(!table.getVariantXAtRowIndex(0, 3));
    QVERIFY(!table.getVariantXAtRowIndex(1, 0));
}

void tst_VxDataTable::insertedColumns()
{
    VxDataTable table;
    table.setColumnCount(2);
    table.addRow({"a", "b"});
    table.addRow({"c", "d"});
    // Index 4 lies beyond the two columns, so columns 2 and 3 are filled with empty cells and the
    // table becomes five wide.
    table.insertColumn({"x"}, 4);
    QCOMPARE(table.columnCount(), 5);
    QCOMPARE(table.getRow(0)->toStringList(), QStringList({"a", "b", "", "", "x"}));
    table.insertColumn({"y"}, 0);
    // The new column brings a cell for row 0 alone, so row 1 gets an empty one in front.
    QCOMPARE(table.getRow(1)->toStringList(), QStringList({"", "c", "d", "", "", ""}));
}

void tst_VxDataTable::setColumn()
{
    VxDataTable table;
    table.setColumnCount(2);
    table.setColumn({"a", "b"}, 1);
    // The column is shorter than the table: row 1 stays and its cell is empty.
    table.setColumn({"c"}, 0);
    QCOMPARE(table.getRow(0)->toStringList(), QStringList({"c", "a"}));
    QCOMPARE(table.getRow(1)->toStringList(), QStringList({"", "b"}));
}

void tst_VxDataTable::tablesShareRows()
{
    VxDataTable table;
    table.setColumnCount(2);
    table.setCursorRemain(true);
    table.setColumnNames("a;b");
    table.addRow({"1", "2"});
    table.setProcedureParams(nullptr);

    VxDataTable other;
    QVERIFY(!other.copy(nullptr));
    QVERIFY(other.copy(&table));
    QVERIFY(other.cursorRemain() && other.procedureParamInfoList().empty());
    other.setValue("3", 0, 0);
    // A copy holds the same row objects, so writing through one table shows in the other.
    QCOMPARE(table.getAtRowIndex(0, 0), QString("3"));

    // A table may be added to itself. One row must become two, so the loop may not follow the
    // growing count.
    QVERIFY(table.addDataTable(&table));
    QCOMPARE(table.getRowCount(), 2);
    // The lists of rows are separate, so the added row does not appear in the copy.
    QCOMPARE(other.getRowCount(), 1);
    other.setColumnCount(1);
    // Tables with different numbers of columns are not joined.
    QVERIFY(!table.addDataTable(&other));
}

void tst_VxDataTable::outsideTheTable()
{
    VxDataTable table;
    table.addRow({"a"});
    table.removeRow(1);
    table.removeRow(-1);
    table.insertRow(std::make_shared<VxDataRow>(), 2);
    QCOMPARE(table.getRowCount(), 1);
    QVERIFY(!table.getRow(1));
    QVERIFY(table.getAtRowIndex(0, 1).isNull());
    QVERIFY(table.getAtRowIndex(0, -1).isNull());
}

static const TestCase s_case = testCase<tst_VxDataTable>();
#include "tst_VxDataTable.moc"
