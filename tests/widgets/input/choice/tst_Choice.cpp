#include "engine/data/sql/SqlText.h"
#include "engine/widget/bases/Virtual.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Inputs.h"
#include "support/NoList.h"
#include "support/NoRows.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/choice/Check.h"
#include "widgets/input/choice/Combo.h"
#include "widgets/input/choice/Radio.h"

#include <QTest>

namespace {

// A list that keeps the states of check boxes.
class List : public Virtual, public NoRows
{
    STORED_CLASS(List, Virtual)
public:
    RowScroll *asRowScroll() override { return this; }
    void addCheckBoxStatus(bool checked, int row, const QString &) override { states[row] = checked; }
    bool findCheckBoxStatus(int row, const QString &) const override { return states.value(row); }

    QMap<int, bool> states;
};

// A list that others search.
class Browse : public Land, public NoList
{
    STORED_CLASS(Browse, Land)
public:
    DataList *asDataList() override { return this; }
    QString makeWhereClause(CAtom *, const QString &column) override { return column + "='#VALUE'"; }
    bool browseStartWithWhere(const QString &where, bool) override
    {
        searches << unsealed(where);
        return true;
    }

    QStringList searches;
};

void tap(TestForm &form, Choice *choice)
{
    form.bench.step();
    form.bench.tap(choice->getAtomView());
}

QString stateOf(Choice *choice)
{
    VariantX state;
    choice->getProperty(369, {}, state);
    return state.toInt() == 1192 ? "checked" : state.toInt() == 1191 ? "not" : "?";
}

} // namespace

// Check boxes and radio buttons.
class tst_Choice : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void check_data();
    void check();
    void checkThatAScriptRequires();
    void checkInRows();
    void checkByScript_data();
    void checkByScript();
    void radioGroup();
    void radioDefault_data();
    void radioDefault();
    void radioAlone();
    void listsFollowScriptsAndForms();
};

void tst_Choice::check_data()
{
    QTest::addColumn<QString>("pair");
    QTest::addColumn<bool>("required");
    QTest::addColumn<QStringList>("values"); // at first, and after each tap
    QTest::newRow("two values") << "N$Y" << false << QStringList{"N", "Y", "N"};
    QTest::newRow("the form asks for an answer") << "N$Y" << true << QStringList{"", "Y", "N"};
    QTest::newRow("an empty text for unchecked") << "$1" << false << QStringList{"", "1", ""};
    QTest::newRow("no values") << "" << false << QStringList{"", "", ""};
}

void tst_Choice::check()
{
    QFETCH(QStringList, values);
    QFETCH(QString, pair);
    QFETCH(bool, required);
    TestForm form;
    sample::Check written;
    written.attrib.valuePair = pair;
    if (required)
        written.attrib.dataFlags = sample::CheckAttrib::Required;
    written.rect = {20, 60, 200, 50};
    auto *check = form.add<Check>(written);
    for (int taps = 0; taps < values.size(); ++taps) {
        QCOMPARE(check->getContentString(false), values[taps]);
        QCOMPARE(check->isCheckedStatus(), taps == 1);
        QCOMPARE(form.raisedCount(53), taps);
        tap(form, check);
    }
}

void tst_Choice::checkThatAScriptRequires()
{
    TestForm form;
    auto *check = form.add<Check>();
    const auto valueWhenRequired = [check](bool required) {
        check->setProperty(312, {}, VariantX(required));
        return check->getContentString(false);
    };
    QCOMPARE(valueWhenRequired(true), ""); // nobody has given an answer
    QCOMPARE(valueWhenRequired(false), "N");
    check->setProperty(203, {}, VariantX(QString("N")));
    QCOMPARE(valueWhenRequired(true), "N");
}

void tst_Choice::checkInRows()
{
    TestForm form;
    List list;
    sample::Check written;
    written.attrib.valuePair = "";
    written.rect = {20, 60, 200, 50};
    auto *check = form.add<Check>(written);
    check->setAtomtoPatchOccur(&list);
    check->setMainView(form.bench.screen().add(QRectF(0, 0, 390, 200)));
    check->initControl();
    check->setRowIndex(3);
    check->setProperty(369, {}, VariantX(1));
    QVERIFY(list.states[3]);
    check->setRowIndex(4); // the widget shows another row now
    QVERIFY(!check->isCheckedStatus());
}

void tst_Choice::checkByScript_data()
{
    QTest::addColumn<int>("number");
    QTest::addColumn<QString>("state");
    QTest::newRow("on") << 1192 << "checked";
    QTest::newRow("off") << 0 << "not";
    QTest::newRow("the other way round") << -1 << "not";
    QTest::newRow("no such state") << 5 << "checked";
}

