/*
 * Hands objects to small scripts and compares what comes back, mostly as text. A `_data` slot
 * fills named columns and the slot of the same name fetches them row by row. Most checks go
 * through evaluated(), which passes the object as `o` to a generated function. Its "=" tells an
 * empty value ("=") from a failed call (""), a difference many rows rely on. The other slots also
 * work on the objects from C++, to see stored bytes, returned rows or what is left after the form
 * is gone.
 */
#include "ScriptForm.h"
#include "engine/script/objects/CDataColServer.h"
#include "engine/script/objects/CDataRowServer.h"
#include "engine/script/objects/GeoPointServer.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/script/objects/JsonServer.h"
#include "engine/script/objects/MapServer.h"
#include "engine/script/objects/VariableServer.h"
#include "foundation/values/VxDataTable.h"
#include "support/TestCase.h"

#include <QTemporaryDir>
#include <QTest>

// Objects that carry values between scripts, built-in functions and widgets.
class tst_ScriptObjects : public QObject
{
    Q_OBJECT

private slots:
    void objects_data();
    void objects();
    void table_data();
    void table();
    void rowKeepsItsTable();
    void field();
    void widget();
    void imageFile();
    void json_data();
    void json();
};

namespace {

// Wraps an object so that it can stand in the argument list of form.call().
VariantX valueOf(const std::shared_ptr<CObjectX> &object)
{
    VariantX value;
    value.setValueWithCObjectX(object);
    return value;
}

// The second age is text in an int column on purpose. A script reads it as 7, while the rows given
// back by dettach() still hold "7 years".
VxDataTable people()
{
    VxDataTable table;
    table.setColumnCount(2);
    table.setColumnNames("NAME;AGE");
    table.setColumnTypes("char;int");
    table.addRow(QStringList{"Kim", "41"});
    table.addRow(QStringList{"Lee", "7 years"});
    return table;
}

// "=" and the result of an expression with the object `o`; "" when it fails.
QString evaluated(const std::shared_ptr<CObjectX> &object, const QString &statements, const QString &expression,
                  bool isOneBased = false)
{
    // The expression gets no parentheses, so + has to bind before &: `o.0(2, 2) + 1` on a cell of
    // 7 gives "=8".
    ScriptForm form("function test(o) {" + statements + "return \"=\" & " + expression + "; }", isOneBased);
    return form.call("test", {valueOf(object)});
}

} // namespace

void tst_ScriptObjects::objects_data()
{
    QTest::addColumn<QString>("kind");
    QTest::addColumn<QString>("statements");
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    // The values are streamed in the order of the addColumn() calls above; both orders have to
    // change together.
    const auto row = [](const char *name, const char *kind, const char *statements, const char *expression,
                        const char *value) { QTest::newRow(name) << kind << statements << expression << value; };
    // Both ways of writing count: 5 put by call, 6 by assignment, then two entries in all, which
    // makes "562".
    row("put and read", "map", R"(o.2("a", 5); o.0("b") = 6;)", R"(o.0("a") & o.0("b") & o.1)", "=562");
    // A missing key is an empty value and the script goes on; leaving the key out, as in "without
    // key", fails the whole call.
    row("a missing key", "map", "", R"(o.0("a"))", "=");
    row("remove", "map", R"(o.2("a", 5); o.2("b", 6); o.3("a");)", R"(o.0("a") & o.1)", "=1");
    row("remove all", "map", R"(o.2("a", 5); o.4();)", "o.202", "=0");
    row("without key", "map", "", "o.0()", "");
    row("type of a map", "map", "", "o.204", "=1083");
    // The stored array had one element when it was assigned. The second a.2() reaches only the
    // variable, so the count in the map stays 1.
    row("a map keeps its own copy", "map", R"(var a; a.2(1); o.0("a") = a; a.2(2);)", R"(o.0("a").1)", "=1");

    row("place", "point", "", R"(o.61 & "," & o.825)", "=37.5,127");
    // The argument 38.25 becomes the new value, and the assigned 1 plays no part. Without an
    // argument, as in the next row, the assignment changes nothing.
    row("the argument moves it", "point", "o.61(38.25) = 1;", "o.824", "=38.25");
    row("without argument it stays", "point", "o.61 = 1;", "o.824", "=37.5");
    // `p` is taken before `o` moves to 1 and still answers 37.5, so o.0 gives a separate point.
    row("a copy of its own", "point", "var p = o.0; o.61(1) = 0;", "p.61", "=37.5");

    // The first number is the count of bytes in "JPG".
    row("image", "image", "", R"(o.1 & "," & o.6 & "," & o.7)", "=3,1004,1");
    row("no image", "no image", "", R"(o.1 & "," & o.7)", "=0,0");
    row("without path", "image", "", "o.33(1010)", "");
}

