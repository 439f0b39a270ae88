#include "TestWidgets.h"
#include "engine/data/DBMaster.h"
#include "engine/document/page/JobInfo.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

class Page : public JobInfo
{
public:
    int DBIO(bool load, int operation, CAtom *, CAtom *param) override
    {
        calls << QStringLiteral("%1 %2%3").arg(load ? "load" : "save").arg(operation).arg(param ? " it" : "");
        return 7;
    }
    QStringList calls;
};

// A list with one row of cells.
class Cells : public Rows
{
public:
    int findColumn(const QString &properVar) const override { return properVar == "NAME" ? 2 : -1; }
    QString getDataAtColumn(int row, int column, bool) const override
    {
        return QStringLiteral("%1/%2").arg(row).arg(column);
    }
    void setData(const QString &text, int row, int column, bool) override
    {
        calls << QStringLiteral("%1 %2/%3").arg(text).arg(row).arg(column);
    }
};

} // namespace

// Where data-bound widgets have their value, and what scripts do with their field.
class tst_Touch : public QObject
{
    Q_OBJECT

private slots:
    void valueInAList();
    void valueOfItsOwn();
    void recordFromScript_data();
    void recordFromScript();
    void fieldProperties();
};

void tst_Touch::valueInAList()
{
    const auto list = std::make_shared<Cells>();
    Touch touch;
    touch.setAttrib(std::make_shared<InputScndAttrib>());
    touch.getAttrib()->setProperVar("NAME");
    touch.setAtomtoPatchOccur(list.get());
    touch.setRowIndex(4);
    QCOMPARE(touch.getContentString(false), "4/3"); // found by name
    touch.setScrollIndex(1);
    QCOMPARE(touch.getContentString(false), "4/1");
    touch.setRowIndex(-1);
    touch.setContentString("new", true);
    QCOMPARE(list->calls, QStringList{"new 0/1"});
}

void tst_Touch::valueOfItsOwn()
{
    Touch touch;
    touch.setContentString("text", true);
    QCOMPARE(touch.getContentString(true), "text");
    QVERIFY(touch.clearContent(false, true)); // keeps what no database field would bring back
    QCOMPARE(touch.getContentString(true), "text");
    touch.setNotClearField(true);
    QVERIFY(touch.clearContent(false, false));
    QCOMPARE(touch.getContentString(true), "text");
    touch.setNotClearField(false);
    QVERIFY(touch.clearContent(false, false));
    QCOMPARE(touch.getContentString(true), "");

    QCOMPARE(touch.loadRecord(0), -1);
    QCOMPARE(touch.saveOrDelete(SqlKind::Insert, 0), -1);
    QVERIFY(touch.loadTextData().isNull() && touch.loadLongData().isNull());
}

void tst_Touch::recordFromScript_data()
{
    QTest::addColumn<CVarArrayX>("args");
    QTest::addColumn<QStringList>("calls");
    const auto row = [](const char *name, const CVarArrayX &args, const QStringList &calls) {
        QTest::newRow(name) << args << calls;
    };
    row("nothing said", {}, {});
    row("save", CVarArrayX::arguments({1134}), {"save 4 it"});
    row("delete", CVarArrayX::arguments({1155}), {"save 3 it"});
    row("load", CVarArrayX::arguments({7}), {"load 0 it"});
    row("previous", CVarArrayX::arguments({7, 1154}), {"load 1 it"});
    row("next", CVarArrayX::arguments({7, 1155}), {"load 2 it"});
}

void tst_Touch::recordFromScript()
{
    QFETCH(CVarArrayX, args);
    QFETCH(QStringList, calls);
    Page page;
    Touch touch;
    touch.setInformation(&page);
    VariantX value;
    QCOMPARE(touch.raw_ExecDB(args, value), calls.isEmpty() ? ScriptResult::BadArguments : ScriptResult::Done);
    QCOMPARE(page.calls, calls);
    QCOMPARE(value.toInt(), calls.isEmpty() ? 0 : 7);
}

void tst_Touch::fieldProperties()
{
    Touch touch;
    VariantX value;
    QCOMPARE(touch.get_FieldProperty(311, {}, value), ScriptResult::NoRecord);
    touch.setAttrib(std::make_shared<InputScndAttrib>());
    touch.getAttrib<InputScndAttrib>()->setDBIndex(3);
    for (int id : {311, 312, 313, 446}) {
        QCOMPARE(touch.set_FieldProperty(id, {}, 1), ScriptResult::Done);
        QCOMPARE(touch.get_FieldProperty(id, {}, value), ScriptResult::Done);
        QCOMPARE(value.toInt(), 1);
    }
    QCOMPARE(touch.set_FieldProperty(307, {}, 1), ScriptResult::Done); // ignored
    touch.get_FieldProperty(307, {}, value);
    QCOMPARE(value.toInt(), 3);
    QCOMPARE(touch.get_FieldProperty(1, {}, value), ScriptResult::NotServed);
}

static const TestCase s_case = testCase<tst_Touch>();
#include "tst_Touch.moc"
