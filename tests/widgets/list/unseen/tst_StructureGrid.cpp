/*
 * Checks how a grid of rows and named items is read and changed through its script members, and
 * that a schedule record is read to its end. The tests write arguments and values as short texts,
 * which valueOf() and argumentsOf() turn into variants. Table builds a grid in a given mode, and
 * its read() turns the answer back into text, so that a whole table becomes one string such as
 * ",;a,b".
 */
#include "engine/script/objects/CDataTableServer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/UnseenLists.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/list/ListClasses.h"
#include "widgets/list/unseen/Schedule.h"
#include "widgets/list/unseen/StructureGrid.h"

#include <QTest>

namespace {

// "a,b" is an array of texts, and a number is one.
VariantX valueOf(const QString &text)
{
    bool isNumber = false;
    const int number = text.toInt(&isNumber);
    VariantX value = isNumber ? VariantX(number) : VariantX(text);
    // Empty pieces are skipped, so "x," is an array with the single element x. The pieces stay
    // texts even if they are digits.
    if (text.contains(u',')) {
        CVarArrayX &array = value.makeVarArray();
        for (const QString &piece : text.split(u',', Qt::SkipEmptyParts))
            array.add(piece);
    }
    return value;
}

CVarArrayX argumentsOf(const QString &text)
{
    const QStringList words = text.split(u' ', Qt::SkipEmptyParts);
    CVarArrayX args;
    // The first element is the number of arguments that follow: "2 B" becomes 2, 2 and B. Blanks
    // separate the arguments, so none can contain one.
    args.add(int(words.size()));
    for (const QString &word : words)
        args.add(valueOf(word));
    return args;
}

// Items A and B, which a service has filled in row 1.
struct Table : TestForm
{
    explicit Table(int mode)
    {
        sample::StructureGrid design;
        design.attrib.mode = mode;
        design.attrib.items = {"A", "B"};
        grid = add<StructureGrid>(design);
        // Data goes into row 1, so in mode 2 an empty row 0 comes before it and the table starts
        // as ",;a,b". C is not among the items and must leave no trace.
        grid->setData("a", 1, "A");
        grid->setData("b", 1, "B");
        grid->setData("c", 1, "C");
    }
    // A table comes back as rows joined by semicolons, an array in square brackets, and a single
    // value as it is. The brackets tell an empty array from an empty text.
    QString read(const QString &args, int member = 0) const
    {
        VariantX value;
        grid->action(member, argumentsOf(args), value);
        const auto *server = value.objectAs<CDataTableServer>();
        if (!server)
            return value.isVarArray() ? '[' + value.toArray().join(u',') + ']' : value.toStringX();
        QStringList rows;
        for (const QStringList &row : server->dettach())
            rows.append(row.join(u','));
        return rows.join(u';');
    }

    StructureGrid *grid;
};

} // namespace

class tst_StructureGrid : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { registerListClasses(); }
    void reads();
    void changes_data();
    void changes();
    void scheduleIsReadToItsEnd();
};

void tst_StructureGrid::reads()
{
    Table table(2);
    // Row and column may come in either order, and a column may be given by name or index. A row
    // behind the end yields an empty text for a cell and an empty array for a row.
    QCOMPARE(table.read("1 B") + table.read("A 1") + table.read("1 0") + table.read("9 0"), "baa");
    QCOMPARE(table.read("B") + table.read("1") + table.read("7") + table.read("-2"), "[,b][a,b][][]");
    QCOMPARE(table.read("", 5) + table.read("", 6) + table.read("", 439) + table.read("", 523), "2222");

    VariantX copy, rows;
    // The copy is taken before the rows are replaced and has to survive that, since it restores
    // the table below. Replacing everything cuts x,y,z to the two columns but leaves the short row
    // w as it is.
    table.grid->getProperty(203, {}, copy);
    rows.makeVarArray().add(valueOf("x,y,z"));
    rows.makeVarArray().add(valueOf("w"));
    table.grid->setProperty(203, {}, rows);
    QCOMPARE(table.read("0") + table.read("1"), "[x,y][w]");
    table.grid->setProperty(203, {}, copy);
    QCOMPARE(table.read(""), ",;a,b");
    table.grid->limitRows(1); // a service has found less than before
    QCOMPARE(table.read(""), ",");
}

