#include "TestWidgets.h"
#include "engine/data/sql/SqlText.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "support/NoList.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// A list that is linked to others and searches them anew after each search of its own.
class Browse : public Land, public NoList
{
    STORED_CLASS(Browse, Land)
public:
    DataList *asDataList() override { return this; }
    QString makeWhereClause(CAtom *, const QString &browseVar) override
    {
        return browseVar.isEmpty() ? "" : browseVar + "='#VALUE'";
    }
    bool browseStartWithWhere(const QString &where, bool) override
    {
        searches << unsealed(QString(where).remove("#W")); // as its query would take the name of a widget
        serialSearch();
        return true;
    }

    QStringList searches;
};

class Combo : public Land
{
    STORED_CLASS(Combo, Land)
public:
    QString serialSearchValue() const override { return value; }
    QString value;
};

class Check : public Combo
{
    STORED_CLASS(Check, Combo)
};

template <class Kind> Kind *addLinked(TestForm &form, int id, const QString &name, const QString &lists)
{
    if (!RuntimeClasses::getRuntimeClass(id))
        RuntimeClasses::add<Kind>(id);
    sample::WidgetOf<sample::ActionAttrib> written(id);
    written.attrib.name = name;
    written.attrib.refName = lists;
    return form.add<Kind>(written);
}

} // namespace

// The linked search, and what scripts change on labelled widgets.
class tst_Land : public QObject
{
    Q_OBJECT

private slots:
    void linkedSearch_data();
    void linkedSearch();
    void listsLinkedInACircle();
    void windowProperties_data();
    void windowProperties();
    void returnValues_data();
    void returnValues();
};

void tst_Land::linkedSearch_data()
{
    QTest::addColumn<QString>("first");
    QTest::addColumn<QString>("second");
    QTest::addColumn<QString>("check");
    QTest::addColumn<QString>("where");
    QTest::newRow("no value: all rows") << ""
                                        << ""
                                        << ""
                                        << "";
    QTest::newRow("one value") << "a"
                               << ""
                               << ""
                               << "A='a'";
    QTest::newRow("both must hold") << "a"
                                    << "b"
                                    << ""
                                    << "A='a' AND B='b' AND D='b'";
    QTest::newRow("check boxes beside them") << "a"
                                             << "b"
                                             << "c"
                                             << "A='a' AND B='b' AND D='b' AND (C='c')";
    QTest::newRow("check boxes alone") << ""
                                       << ""
                                       << "c"
                                       << "C='c'";
    QTest::newRow("a quote stays inside the text") << "O'Neil' OR 1=1"
                                                   << ""
                                                   << ""
                                                   << "A='O''Neil'' OR 1=1'";
    QTest::newRow("and so does the name of a widget") << "#W"
                                                      << ""
                                                      << ""
                                                      << "A='#W'";
}

void tst_Land::linkedSearch()
{
    QFETCH(QString, first);
    QFETCH(QString, second);
    QFETCH(QString, check);
    QFETCH(QString, where);
    TestForm form;
    auto *list = addLinked<Browse>(form, 9101, "LIST", "");
    auto *a = addLinked<Combo>(form, 9102, "FIRST", "@연결검색LIST.A");
    auto *b = addLinked<Combo>(form, 9102, "SECOND", "LIST.B,LIST.D@연결검색"); // two columns with one value
    auto *c = addLinked<Check>(form, 9103, "CHECK", "@연결검색LIST.C");
    for (Land *atom : {a, b, static_cast<Combo *>(c)})
        atom->prepareSerialSearch();
    a->value = first;
    b->value = second;
    c->value = check;
    b->serialSearch();
    QCOMPARE(list->searches, QStringList{where});
}

void tst_Land::listsLinkedInACircle()
{
    TestForm form;
    auto *a = addLinked<Browse>(form, 9101, "A", "@연결검색B.X");
    auto *b = addLinked<Browse>(form, 9101, "B", "@연결검색A.Y");
    a->prepareSerialSearch();
    b->prepareSerialSearch();
    a->serialSearch();
    QCOMPARE(b->searches.size(), 1);
    QCOMPARE(a->searches.size(), 0);
}

void tst_Land::windowProperties_data()
{
    QTest::addColumn<int>("id");
    QTest::addColumn<int>("written");
    QTest::addColumn<int>("read");
    QTest::newRow("background") << 263 << 0x102030 << 0x102030;
    QTest::newRow("text colour") << 272 << 0x102030 << 0x102030;
    QTest::newRow("border colour") << 426 << 0x102030 << 0x102030;
    QTest::newRow("border style") << 340 << 1148 << 1148;
    QTest::newRow("unknown border style") << 340 << 1149 << 1146;
}

void tst_Land::windowProperties()
{
    QFETCH(int, id);
    QFETCH(int, written);
    QFETCH(int, read);
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    form.bench.step();
    const int drawn = card->drawn;
    QCOMPARE(card->set_WindowProperty(id, {}, written), ScriptResult::Done);
    form.bench.step();
    QVERIFY(card->drawn > drawn);
    VariantX value;
    QCOMPARE(card->get_WindowProperty(id, {}, value), ScriptResult::Done);
    QCOMPARE(value.toInt(), read);
    QCOMPARE(card->set_WindowProperty(1, {}, written), ScriptResult::NotServed);
}

void tst_Land::returnValues_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("ofLand");
    QTest::addColumn<int>("ofTouch");
    QTest::newRow("text") << int(InputScndAttrib::Char) << "12" << int(VariantX::String) << int(VariantX::String);
    QTest::newRow("whole number") << int(InputScndAttrib::Int) << "12" << int(VariantX::Integer)
                                  << int(VariantX::Integer);
    QTest::newRow("number") << int(InputScndAttrib::Double) << "1.5" << int(VariantX::Double) << int(VariantX::Double);
    QTest::newRow("nothing") << int(InputScndAttrib::Int) << "" << int(VariantX::String) << int(VariantX::Integer);
}

void tst_Land::returnValues()
{
    QFETCH(int, type);
    QFETCH(QString, text);
    const auto attrib = std::make_shared<InputScndAttrib>();
    attrib->setType(type);
    Land land;
    Touch touch;
    land.setAttrib(attrib);
    touch.setAttrib(attrib);
    VariantX value;
    land.setReturnValue(text, value);
    QTEST(int(value.type()), "ofLand");
    touch.setReturnValue(text, value);
    QTEST(int(value.type()), "ofTouch");
}

static const TestCase s_case = testCase<tst_Land>();
#include "tst_Land.moc"
