#include "TestWidgets.h"
#include "engine/document/page/LightDMTView.h"
#include "support/TestCase.h"

#include <QTest>

// How lists and lookup popups find and copy the widgets that are bound to them.
class tst_Virtual : public QObject
{
    Q_OBJECT

private slots:
    void boundWidgets();
    void widgetsBoundToEachOther();
    void widgetThatGoes();
};

namespace {

QStringList names(const Bindatom *atom)
{
    QStringList names;
    for (const CAtom *bound : atom->getBindedAtom())
        names << bound->getProperVar();
    return names;
}

void card(sample::Form &form, const QString &name, int order)
{
    auto written = std::make_shared<CardDescription>(name);
    form.add(written);
    written->order = order;
}

void rows(sample::Form &form, const QString &name, int order, const QList<int> &orders)
{
    auto written = std::make_shared<RowsDescription>(name);
    form.add(written);
    written->order = order;
    written->orders = orders;
}

} // namespace

void tst_Virtual::boundWidgets()
{
    sample::Form written("Test");
    rows(written, "ROWS", 1, {5, 2, 1, 77, -3, 9, 5}); // one is itself, two belong to nobody, one comes twice
    card(written, "NINE", 9);
    card(written, "TWO", 2);
    card(written, "FIVE", 5);
    card(written, "LASTFIVE", 5);
    rows(written, "OTHER", 3, {9});
    TestForm form(std::move(written));

    const auto *list = form.find<Rows>("ROWS");
    QCOMPARE(names(list), (QStringList{"TWO", "LASTFIVE", "NINE"}));
    QCOMPARE(names(form.find<Rows>("OTHER")), QStringList{"NINE"});
    QCOMPARE(form.find<Card>("NINE")->getAtomtoPatchOccur(), list); // the first one has it

    const auto copy = std::make_shared<Rows>();
    QVERIFY(copy->copy(list, CopyOption::ForRow));
    QCOMPARE(names(copy.get()), names(list));
    QVERIFY(copy->getBindedAtom().getAt(0) != form.find<Card>("TWO"));
    QCOMPARE(copy->getBindedAtom().getAt(0)->getAtomtoPatchOccur(), copy.get());

    const auto plain = std::make_shared<Rows>();
    QVERIFY(plain->copy(list, CopyOption::DesignOnly));
    QVERIFY(plain->getBindedAtom().isEmpty());
}

void tst_Virtual::widgetsBoundToEachOther()
{
    sample::Form written("Test");
    rows(written, "A", 1, {2});
    rows(written, "B", 2, {1});
    TestForm form(std::move(written));
    auto *a = form.find<Rows>("A");
    QCOMPARE(names(a), QStringList{"B"});
    QCOMPARE(names(form.find<Rows>("B")), QStringList{"A"});
    QVERIFY(a->copy(form.find<Rows>("B"), CopyOption::ForRow));
    a->refresh(); // looks for the list around it
}

void tst_Virtual::widgetThatGoes()
{
    sample::Form written("Test");
    rows(written, "ROWS", 1, {2, 3});
    card(written, "TWO", 2);
    card(written, "THREE", 3);
    TestForm form(std::move(written));
    form.document->getFirstView()->getAtomList()->remove(form.find<Card>("TWO"));
    QCOMPARE(names(form.find<Rows>("ROWS")), QStringList{"THREE"});
}

static const TestCase s_case = testCase<tst_Virtual>();
#include "tst_Virtual.moc"
