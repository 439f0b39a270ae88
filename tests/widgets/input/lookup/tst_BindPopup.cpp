#include "ShopForm.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/Table.h"
#include "samples/widgets/Inputs.h"
#include "support/AppServer.h"
#include "support/HostileTexts.h"
#include "support/NoRows.h"
#include "support/TestCase.h"
#include "support/TestOpener.h"
#include "support/ViewsIn.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/lookup/BindPopup.h"
#include "widgets/input/text/Input.h"

#include <QTest>

namespace {

constexpr double FirstRow = 140, RowHeight = 30; // in the dialog

// A list that keeps its cells.
class List : public Virtual, public NoRows
{
    STORED_CLASS(List, Virtual)
public:
    RowScroll *asRowScroll() override { return this; }
    int findColumn(const QString &name) const override { return int(columns.indexOf(name)); }
    CAtom *findAtom(const QString &name, int) override
    {
        CAtom *atom = getDocument()->getAtomByVaName(name);
        atom->setScrollIndex(findColumn(name) + 1);
        return atom;
    }
    QString getDataAtColumn(int row, int column, bool) const override { return cells.value({row, column}); }
    void setData(const QString &text, int row, int column, bool) override { cells[{row, column}] = text; }

    qint64 idOfRow(int row) const override { return row + 1; }
    int rowOfId(qint64 id) const override { return int(id) - 1 + inserted; }

    const QStringList columns{"CODE", "NAME"};
    QMap<std::pair<int, int>, QString> cells;
    int inserted = 0; // rows above all others
};

// A code that is saved, a name that only shows, and the lookup of both.
sample::Form customers(const QString &where = {})
{
    sample::Form form("Test");
    auto &code = form.add<sample::Input>("CODE", {20, 60, 100, 50});
    form.data.tie(code, {"ORDERS", "CUSTOMER", sample::InputScndAttrib::Char, 3});
    auto &name = form.add<sample::Input>("NAME", {130, 60, 150, 50});
    auto &find = form.add<sample::BindPopup>("FIND", {290, 60, 50, 50});
    find.attrib.listSqlIndex = where.isEmpty()
                                   ? form.data.addSelect("CUSTOMER", {"CODE", "NAME", "CITY"})
                                   : form.data.add("SOME", "SELECT CODE, NAME, CITY FROM CUSTOMER WHERE " + where);
    find.attrib.fieldInfo = {{"Code", "CUSTOMER", "CODE", "50", "char", "1"},
                             {"Name", "CUSTOMER", "NAME", "90", "char", "1"},
                             {"City", "CUSTOMER", "CITY", "70", "char", "2"}};
    find.bind(code);
    find.bind(name);
    return form;
}

sample::Form departments()
{
    sample::Form form("Test");
    auto &code = form.add<sample::Input>("CODE", {20, 60, 100, 50});
    auto &find = form.add<sample::BindPopup>("FIND", {290, 60, 50, 50});
    find.attrib.fromMemory = true;
    find.attrib.levelWidth = "2,2,2";
    find.attrib.fieldInfo = {{"Code", "", "", "100"}, {"Name", "", "", "100"}};
    find.attrib.memory = {"01$Sales", "010101$Seoul", "0101$Asia", "02$Works", "0302$Lost"};
    find.bind(code);
    return form;
}

void tapRow(ShopForm &form, DialogView *dialog, int row, double x = 100)
{
    form.bench.tap(dialog->dialogView(), {x, FirstRow + RowHeight * row});
    form.bench.step();
}

QString shown(const ShopForm &form)
{
    return form.text("CODE") + ' ' + form.text("NAME");
}

} // namespace

class tst_BindPopup : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void choosing();
    void recordOfTheChosenKey();
    void recordsOfTwoKeys();
    void refused();
    void closedWithoutChoice();
    void singleRow();
    void nothingToShow();
    void search_data();
    void search();
    void searchFindsHostileTexts();
    void searchInOtherDialects_data();
    void searchInOtherDialects();
    void dollarInAField();
    void levelOfKeys_data();
    void levelOfKeys();
    void tree();
    void afterLoading();
    void notReceived();
    void byScript();
    void inRows();
    void opensForm();
};

void tst_BindPopup::choosing()
{
    ShopForm form(customers());
    DialogView *dialog = form.dialogOf("FIND");
    QVERIFY(dialog);
    QCOMPARE(viewIn<plat::Table>(dialog)->rowCount(), 3);
    tapRow(form, dialog, 2);
    QCOMPARE(shown(form), "003 Weber");
    QCOMPARE(form.raisedCount(85), 1);
    QCOMPARE(form.raisedCount(81), 1);
    QCOMPARE(form.raisedCount(98), 2);
    QCOMPARE(form.document->PMVariable().lookup(QStringLiteral("선택값")), "003$Weber$Bremen");
    QVERIFY(!dynamic_cast<DialogView *>(form.bench.screen().views().back()));
}

