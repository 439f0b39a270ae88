#include "ShopForm.h"
#include "foundation/dialogs/SimplePopupView.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"
#include "support/TestCase.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/choice/Combo.h"

#include <QTest>

namespace {

sample::Combo &addCombo(sample::Form &form, const QString &name, int top)
{
    auto &combo = form.add<sample::Combo>(name, {20, top, 300, 50});
    combo.attrib.fromMemory = false;
    return combo;
}

// CODE offers all customers, NEXT those with a later code.
sample::Form customers(bool isRequired = false)
{
    sample::Form form("Test");
    auto &code = addCombo(form, "CODE", 60);
    code.attrib.listSqlIndex = form.data.addSelect("CUSTOMER", {"CODE", "NAME"});
    if (isRequired)
        code.attrib.dataFlags = sample::ComboAttrib::Required;
    addCombo(form, "NEXT", 120).attrib.listSqlIndex =
        form.data.add("LATER", "SELECT CODE, NAME FROM CUSTOMER WHERE CODE > '#CODE' ORDER BY CODE");
    return form;
}

QStringList offered(ShopForm &form, const QString &name)
{
    const auto *list = dynamic_cast<SimplePopupView *>(form.dialogOf(name));
    return list ? list->list() : QStringList("none");
}

void choose(ShopForm &form, int row)
{
    const auto &shown = form.bench.screen().views();
    auto *dialog = static_cast<DialogView *>(shown.back());
    form.bench.tap(dialog->dialogView(), {100, 55 + 30 * (row + 0.5)});
    form.bench.step();
}

} // namespace

class tst_Combo : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void memory_data();
    void memory();
    void textOfTheValue();
    void resultOfAFormula();
    void choosing();
    void recordOfTheChosenKey();
    void queryWithOtherValues();
    void failedQuery();
    void columnOfAnotherQuery();
    void required_data();
    void required();
};

void tst_Combo::memory_data()
{
    QTest::addColumn<QStringList>("items");
    QTest::addColumn<bool>("sorted");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("shown");
    QTest::addColumn<QStringList>("list");
    const QStringList sizes{"2$large", "1$Small", "other"};
    QTest::newRow("a value with its text") << sizes << false << "1"
                                           << "Small" << QStringList{"large", "Small", "other"};
    QTest::newRow("as a CHAR column has it") << sizes << false << "1  "
                                             << "Small" << QStringList{"large", "Small", "other"};
    QTest::newRow("a text that is both") << sizes << false << "other"
                                         << "other" << QStringList{"large", "Small", "other"};
    QTest::newRow("not in the list") << sizes << false << "7"
                                     << "7" << QStringList{"large", "Small", "other"};
    QTest::newRow("sorted in any letter case") << QStringList{"1$b", "2$C", "3$a"} << true << "2"
                                               << "C" << QStringList{"a", "b", "C"};
}

void tst_Combo::memory()
{
    QFETCH(QStringList, items);
    QFETCH(bool, sorted);
    QFETCH(QString, value);
    sample::Form written("Test");
    auto &combo = addCombo(written, "SIZE", 60);
    combo.attrib.fromMemory = true;
    combo.attrib.memory = items;
    combo.attrib.sorted = sorted;
    ShopForm form(std::move(written));
    auto *size = form.find<Combo>("SIZE");
    size->setContentString(value, false);
    QTEST(size->displayValue(), "shown");
    QTEST(offered(form, "SIZE"), "list");

    // A service adds items.
    size->addMemoryHelpItem("9$first", 0);
    size->addMemoryHelpItem("8$last", -1);
    size->setContentString("8", false);
    QCOMPARE(size->displayValue(), "last");

    form.bench.step();
    size->addMemoryHelpItem("7$next", 0);
    size->addMemoryHelpItem("6$other", 1);
    QCOMPARE(size->getAttrib<ComboAttrib>()->memoryList().toStringList(), QStringList({"7$next", "6$other"}) + items);
}

void tst_Combo::textOfTheValue()
{
    ShopForm form(customers());
    auto *code = form.find<Combo>("CODE");
    code->setContentString("002", false);
    QCOMPARE(code->displayValue(), "김민지");
    QCOMPARE(code->getContentString(true), "002");

    // The rows of the other one depend on the first: it looks for a text that it doesn't know.
    auto *next = form.find<Combo>("NEXT");
    next->setContentString("003", false);
    QCOMPARE(next->displayValue(), "Weber");
    next->setContentString("002", false);
    QCOMPARE(next->displayValue(), "002");
    code->setContentString("001", false);
    next->loadEnding();
    QCOMPARE(next->displayValue(), "김민지");
}