void tst_ScriptObjects::objects()
{
    QFETCH(QString, kind);
    QFETCH(QString, statements);
    QFETCH(QString, expression);
    QFETCH(QString, value);
    const auto image = std::make_shared<ImageServer>();
    // Empty bytes are refused, and the object stays without an image, which is the state the "no
    // image" row needs.
    QVERIFY(!image->setLongBinary(QByteArray()));
    if (kind == "image")
        image->setLongBinary("JPG");
    // Both image kinds lead to the same object; whether it holds bytes was settled by `kind`
    // above.
    const QMap<QString, std::shared_ptr<CObjectX>> objects{{"map", std::make_shared<MapServer>()},
                                                           {"point", std::make_shared<GeoPointServer>(37.5, 127)},
                                                           {"image", image},
                                                           {"no image", image}};
    QCOMPARE(evaluated(objects.value(kind), statements, expression), value);
}

void tst_ScriptObjects::table_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("fromOne");
    QTest::addColumn<QString>("fromZero");
    // The expression is also the row's name. It has one result for scripts counting from one and
    // one for those counting from zero.
    const auto row = [](const char *expression, const char *fromOne, const char *fromZero) {
        QTest::newRow(expression) << expression << fromOne << fromZero;
    };
    row("o.1", "=2", "=2");
    // Counting from one this is the first cell, Kim. From zero it is the second row and second
    // column, so 7.
    row("o.0(1, 1)", "=Kim", "=7");
    // Zero means the first row and column even when counting from one.
    row("o.0(0, 0)", "=Kim", "=Kim");
    // From zero there is no third row, so the cell is empty and counts as 0 in the sum.
    row("o.0(2, 2) + 1", "=8", "=1");
    row("o.0(-1, 1)", "=", "=");
    // Column names match in either case.
    row("o.0(1, \"name\")", "=Kim", "=Lee");
    // The column may also come first with the row behind it; the next row leaves the row out and
    // gets the first one.
    row("o.0(\"AGE\", 1)", "=41", "=7");
    row("o.0(\"AGE\")", "=41", "=41");
    row("o.0(\"SIZE\")", "=", "=");
    row("o.0(1, 2, 3)", "=", "=");
    row("o.0(1).1", "=2", "=2");
    row("o.0(1).0(1)", "=Kim", "=7");
    row("o.0(1).0(\"age\")", "=41", "=7");
    // A whole row used as text gives its first cell.
    row("o.0(1)", "=Kim", "=Lee");
    row("o.0(9)", "=", "=");
    row("o.2(1)", "=", "=");
    row("o.5", "=", "="); // an unknown property is empty
    // Unlike the property above, an unknown call fails the script.
    row("o.5()", "", "");
}

void tst_ScriptObjects::table()
{
    QFETCH(QString, expression);
    QFETCH(QString, fromOne);
    QFETCH(QString, fromZero);
    const VxDataTable table = people();
    // The table object and the form get the same counting base, so positions mean the same to
    // both.
    QCOMPARE(evaluated(std::make_shared<CDataTableServer>(&table, true), "", expression, true), fromOne);
    QCOMPARE(evaluated(std::make_shared<CDataTableServer>(&table, false), "", expression, false), fromZero);
}

