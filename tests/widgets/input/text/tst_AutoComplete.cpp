#include "ShopForm.h"
#include "platform/controls/Label.h"
#include "platform/screen/Screen.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/AutoComplete.h"
#include "widgets/input/text/SuggestionView.h"

#include <QTest>

namespace {

// The list below the input, on the screen; nullptr: there is none.
SuggestionView *suggestions(ShopForm &form)
{
    for (plat::View *view : form.screen.screen()->view()->views()) {
        if (auto *list = dynamic_cast<SuggestionView *>(view)) {
            form.bench.screen().insert(list);
            break;
        }
    }
    form.bench.step(0.1);
    const auto &shown = form.bench.screen().views();
    const auto found =
        std::find_if(shown.begin(), shown.end(), [](plat::View *view) { return dynamic_cast<SuggestionView *>(view); });
    return found == shown.end() ? nullptr : static_cast<SuggestionView *>(*found);
}

QStringList texts(const plat::View *view)
{
    QStringList all;
    const auto *label = dynamic_cast<const plat::Label *>(view);
    if (label && !label->text().isEmpty())
        all << label->text();
    for (const plat::View *inside : view ? view->views() : std::vector<plat::View *>())
        all << texts(inside);
    return all;
}

} // namespace

class tst_AutoComplete : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void suggests_data();
    void suggests();
    void takesText_data();
    void takesText();
};

void tst_AutoComplete::suggests_data()
{
    QTest::addColumn<bool>("hasQuery");
    QTest::addColumn<QString>("typed");
    QTest::addColumn<QStringList>("found");
    QTest::newRow("in any letter case") << true << "BU" << QStringList{"Busan"};
    QTest::newRow("also inside") << true << "e" << QStringList{"Bremen"};
    QTest::newRow("nothing fits") << true << "x'" << QStringList();
    QTest::newRow("nothing is missing") << true << "Busan" << QStringList();
    QTest::newRow("from the menu without a query") << false << "re" << QStringList{"green", "red"};
}

void tst_AutoComplete::suggests()
{
    QFETCH(bool, hasQuery);
    QFETCH(QString, typed);
    sample::Form written("Test");
    auto &city = written.add<sample::AutoComplete>("CITY", {20, 60, 300, 50});
    city.attrib.menu = {"red", "blue", "green"};
    if (hasQuery)
        city.attrib.listSqlIndex = written.data.addSelect("CUSTOMER", {"CITY", "NAME"});
    ShopForm form(std::move(written));
    form.bench.step();
    form.bench.tap(form.find<AutoComplete>("CITY")->VxTextView(), {20, 20});
    form.bench.type(typed);
    QStringList found = texts(suggestions(form));
    found.sort();
    QTEST(found, "found");
}

void tst_AutoComplete::takesText_data()
{
    QTest::addColumn<double>("keyboard");
    QTest::addColumn<int>("top");
    QTest::newRow("above the keyboard") << 260. << 500;
    QTest::newRow("above the bar alone, with the keys of a computer") << 0. << 660;
}

void tst_AutoComplete::takesText()
{
    QFETCH(double, keyboard);
    QFETCH(int, top);
    sample::Form written("Test");
    written.add<sample::AutoComplete>("CITY", {20, top, 300, 50}).attrib.listSqlIndex =
        written.data.addSelect("CUSTOMER", {"CITY"});
    ShopForm form(std::move(written));
    plat::Device::current().keyboard = keyboard;
    form.bench.step();
    auto *city = form.find<AutoComplete>("CITY");
    form.bench.tap(city->VxTextView());
    form.bench.type("b");
    SuggestionView *list = suggestions(form);
    QVERIFY(list);
    QVERIFY(list->frame().bottom() <= top); // there is no room below it
    form.bench.tap(list, {50, 60});
    QCOMPARE(city->getContentString(false), "Bremen");
    QCOMPARE(form.raisedCount(98), 1);
    QVERIFY(!plat::TextBox::focused());
    QVERIFY(!suggestions(form));
}

static const TestCase s_case = testCase<tst_AutoComplete>();
#include "tst_AutoComplete.moc"
