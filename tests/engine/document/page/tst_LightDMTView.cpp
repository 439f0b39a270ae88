#include "engine/document/page/LightDMTView.h"

#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Look.h"
#include "engine/widget/bases/Touch.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QTest>

// A form page: its record, its touches, and how the focus moves through the form.
class tst_LightDMTView : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void groups();
    void load();
    void previousRecord();
    void save();
    void failedSave();
    void emptying();
    void touches();
    void focusOrder();
};

namespace {

QStringList s_log;

// A text input whose record needs no database.
class Input : public Touch
{
    STORED_CLASS(Input, Touch)
public:
    QString getDBInfo(DBInfo::Kind kind) const override
    {
        const auto *attrib = getAttrib<InputScndAttrib>();
        return kind == 1 ? attrib->getTableName(false) : kind == 22 ? attrib->getFieldName() : "";
    }
    bool isLoadField() const override { return getAttrib()->isLoadField(); }
    bool canSave() const override { return true; }
    QString getContentString(bool) const override { return text; }
    void setContentString(const QString &value, bool) override { text = value; }
    bool clearContent(bool, bool) override
    {
        text.clear();
        return true;
    }
    int loadRecord(int operation) override
    {
        s_log.append(QStringLiteral("%1 %2").arg(getProperVar()).arg(operation));
        return answer;
    }
    int saveOrDelete(SqlKind kind, int) override
    {
        s_log.append(QStringLiteral("%1 %2").arg(getProperVar()).arg(int(kind)));
        return answer;
    }
    bool saveEnding(int result) override
    {
        ending = result;
        return true;
    }
    bool hitTestBegan(const plat::Fingers &) override { return takesTouch; }
    bool hitTestEnded(const plat::Fingers &) override
    {
        ++touched;
        return takesTouch;
    }

    QString text;
    int answer = 1;
    int ending = 0;
    bool takesTouch = false;
    int touched = 0;
};

class Frame : public Look
{
    STORED_CLASS(Frame, Look)
};

struct Field : sample::WidgetOf<sample::InputScndAttrib>
{
    explicit Field(const QString &name, const QString &table = {}, const QString &field = {}, bool isKey = true)
    {
        id = 56;
        attrib.id = 87;
        attrib.name = name;
        attrib.table = table;
        attrib.field = field;
        if (isKey)
            attrib.dataFlags = sample::InputScndAttrib::LoadField;
        rect = {20, 20, 200, 60};
        sqlIndex = 10001;
    }
};

struct Drawn : sample::DrawnWidget<sample::LookAttrib>
{
    Drawn() : DrawnWidget(67) {}
};

TestForm formWith(const QList<Field> &fields)
{
    s_log.clear();
    sample::Form form("Page");
    for (const Field &field : fields)
        form.add(std::make_shared<Field>(field));
    return TestForm(std::move(form));
}

QStringList namesOf(const std::vector<MultiList> &groups)
{
    QStringList names;
    for (const MultiList &group : groups) {
        QStringList members;
        for (const CAtom *atom : group)
            members.append(atom->getProperVar());
        names.append(members.join('+'));
    }
    return names;
}

} // namespace

void tst_LightDMTView::initTestCase()
{
    TestForm::registerClasses();
    RuntimeClasses::add<Input>(56);
    RuntimeClasses::add<Frame>(67);
}

void tst_LightDMTView::groups()
{
    // One group for each record. A second widget for the same field begins a second record of the table.
    const TestForm test = formWith({Field("CODE", "CUSTOMER", "CODE"), Field("YEAR", "CUSTOMER", "YEAR"),
                                    Field("OTHER", "CUSTOMER", "CODE"), Field("ITEM", "ITEM", "CODE"), Field("FREE"),
                                    Field("NAME", "CUSTOMER", "NAME", false)});
    QCOMPARE(namesOf(test.document->searchLoadFieldArray()), QStringList({"CODE+YEAR", "OTHER", "ITEM"}));
}

void tst_LightDMTView::load()
{
    const TestForm test = formWith({Field("CODE", "CUSTOMER", "CODE"), Field("ITEM", "ITEM", "CODE")});
    test.find<Input>("CODE")->setIsRefAtom(true); // came from the form that opened this one
    test.find<Input>("CODE")->text = "7";
    test.find<Input>("ITEM")->text = "old";
    LightDMTView *page = test.document->getFirstView();
    QCOMPARE(page->loadRecord(LightDMTView::Load), 1);
    QCOMPARE(s_log, QStringList("CODE 0")); // the other record has lost its key
    QVERIFY(!test.find<Input>("CODE")->isRefAtom());
}