void tst_BindPopup::recordOfTheChosenKey()
{
    using Record = sample::InputScndAttrib;
    sample::Form written("Test");
    auto &code = written.add<sample::Input>("CODE", {20, 60, 100, 50});
    written.data.tie(code, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField | Record::AutoLoad});
    auto &name = written.add<sample::Input>("NAME", {130, 60, 150, 50});
    written.data.tie(name, {"CUSTOMER", "NAME"});
    written.data.tie(written.add<sample::Input>("CITY", {20, 120, 100, 50}), {"CUSTOMER", "CITY"});
    auto &find = written.add<sample::BindPopup>("FIND", {290, 60, 50, 50});
    find.attrib.listSqlIndex = written.data.addSelect("CUSTOMER", {"CODE", "NAME"});
    find.attrib.fieldInfo = {{"Code", "CUSTOMER", "CODE", "50", "char", "1"},
                             {"Name", "CUSTOMER", "NAME", "90", "char", "1"}};
    find.bind(code);
    find.bind(name);
    ShopForm form(std::move(written));
    QCOMPARE(form.text("CITY"), "Bremen");
    tapRow(form, form.dialogOf("FIND"), 0);
    QCOMPARE(shown(form) + ' ' + form.text("CITY"), "001 O'Neil Busan");
}

// An order and a customer that the form shows beside it.
void tst_BindPopup::recordsOfTwoKeys()
{
    using Record = sample::InputScndAttrib;
    for (const bool isCustomerFirst : {true, false}) {
        sample::Form written("Test");
        auto &find = written.add<sample::BindPopup>("FIND", {290, 60, 50, 50});
        find.attrib.listSqlIndex = written.data.add("BOTH", isCustomerFirst ? "SELECT '002', 2" : "SELECT 2, '002'");
        find.attrib.fieldInfo = {{"First", "", "", "50", "char", "1"}, {"Second", "", "", "90", "char", "1"}};
        const auto addCustomer = [&] {
            auto &code = written.add<sample::Input>("CODE", {20, 60, 100, 50});
            written.data.tie(code, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField});
            written.data.tie(written.add<sample::Input>("NAME", {20, 120, 100, 50}), {"CUSTOMER", "NAME"});
            find.bind(code);
        };
        if (isCustomerFirst)
            addCustomer();
        auto &number = written.add<sample::Input>("NO", {130, 60, 100, 50});
        written.data.tie(number, {"ORDERS", "NO", Record::Int, 3, Record::LoadField});
        written.data.tie(written.add<sample::Input>("OF", {130, 120, 100, 50}), {"ORDERS", "CUSTOMER"});
        find.bind(number);
        if (!isCustomerFirst)
            addCustomer();
        ShopForm form(std::move(written));
        tapRow(form, form.dialogOf("FIND"), 0);
        QCOMPARE(shown(form) + ' ' + form.text("NO") + ' ' + form.text("OF"), "002 김민지 2 001");
    }
}

void tst_BindPopup::refused()
{
    sample::Form written = customers();
    written.script.text = "on FIND.85() { return 0 - 1; }";
    ShopForm form(std::move(written));
    tapRow(form, form.dialogOf("FIND"), 0);
    QCOMPARE(shown(form), " ");
    QCOMPARE(form.raisedCount(81), 0);
}

void tst_BindPopup::closedWithoutChoice()
{
    ShopForm form(customers());
    DialogView *dialog = form.dialogOf("FIND");
    form.bench.tap(dialog, {195, 700});
    form.bench.step(1);
    QCOMPARE(form.raisedCount(85), 0);
    QCOMPARE(form.raisedCount(81), 1);
    QCOMPARE(shown(form), " ");
    QVERIFY(form.dialogOf("FIND"));
}

void tst_BindPopup::singleRow()
{
    ShopForm form(customers("CODE = '002'"));
    QVERIFY(form.dialogOf("FIND"));
    QCOMPARE(shown(form), " ");
    form.bench.step(0.2);
    QCOMPARE(shown(form), "002 김민지");
}

void tst_BindPopup::nothingToShow()
{
    ShopForm form(customers("NO SQL"));
    QVERIFY(!form.dialogOf("FIND"));
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, plat::Bundle::text("No Data for Work"));
}

