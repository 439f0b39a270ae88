/*
 * Checks the variant value and its array: conversions, the output flag, references to engine
 * objects and copying. The table for conversions() puts every kind of value through the same four
 * conversions. The reference tests use a small Server object that records when it is ended, and
 * they depend on the order of their steps, as each count follows from the copy, move or clear
 * before it. Arrays are tested alone and nested, down to slots that were never set.
 */
#include "support/TestCase.h"

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"

#include <QTest>

namespace {

// An engine object whose flag shows that uninitialize() was called, which is how the tests see
// that the last reference is gone.
class Server : public CObjectX
{
    STORED_CLASS(Server, CObjectX)
public:
    QString toString() const override { return "server"; }
    bool uninitialize() override { return m_bEnded = true; }

    bool m_bEnded = false;
};

} // namespace

class tst_VariantX : public QObject
{
    Q_OBJECT

private slots:
    void conversions_data();
    void conversions();
    void columnTypes();
    void optionBits();
    void engineReferences();
    void sameObjectAgain();
    void copiesShareNothing();
    void valueFromItsOwnArray();
    void array();
    void arguments();
    void textsOfArrays();
};

void tst_VariantX::conversions_data()
{
    QTest::addColumn<VariantX>("value");
    QTest::addColumn<int>("integer");
    QTest::addColumn<double>("number");
    QTest::addColumn<bool>("truth");
    QTest::addColumn<QString>("text");
    const auto text = [](const char *text) { return VariantX(QString(text)); };
    CVarArrayX seven;
    seven.add(7);
    VariantX server;
    server.setValueWithCObjectX(std::make_shared<Server>());
    VariantX noServer;
    noServer.setValueWithCObjectX(nullptr);

    QTest::newRow("empty") << VariantX() << 0 << 0.0 << false << "";
    QTest::newRow("integer") << VariantX(-2) << -2 << -2.0 << true << "-2";
    QTest::newRow("boolean") << VariantX(true) << 1 << 1.0 << true << "1";
    QTest::newRow("double is cut") << VariantX(-2.9) << -2 << -2.9 << true << "-2.9";
    // The integer stops at the 32-bit limit, while the number and the text keep the full value.
    QTest::newRow("double beyond 32 bits") << VariantX(1e20) << 2147483647 << 1e20 << true << "100000000000000000000";
    QTest::newRow("sum of doubles") << VariantX(0.1 + 0.2) << 0 << 0.1 + 0.2 << true << "0.3";
    QTest::newRow("tiny double") << VariantX(1e-20) << 0 << 1e-20 << true << "0";
    QTest::newRow("leading number") << text("12ab") << 12 << 12.0 << true << "12ab";
    QTest::newRow("no number") << text("ab") << 0 << 0.0 << true << "ab";
    QTest::newRow("text 0") << text("0") << 0 << 0.0 << false << "0";
    // Truth of a text is not decided by its number: "0" is false, but "0.0", " 0" and even "ab"
    // are true.
    QTest::newRow("text 0.0") << text("0.0") << 0 << 0.0 << true << "0.0";
    QTest::newRow("blank and 0") << text(" 0") << 0 << 0.0 << true << " 0";
    // A decimal of 0.5 is false, whereas the double 0.1 + 0.2 above is true although its integer
    // is 0 too.
    QTest::newRow("decimal below 1") << VariantX(Decimal(QString("0.5"))) << 0 << 0.5 << false << "0.5";
    QTest::newRow("array") << VariantX(seven) << 0 << 0.0 << false << "7";
    QTest::newRow("empty array") << VariantX(CVarArrayX()) << 0 << 0.0 << false << "";
    QTest::newRow("engine object") << server << 0 << 0.0 << false << "server";
    QTest::newRow("no engine object") << noServer << 0 << 0.0 << false << "";
    // Bytes are a type without conversions here, so even the digit 1 gives 0, false and an empty
    // text.
    QTest::newRow("bytes") << VariantX(QVariant(QByteArray("1"))) << 0 << 0.0 << false << "";
}

void tst_VariantX::conversions()
{
    QFETCH(VariantX, value);
    QTEST(value.toInt(), "integer");
    QTEST(value.toDouble(), "number");
    QTEST(value.toBool(), "truth");
    QTEST(value.toStringX(), "text");
}

void tst_VariantX::columnTypes()
{
    QCOMPARE(VariantX::getVariantXType("INTEGER"), VariantX::Integer);
    // Letter case matters: "Integer" is an unknown name and falls back to String, and "DECIMAL"
    // and "decimal" are two different types.
    QCOMPARE(VariantX::getVariantXType("Integer"), VariantX::String);
    QCOMPARE(VariantX::getVariantXType("DECIMAL"), VariantX::Double);
    QCOMPARE(VariantX::getVariantXType("decimal"), VariantX::DecimalNumber);
    QCOMPARE(VariantX::getVariantXType(""), VariantX::String);
}

void tst_VariantX::optionBits()
{
    VariantX value;
    value.setOutputParam(true);
    value.clear();
    QVERIFY(value.isOutputParam());
    // The flag survives clear(), filling an empty value and replacing an integer by an integer.
    value.setValueWithInt(1);
    value.setValueWithInt(2);
    QVERIFY(value.isOutputParam());
    // A copy starts without the flag, but a move takes it along.
    QVERIFY(!VariantX(value).isOutputParam());
    const VariantX moved = std::move(value);
    QVERIFY(moved.isOutputParam());
    VariantX other = 3;
    other.setOutputParam(true);
    // Replacing the integer by a text changes the type and drops the flag.
    other.setValueWithString("3");
    QVERIFY(!other.isOutputParam());
}