void tst_ScriptObjects::rowKeepsItsTable()
{
    const VxDataTable table = people();
    const auto rows = std::make_shared<CDataTableServer>(&table, false);
    // Row 1 is Lee's. "Seoul" goes to its end, and so does "F" with position -1, which makes four
    // cells. The call with position 1 leaves the count at 4.
    QCOMPARE(evaluated(rows, "var r = o.0(1); r.2(\"Seoul\"); r.2(-1, \"F\"); r.2(1, \"late\");",
                       "r.1 & r.0(2) & r.0(3) & r.0(0)"),
             "=4SeoulFLee");
    QCOMPARE(evaluated(rows, "var r = o.0(1); r.4(); r.2(\"new\");", "r.1 & r.0(0)"), "=1new");
    // The scripts above added and removed cells, yet the table's own rows are unchanged.
    QCOMPARE(rows->dettach(), QList<QStringList>({{"Kim", "41"}, {"Lee", "7 years"}}));

    // The column has two cells when counted from one; the third is past its end and adds nothing
    // to the text.
    const auto column = std::make_shared<CDataColServer>(&table, true);
    QCOMPARE(evaluated(column, "", "o.1 & o.0(2) & o.0(3)", true), "=2Lee");
    // Built-in functions and own ones get a row or column as an array of its cells.
    QCOMPARE(rows->getStringArrayData().getArray(), QStringList({"Kim", "41", "Lee", "7"}));
}

// A field name stands for that column of the form's last query.
void tst_ScriptObjects::field()
{
    ScriptForm form("field AGE; field name; function cell(row) { return \"=\" & AGE.0(row); } function first() { "
                    "return name.0(); }");
    QCOMPARE(form.call("cell", {1}), ""); // no query had such a column
    const VxDataTable table = people();
    // The form is not compiled again: its fields find their column as soon as a result is there.
    form.addQueryResult(0, std::make_shared<CDataTableServer>(&table, false));
    QCOMPARE(form.call("cell", {1}), "=7");
    QCOMPARE(form.call("first"), "Kim"); // a file of the device does not keep the case of its columns
}

void tst_ScriptObjects::widget()
{
    struct Form : ScriptForm
    {
        Form() : ScriptForm("function test(o) { o.203 = o.279 & \"!\"; return o.1; }") {}
        // Only EDIT has an index; -1 stands for a name the form does not know.
        int getAtomScriptIndex(const QString &name) const override { return name == "EDIT" ? 3 : -1; }
    };
    // Held by pointer so that it can be destroyed before the objects that refer to it.
    auto form = std::make_unique<Form>();
    form->members["EDIT.279"] = QString("Title");
    const auto known = std::make_shared<VariableServer>("EDIT");
    const auto unknown = std::make_shared<VariableServer>("NONE");
    known->setDocument(form.get());
    unknown->setDocument(form.get());
    form->call("test", {valueOf(unknown)});
    // A write through an unknown name is dropped and leaves no member behind.
    QVERIFY(!form->members.contains("NONE.203"));
    form->call("test", {valueOf(known)});
    QCOMPARE(form->members["EDIT.203"].toStringX(), "Title!");

    form.reset(); // the object outlives its form
    VariantX value = 5;
    // Without its form the object still answers Done but leaves the value as it was, 5.
    QCOMPARE(known->getProperty(-1, 203, value), ScriptResult::Done);
    QCOMPARE(value.toInt(), 5);
}

void tst_ScriptObjects::imageFile()
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("a.png"));
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write("PNG");
    // Closing writes out the buffered bytes before the image reads the file.
    file.close();
    ImageServer image;
    QVERIFY(image.loadFormFile(file.fileName()));
    // A path without a file is accepted too, but the bytes loaded before stay. Only the empty path
    // is refused.
    QVERIFY(image.loadFormFile(folder.filePath("missing.png")));
    QCOMPARE(image.getLongBinary(), QByteArray("PNG"));
    QVERIFY(!image.loadFormFile(""));
}

void tst_ScriptObjects::json_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QVariant>("value");
    QTest::newRow("object") << R"({"a":[1]})" << QVariant(QVariantMap{{"a", QVariantList{1}}});
    QTest::newRow("number") << " 2.5 " << QVariant(2.5);
    // The text has to be exactly one JSON value; otherwise the result is an invalid QVariant.
    QTest::newRow("two values") << "1,2" << QVariant();
    QTest::newRow("no JSON") << "{a" << QVariant();
}

void tst_ScriptObjects::json()
{
    QFETCH(QString, text);
    QFETCH(QVariant, value);
    QCOMPARE(JsonServer(text).jsonObject(), value);
}

static const TestCase s_case = testCase<tst_ScriptObjects>();
#include "tst_ScriptObjects.moc"