void tst_BindPopup::search_data()
{
    QTest::addColumn<bool>("isWritten"); // the whole statement, by the designer
    QTest::addColumn<QString>("typed");
    QTest::addColumn<int>("rows");
    for (const bool isWritten : {false, true}) {
        const auto row = [&](const char *name, const char *typed, int rows) {
            QTest::addRow("%s%s", name, isWritten ? ", in a statement of the designer" : "")
                << isWritten << typed << rows;
        };
        row("a part of a name", "ebe", 1);
        row("a part of a code", "00", 3);
        row("a quote", "O'Neil", 1);
        row("a backslash", "\\", 0);
        row("the name of a widget is just text", "#CODE", 0);
        row("no condition of its own", "' OR '1'='1", 0);
        row("hidden fields don't count", "Busan", 0);
        row("all again", " ", 3);
    }
}

void tst_BindPopup::search()
{
    QFETCH(bool, isWritten);
    QFETCH(QString, typed);
    ShopForm form(customers(isWritten ? "1 = 1" : ""));
    form.find<Input>("CODE")->setContentString("001", false);
    DialogView *dialog = form.dialogOf("FIND");
    form.bench.tap(dialog->dialogView(), {120, 80});
    form.bench.type("zz");
    form.bench.step(1);
    QCOMPARE(viewIn<plat::Table>(dialog)->rowCount(), 0);
    plat::Screen::selectAll();
    form.bench.type(typed);
    form.bench.step(1);
    QTEST(viewIn<plat::Table>(dialog)->rowCount(), "rows");
}

void tst_BindPopup::searchFindsHostileTexts()
{
    ShopForm form(customers());
    HostileFile file(form, "CREATE TABLE CUSTOMER (NAME, CODE TEXT, CITY)", "INSERT INTO CUSTOMER VALUES (?, ?, '')");
    QVERIFY(file.run("CREATE VIEW T AS SELECT * FROM CUSTOMER"));
    DialogView *dialog = form.dialogOf("FIND");
    form.bench.tap(dialog->dialogView(), {120, 80});
    for (const QString &text : hostileTexts()) {
        plat::Screen::selectAll();
        plat::Screen::type(text);
        form.bench.step(1);
        const QString count = file.found("COUNT(*)", "CODE LIKE '%' || ?1 || '%' OR NAME LIKE '%' || ?1 || '%'", text);
        QCOMPARE(QString::number(viewIn<plat::Table>(dialog)->rowCount()), count);
    }
}

void tst_BindPopup::searchInOtherDialects_data()
{
    QTest::addColumn<int>("dbKind");
    QTest::newRow("MySQL") << int(DataSourceInfo::MySql);
    QTest::newRow("SQL Server") << int(DataSourceInfo::MsSql);
}

// A text that ends in a backslash must not take the closing quote with it.
void tst_BindPopup::searchInOtherDialects()
{
    QFETCH(int, dbKind);
    ShopForm form(customers());
    AppServer server(dbKind);
    server.run("CREATE TABLE CUSTOMER (CODE TEXT, NAME TEXT, CITY TEXT)");
    server.run("INSERT INTO CUSTOMER VALUES ('001', 'O''Neil', 'Busan'), ('002', 'Kim', 'Seoul')");
    server.serve(*form.appSetting, AppServer::Json);
    DialogView *dialog = form.dialogOf("FIND");
    form.bench.tap(dialog->dialogView(), {120, 80});
    for (const auto &[typed, rows] : {std::pair("\\", 0), {"O'N", 1}}) {
        plat::Screen::selectAll();
        form.bench.type(typed);
        form.bench.step(1);
        QCOMPARE(viewIn<plat::Table>(dialog)->rowCount(), rows);
        QVERIFY(!plat::shownAlert());
    }
}

void tst_BindPopup::dollarInAField()
{
    ShopForm form(customers("CODE = '001' UNION SELECT 'A$1', 'US$', 'X' ORDER BY 1 DESC"));
    tapRow(form, form.dialogOf("FIND"), 0);
    QCOMPARE(shown(form), "A$1 US$");
}

void tst_BindPopup::levelOfKeys_data()
{
    QTest::addColumn<QString>("filledWith");
    QTest::addColumn<QString>("key");
    QTest::addColumn<int>("level");
    QTest::newRow("no key") << ""
                            << "" << -1;
    QTest::newRow("first level") << ""
                                 << "01" << 0;
    QTest::newRow("half a level") << ""
                                  << "01a" << 1;
    QTest::newRow("all levels") << ""
                                << "010203" << 2;
    QTest::newRow("filled up") << "0"
                               << "010200" << 1;
    QTest::newRow("filled up, none") << "없음"
                                     << "01    " << 0;
    QTest::newRow("nothing but filling") << "0"
                                         << "000000" << 0;
}

void tst_BindPopup::levelOfKeys()
{
    QFETCH(QString, filledWith);
    QFETCH(QString, key);
    TreeParam param;
    param.setLevelInfo("2,2,2", filledWith);
    QTEST(param.getLevel(key), "level");
}