void tst_VariantX::engineReferences()
{
    const auto server = std::make_shared<Server>();
    VariantX value;
    value.setValueWithCObjectX(server);
    VariantX copy = value;
    // refCnt() counts the variants that hold the object. The shared pointer in this test is not
    // among them, so value and copy make 2.
    QCOMPARE(server->refCnt(), qint64(2));
    QCOMPARE(copy.objectAs<Server>(), server.get());
    copy.clear();
    QCOMPARE(server->refCnt(), qint64(1));
    VariantX moved = std::move(value);
    QCOMPARE(server->refCnt(), qint64(1));
    QVERIFY(!value.isExeServer()); // NOLINT: a moved value is empty
    moved.setValueWithInt(1);
    // The last variant has let go, so the object is ended, yet the shared pointer keeps it in
    // memory and the flag can still be read.
    QCOMPARE(server->refCnt(), qint64(0));
    QVERIFY(server->m_bEnded);
}

void tst_VariantX::sameObjectAgain()
{
    const auto server = std::make_shared<Server>();
    VariantX value;
    value.setValueWithCObjectX(server);
    // Setting the object that is already held, and assigning a value to itself, must not let the
    // count touch 0 in between, as that would end the server.
    value.setValueWithCObjectX(value.pObjVal());
    const VariantX &same = value;
    value = same;
    QCOMPARE(server->refCnt(), qint64(1));
    QVERIFY(!server->m_bEnded);
}

void tst_VariantX::copiesShareNothing()
{
    VariantX value;
    value.makeVarArray().add(1);
    const VariantX copy = value;
    // Adding to the original must not reach the copy, so copying has to duplicate the array.
    value.makeVarArray().add(2);
    QCOMPARE(copy.pvaArray()->getSize(), 1);

    VariantX table;
    table.makeDataTable().addRow({"a"});
    const VariantX tableCopy = table;
    table.makeDataTable().addRow({"b"});
    QCOMPARE(tableCopy.datatable()->getRowCount(), 1);
}

void tst_VariantX::valueFromItsOwnArray()
{
    VariantX value;
    value.makeVarArray().add(QString("inside"));
    // The source lives inside the array that the assignment replaces, so it has to be taken out
    // before the array is freed.
    value = *value.pvaArray()->getAt(0);
    QCOMPARE(value.toStringX(), QString("inside"));
    value.makeVarArray().add(CVarArrayX::arguments({5}));
    value = std::move(*value.pvaArray()->getAt(0));
    // arguments() puts the count first, so a single 5 becomes the two elements 1 and 5.
    QCOMPARE(value.toArray(), QStringList({"1", "5"}));
}

void tst_VariantX::array()
{
    CVarArrayX array;
    // Growing to index 2 leaves slots 0 and 1 unset: getAt() gives a null pointer for them, and
    // the index operator an empty value.
    array.setAtGrow(2, 7);
    QCOMPARE(array.getSize(), 3);
    QVERIFY(!array.getAt(0));
    QCOMPARE(array[0].toStringX(), QString(""));
    array.insertAt(0, 1);
    array.removeAt(9);
    array.removeAt(1);
    // After the insertion there are four slots. Index 9 is outside and ignored, removing index 1
    // leaves three, and getArray() skips the one that is unset.
    QCOMPARE(array.getArray(), QStringList({"1", "7"}));

    CVarArrayX longer;
    longer.setSize(9);
    longer.copy(array);
    // Copying also shrinks the target from 9 to 3 and keeps unset slots unset.
    QCOMPARE(longer.getSize(), 3);
    QVERIFY(!longer.getAt(1));
}

void tst_VariantX::arguments()
{
    const CVarArrayX args = CVarArrayX::arguments({QString("name"), 4});
    QCOMPARE(args.argCount(), 2);
    QCOMPARE(args[1].toStringX(), QString("name"));
    // Element 0 is the count, so arguments are read from index 1; an index past the end gives an
    // empty value.
    QCOMPARE(args[2].toInt(), 4);
    QCOMPARE(args[3].type(), VariantX::Empty);
    QCOMPARE(CVarArrayX().argCount(), 0);
}

void tst_VariantX::textsOfArrays()
{
    CStringArray cells({"a"});
    cells.add(QVariant::fromValue(VariantX(2.5)));
    // The null cell does not appear in the texts of the row.
    cells.add(nullptr);
    const VariantX row(cells);
    QCOMPARE(row.toArray(), QStringList({"a", "2.5"}));

    VariantX rows;
    // makeVarArray() goes on with the array that is already there, so the three calls collect
    // three elements.
    rows.makeVarArray().add(row);
    rows.makeVarArray().add(3);
    rows.makeVarArray().add(VariantX(VxDataTable()));
    // An element that is no array becomes a row with a single text, which is empty for a table. A
    // value that is no array itself gives no rows.
    QCOMPARE(rows.toObArray(), QList<QStringList>({{"a", "2.5"}, {"3"}, {""}}));
    QVERIFY(VariantX(3).toObArray().isEmpty());
}

static const TestCase s_case = testCase<tst_VariantX>();
#include "tst_VariantX.moc"