void tst_StructureGrid::changes_data()
{
    QTest::addColumn<int>("mode");
    QTest::addColumn<int>("member");
    QTest::addColumn<QString>("args");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("rows");
    // The target is a single cell, so of x,y just the last element is stored. Row 2 doesn't exist
    // yet and is added with an empty A.
    QTest::newRow("a cell adds rows, and takes an array's last") << 2 << 0 << "2 B"
                                                                 << "x,y"
                                                                 << ",;a,b;,y";
    QTest::newRow("a long row is cut") << 2 << 0 << "0"
                                       << "x,y,z"
                                       << "x,y;a,b";
    QTest::newRow("a short row is filled up") << 2 << 0 << "1"
                                              << "x,"
                                              << ",;x,";
    // Row 9 becomes row 2: a whole row behind the end is appended without filling the gap.
    QTest::newRow("a row behind the end is appended") << 2 << 0 << "9"
                                                      << "x,y"
                                                      << ",;a,b;x,y";
    QTest::newRow("a column grows the table") << 2 << 0 << "A"
                                              << "x,y,z"
                                              << "x,;y,b;z,";
    QTest::newRow("an unknown name is not the whole table") << 2 << 0 << "C"
                                                            << "x,y"
                                                            << ",;a,b";
    QTest::newRow("nor the whole row") << 2 << 0 << "1 C"
                                       << "x,y"
                                       << ",;a,b";
    // Naming a cell does fill the gap up to its row, so there has to be a limit; beyond it the
    // table stays unchanged.
    QTest::newRow("a row without end") << 2 << 0 << "2000000000 A"
                                       << "x"
                                       << ",;a,b";
    QTest::newRow("insert") << 2 << 1 << "1 x,y"
                            << ""
                            << ",;x,y;a,b";
    QTest::newRow("insert below -1") << 2 << 1 << "-2 x,y"
                                     << ""
                                     << ",;a,b";
    QTest::newRow("delete") << 2 << 2 << "0"
                            << ""
                            << "a,b";
    QTest::newRow("delete, by the id of all classes") << 2 << 379 << "0"
                                                      << ""
                                                      << "a,b";
    // In mode 1 each item holds one value and comes back as a row of its own, so B is the second
    // row. Deleting row 0 changes nothing there.
    QTest::newRow("named values") << 1 << 0 << "B"
                                  << "x"
                                  << "a;x";
    QTest::newRow("named values stay") << 1 << 2 << "0"
                                       << ""
                                       << "a;b";
    // In mode 0 the data set by the constructor of Table is ignored, so the inserted row is the
    // only one.
    QTest::newRow("services fill no other mode") << 0 << 1 << "x,y"
                                                 << ""
                                                 << "x,y";
}

void tst_StructureGrid::changes()
{
    QFETCH(int, mode);
    QFETCH(int, member);
    QFETCH(QString, args);
    QFETCH(QString, value);
    Table table(mode);
    // Member 0 is written as a property and takes the value. The other members are actions, called
    // through read() for their effect, and ignore the value column.
    if (member == 0)
        table.grid->setProperty(0, argumentsOf(args), valueOf(value));
    else
        table.read(args, member);
    QTEST(table.read(""), "rows");
}

// The number written behind the record comes out right only if reading the schedule consumed
// exactly its own bytes.
void tst_StructureGrid::scheduleIsReadToItsEnd()
{
    TestForm::registerClasses();
    CArchiveX archive(sample::Archive().object(std::make_shared<sample::Schedule>()).int32(4711).file());
    archive.serializeVersionMap();
    QVERIFY(archive.readObject<Schedule>());
    QCOMPARE(archive.toInt(), 4711);
}

static const TestCase s_case = testCase<tst_StructureGrid>();
#include "tst_StructureGrid.moc"