void tst_Choice::checkByScript()
{
    QFETCH(int, number);
    TestForm form;
    auto *check = form.add<Check>();
    check->setContentString("Y  ", false); // as a CHAR column has it
    check->setProperty(369, {}, VariantX(number));
    QTEST(stateOf(check), "state");
}

void tst_Choice::radioGroup()
{
    sample::Form written("Test");
    for (int i = 0; i < 3; ++i) {
        auto &radio = written.add<sample::Radio>(QString(QChar('A' + i)), {20, 60 * i, 200, 50});
        radio.order = i + 1;
        radio.attrib.value = radio.attrib.name;
        radio.attrib.startsGroup = i == 0;
    }
    TestForm form(std::move(written));
    form.open();
    const auto states = [&] {
        QString checked;
        for (const QString &name : QStringList{"A", "B", "C"}) {
            if (form.find<Radio>(name)->isCheckedStatus())
                checked += name;
        }
        return checked + '=' + form.find<Radio>("A")->Touch::getContentString(false);
    };
    QCOMPARE(states(), "A=A");
    tap(form, form.find<Radio>("B"));
    QCOMPARE(states(), "B=B");
    tap(form, form.find<Radio>("B"));
    QCOMPARE(states(), "B=B");
    QCOMPARE(form.raisedCount(53), 2);
    form.find<Radio>("A")->setContentString("C", false); // a record was loaded
    QCOMPARE(states(), "C=C");
    form.find<Radio>("B")->setProperty(369, {}, VariantX(0)); // B is not the chosen one
    QCOMPARE(states(), "C=C");
    for (const QString &name : QStringList{"A", "B", "C"})
        form.find<Radio>(name)->clearContent(true, false);
    QCOMPARE(states(), "A=A");
}

void tst_Choice::radioDefault_data()
{
    QTest::addColumn<bool>("notDefault");
    QTest::addColumn<QString>("value");
    QTest::newRow("starts with the first") << false << "A";
    QTest::newRow("starts without a choice") << true << "";
}

void tst_Choice::radioDefault()
{
    QFETCH(bool, notDefault);
    sample::Form written("Test");
    auto &radio = written.add<sample::Radio>("A", {20, 60, 200, 50});
    radio.attrib.value = "A";
    radio.attrib.startsGroup = true;
    radio.attrib.notDefault = notDefault;
    TestForm form(std::move(written));
    form.open();
    QTEST(form.find<Radio>("A")->getContentString(false), "value");
}

void tst_Choice::radioAlone()
{
    TestForm form;
    sample::Radio written;
    written.attrib.value = "Y";
    written.rect = {20, 60, 200, 50};
    auto *radio = form.add<Radio>(written);
    QVERIFY(!radio->isCheckedStatus());
    for (int taps = 0; taps < 2; ++taps) {
        tap(form, radio);
        QVERIFY(radio->isCheckedStatus());
    }
}

void tst_Choice::listsFollowScriptsAndForms()
{
    constexpr int listId = 9101;
    RuntimeClasses::add<Browse>(listId);
    sample::Form written("Test");
    const auto list = std::make_shared<sample::WidgetOf<sample::ActionAttrib>>(listId);
    list->attrib.name = "LIST";
    written.add(list);
    auto &group = written.add<sample::Combo>("GROUP", {20, 60, 200, 50}).attrib;
    group.refName = "LIST.GRP@연결검색";
    auto &sold = written.add<sample::Check>("SOLD", {20, 120, 200, 50}).attrib;
    sold.refName = "LIST.SOLD@연결검색";
    sold.valuePair = "N$Y";
    TestForm form(std::move(written));
    form.open();
    for (int i = 0; i < 2; ++i) { // the second time nothing is new
        form.find<Combo>("GROUP")->setProperty(203, {}, VariantX(QString("tea")));
        form.find<Check>("SOLD")->setProperty(369, {}, VariantX(1));
    }
    form.find<Check>("SOLD")->setProperty(203, {}, VariantX(QString("N")));
    QStringList &searches = form.find<Browse>("LIST")->searches;
    QCOMPARE(searches, (QStringList{"GRP='tea'", "GRP='tea' AND (SOLD='Y')", "GRP='tea'"}));

    const auto chosen = std::make_shared<CAtom>(); // in a form that this one has opened
    chosen->getAttrib()->setProperVar("GROUP");
    chosen->setDisplayData("milk");
    searches.clear();
    form.document->loadRefAtomList({chosen}, true);
    form.document->loadRefAtomList({chosen}, true);
    QCOMPARE(searches, QStringList{"GRP='milk'"});
}

static const TestCase s_case = testCase<tst_Choice>();
#include "tst_Choice.moc"