void tst_LightDMTView::previousRecord()
{
    const TestForm test = formWith({Field("CODE", "CUSTOMER", "CODE"), Field("ITEM", "ITEM", "CODE")});
    test.find<Input>("CODE")->text = test.find<Input>("ITEM")->text = "7";
    test.find<Input>("CODE")->answer = 0; // no record stands before this one
    QCOMPARE(test.document->getFirstView()->loadRecord(LightDMTView::Previous), 0);
    QCOMPARE(s_log, QStringList("CODE 1"));
    QCOMPARE(test.find<Input>("CODE")->text, "7");
}

void tst_LightDMTView::save()
{
    const TestForm test =
        formWith({Field("CODE", "CUSTOMER", "CODE"), Field("YEAR", "CUSTOMER", "YEAR"), Field("ITEM", "ITEM", "CODE")});
    test.find<Input>("ITEM")->answer = 5;
    QCOMPARE(test.document->getFirstView()->saveOrDelete(LightDMTView::Save), 5);
    QCOMPARE(s_log, QStringList({"CODE 1", "ITEM 1"})); // one widget saves the record of its group
    QCOMPARE(test.find<Input>("YEAR")->ending, 5);
}

void tst_LightDMTView::failedSave()
{
    const TestForm test = formWith({Field("CODE", "CUSTOMER", "CODE"), Field("ITEM", "ITEM", "CODE")});
    test.find<Input>("CODE")->answer = -1;
    QCOMPARE(test.document->getFirstView()->saveOrDelete(LightDMTView::Save), -1);
    QCOMPARE(s_log, QStringList("CODE 1"));
    QCOMPARE(test.find<Input>("CODE")->ending, 0);
}

void tst_LightDMTView::emptying()
{
    const TestForm test = formWith({Field("A"), Field("B")});
    auto *handedOver = test.find<Input>("A");
    auto *typed = test.find<Input>("B");
    LightDMTView *page = test.document->getFirstView();
    handedOver->setIsRefAtom(true);
    handedOver->text = typed->text = "x";
    page->emptyAtomList(nullptr, LightDMTView::SpareReferenced);
    QCOMPARE(handedOver->text + '|' + typed->text, "x|");
    page->emptyAtomList(nullptr, LightDMTView::SpareReferenced);
    QCOMPARE(handedOver->text, ""); // spared once
}

void tst_LightDMTView::touches()
{
    const TestForm test = formWith({Field("A"), Field("B")});
    const plat::Fingers fingers = {plat::Finger{.at = {30, 40}}};
    QVERIFY(!test.document->hitTestBegan(fingers));
    QVERIFY(!test.document->hitTestEnded(fingers));
    QCOMPARE(test.raisedCount(44), 2);
    test.find<Input>("A")->takesTouch = true;
    QVERIFY(test.document->hitTestBegan(fingers));
    QVERIFY(test.document->hitTestEnded(fingers));
    QCOMPARE(test.raisedCount(44), 2);
    QCOMPARE(test.find<Input>("B")->touched, 2); // all are asked when it ends
}

void tst_LightDMTView::focusOrder()
{
    sample::Form form("Order");
    const auto add = [&](const QString &name, unsigned flags = 0) {
        const auto field = std::make_shared<Field>(name);
        field->attrib.flags = flags;
        form.add(field);
    };
    add("FIRST");
    add("HIDDEN", sample::Attrib::Hidden);
    form.add<Drawn>("FRAME");
    add("DISABLED", sample::Attrib::Disabled);
    add("LAST");
    add("BELOW");
    const TestForm test(std::move(form));
    const auto next = [&](const QString &name) {
        const CAtom *atom = test.document->getNextOrderAtom(test.find<CAtom>(name));
        return atom ? atom->getProperVar() : QString();
    };
    QCOMPARE(next("FIRST"), "LAST");
    QCOMPARE(test.document->getOrderAtom()->getAtomFromIndex(0)->getProperVar(), "FIRST");
    QCOMPARE(test.document->getOrderAtom()->getAtom(3), nullptr); // merely drawn
    QCOMPARE(test.document->getOrderAtom()->getLookAtom(3)->getProperVar(), "FRAME");

    test.find<CAtom>("LAST")->setOrder(std::numeric_limits<int>::max()); // as a damaged file may say
    QCOMPARE(next("LAST"), "LAST");

    // Without another place to go the search ends where it began.
    const TestForm alone = formWith({Field("ONLY")});
    QCOMPARE(alone.document->getNextOrderAtom(alone.find<CAtom>("ONLY")), alone.find<CAtom>("ONLY"));
}

static const TestCase s_case = testCase<tst_LightDMTView>();
#include "tst_LightDMTView.moc"
