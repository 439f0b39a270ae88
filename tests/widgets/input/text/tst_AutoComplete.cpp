/*
 * Types into a city input on a form and checks which texts are suggested and what picking one
 * does. A sample form is written first, moved into a ShopForm, and then driven by taps and keys on
 * its bench. The list of suggestions comes up on the form's own screen, so suggestions() brings it
 * over to the bench, where it can be read and tapped.
 */
#include "ShopForm.h"
#include "platform/screen/Screen.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/AutoComplete.h"
#include "widgets/input/text/SuggestionView.h"

#include <QTest>

namespace {

// The list below the input, on the screen; nullptr: there is none.
SuggestionView *suggestions(ShopForm &form)
{
    // A list that an earlier call has brought to the bench is still found by the last lookup, so a
    // null result after a pick means that the list has gone.
    if (auto *list = viewIn<SuggestionView>(form.screen.screen()->view()))
        form.bench.screen().insert(list);
    form.bench.step(0.1);
    return viewIn<SuggestionView>(&form.bench.screen());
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
    // The quote would end a string literal if the typed text went into the query as it stands.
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
    // The menu is filled in both cases. "e" is also in red, blue and green, so the row that
    // expects Bremen alone shows that a query takes the place of the menu.
    if (hasQuery)
        city.attrib.listSqlIndex = written.data.addSelect("CUSTOMER", {"CITY", "NAME"});
    ShopForm form(std::move(written));
    form.bench.step();
    form.bench.tap(form.find<AutoComplete>("CITY")->VxTextView(), {20, 20});
    form.bench.type(typed);
    const SuggestionView *list = suggestions(form);
    QStringList found = list ? textsIn(list) : QStringList();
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
    // Picking replaces the typed "b" by the whole text, counts as one change, ends the edit and
    // takes the list away.
    QCOMPARE(city->getContentString(false), "Bremen");
    QCOMPARE(form.raisedCount(98), 1);
    QVERIFY(!plat::TextBox::focused());
    QVERIFY(!suggestions(form));
}

static const TestCase s_case = testCase<tst_AutoComplete>();
#include "tst_AutoComplete.moc"