void tst_Combo::resultOfAFormula()
{
    sample::Form written("Test");
    auto &size = addCombo(written, "SIZE", 60).attrib;
    size.fromMemory = true;
    size.memory = {"20$large"};
    sample::setFormula(size, "COUNT*10", "COUNT 10 *");
    addCombo(written, "COUNT", 120);
    ShopForm form(std::move(written));
    form.find<Combo>("COUNT")->setContentString("2", true);
    form.find<Combo>("COUNT")->onRunOperate();
    QCOMPARE(form.find<Combo>("SIZE")->displayValue(), "large");
    QCOMPARE(form.text("SIZE"), "20");
}

void tst_Combo::choosing()
{
    ShopForm form(customers());
    QCOMPARE(offered(form, "CODE"), QStringList({"O'Neil", "김민지", "Weber"}));
    choose(form, 2);
    QCOMPARE(form.text("CODE"), "003");
    QCOMPARE(form.raisedCount(53), 1);
    QCOMPARE(form.raisedCount(52), 1);
    QCOMPARE(form.document->selectedAtom(), form.find<Combo>("CODE"));
    form.find<Combo>("CODE")->getAttrib()->setDisabled(true);
    QVERIFY(!form.dialogOf("CODE"));
}

void tst_Combo::recordOfTheChosenKey()
{
    using Record = sample::InputScndAttrib;
    sample::Form written("Test");
    auto &code = addCombo(written, "CODE", 60);
    code.attrib.listSqlIndex = written.data.addSelect("CUSTOMER", {"CODE", "NAME"});
    written.data.tie(code, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField | Record::AutoLoad});
    written.data.tie(written.add<sample::Input>("NAME", {20, 120, 300, 50}), {"CUSTOMER", "NAME"});
    ShopForm form(std::move(written));
    QCOMPARE(form.text("NAME"), "Weber");
    QVERIFY(form.dialogOf("CODE"));
    choose(form, 0);
    QCOMPARE(form.text("NAME"), "O'Neil");

    form.document->getAtomByVaName("NAME")->setContentString("not saved yet", true);
    QVERIFY(form.dialogOf("CODE"));
    choose(form, 0); // the same one
    QCOMPARE(form.text("NAME"), "not saved yet");
}

void tst_Combo::queryWithOtherValues()
{
    ShopForm form(customers());
    form.find<Combo>("CODE")->setContentString("001", false);
    QCOMPARE(offered(form, "NEXT"), QStringList({"김민지", "Weber"}));
    choose(form, 1);
    form.find<Combo>("CODE")->setContentString("002", false);
    QCOMPARE(offered(form, "NEXT"), QStringList({"Weber"}));
}

void tst_Combo::failedQuery()
{
    sample::Form written("Test");
    addCombo(written, "CODE", 60).attrib.listSqlIndex = written.data.add("BAD", "SELECT NOTHING FROM NOWHERE");
    ShopForm form(std::move(written));
    form.find<Combo>("CODE")->setContentString("001", false);
    QCOMPARE(offered(form, "CODE"), QStringList());
    QCOMPARE(form.text("CODE"), "001");
}

void tst_Combo::columnOfAnotherQuery()
{
    ShopForm form(customers());
    auto *code = form.find<Combo>("CODE");
    VxDataTable table;
    table.setColumnCount(2);
    table.addRow({"x", "003  "}); // as a CHAR column has it
    table.addRow({"y", "009"});
    code->setBufferData(table, 1);
    code->setContentString("003", false);
    QCOMPARE(code->displayValue(), "Weber"); // its text stays known
}

void tst_Combo::required_data()
{
    QTest::addColumn<QString>("value");
    QTest::addColumn<bool>("passes");
    QTest::newRow("a value") << "001" << true;
    QTest::newRow("no value") << "" << false;
}

void tst_Combo::required()
{
    QFETCH(QString, value);
    ShopForm form(customers(true));
    auto *code = form.find<Combo>("CODE");
    code->setContentString(value, false);
    QTEST(code->review(), "passes");
}

static const TestCase s_case = testCase<tst_Combo>();
#include "tst_Combo.moc"