void tst_BindPopup::tree()
{
    ShopForm form(departments());
    DialogView *dialog = form.dialogOf("FIND");
    plat::Table *table = viewIn<plat::Table>(dialog);
    QCOMPARE(table->rowCount(), 3); // a row without a parent stands at the top
    tapRow(form, dialog, 0, 27);
    QCOMPARE(table->rowCount(), 4);
    tapRow(form, dialog, 1, 41);
    QCOMPARE(table->rowCount(), 5);
    tapRow(form, dialog, 0, 27);
    QCOMPARE(table->rowCount(), 3);
    tapRow(form, dialog, 0, 27);
    tapRow(form, dialog, 2);
    QCOMPARE(form.text("CODE"), "010101");
}

void tst_BindPopup::afterLoading()
{
    ShopForm form(customers());
    auto *find = form.find<BindPopup>("FIND");
    form.find<Input>("CODE")->setContentString("001", false);
    find->loadEnding();
    QCOMPARE(shown(form), "001 O'Neil");
    QCOMPARE(form.raisedCount(98), 0);
    form.find<Input>("CODE")->setContentString("", false); // the next record has no customer
    find->loadEnding();
    QCOMPARE(shown(form), " ");
}

// The next record asks again: else no name would show until the form is opened anew.
void tst_BindPopup::notReceived()
{
    ShopForm form(customers());
    AppServer server;
    server.run("CREATE TABLE CUSTOMER (CODE TEXT, NAME TEXT, CITY TEXT)");
    server.run("INSERT INTO CUSTOMER VALUES ('001', 'Kim', 'Busan')");
    server.serve(*form.appSetting, AppServer::Json);
    form.find<Input>("CODE")->setContentString("001", false);
    auto *find = form.find<BindPopup>("FIND");
    server.failNext("Busy");
    for (const char *expected : {"001 ", "001 Kim"}) {
        find->loadEnding();
        QCOMPARE(shown(form), expected);
    }
}

void tst_BindPopup::byScript()
{
    ShopForm form(customers());
    auto *find = form.find<BindPopup>("FIND");
    QCOMPARE(find->setProperty(263, {}, VariantX(int(0xFF112233))), ScriptResult::Done);
    VariantX colour;
    QCOMPARE(find->getProperty(24, {}, colour), ScriptResult::Done);
    QCOMPARE(colour.toInt(), int(0xFF112233));
    QCOMPARE(find->getProperty(203, {}, colour), ScriptResult::NotServed);

    // Inputs open the lookup that they are bound to.
    VariantX none;
    form.find<Input>("CODE")->action(347, {}, none);
    QVERIFY(form.dialog());
}

void tst_BindPopup::inRows()
{
    RuntimeClasses::add<List>(9001);
    sample::Form written = customers();
    auto &list = written.add<sample::VirtualWidget<sample::Attrib>>("LIST", {0, 0, 390, 200});
    list.id = 9001;
    list.orders = {3}; // the popup
    ShopForm form(std::move(written));
    auto *rows = form.find<List>("LIST");
    auto *code = form.find<Input>("CODE");
    QCOMPARE(code->getScrollAtom(), rows);
    code->setRowIndex(2);
    VariantX none;
    code->action(347, {}, none);
    tapRow(form, form.dialog(), 2);
    QCOMPARE(rows->cells.value({2, 1}), "003");
    QCOMPARE(rows->cells.value({2, 2}), "Weber");
    QCOMPARE(rows->cells.size(), 2);

    code->action(347, {}, none);
    rows->inserted = 1;
    tapRow(form, form.dialog(), 0);
    QCOMPARE(rows->cells.value({3, 1}), "001");
    QCOMPARE(rows->cells.value({2, 1}), "003");

    rows->cells[{5, 1}] = "001"; // a row that was loaded, and is drawn now
    form.find<BindPopup>("FIND")->setRowIndex(5);
    form.find<BindPopup>("FIND")->loadEnding();
    QCOMPARE(rows->cells.value({5, 2}), "O'Neil");
    QCOMPARE(rows->cells.value({2, 2}), "Weber");
}

void tst_BindPopup::opensForm()
{
    TestOpener opener;
    ShopForm form(customers());
    form.find<BindPopup>("FIND")->getAttrib()->setModelName("Customers");
    form.find<BindPopup>("FIND")->onFormView("003$$We$ber");
    QCOMPARE(opener.models, QStringList("Customers"));
    QCOMPARE(opener.values, QStringList({"CODE=003", "NAME=We$ber"}));
}

static const TestCase s_case = testCase<tst_BindPopup>();
#include "tst_BindPopup.moc"
