#include "RecordForms.h"
#include "support/TestCase.h"

namespace {

// Notes with their second parts, and a button for each thing that one does with them.
sample::Form notesWithButtons()
{
    sample::Form notes = noteForm(sample::InputScndAttrib::Char, true, "");
    notes.add<sample::Action>("DELETE", {20, 420, 200, 60}).attrib.action = sample::ActionAttrib::Delete;
    return notes;
}

// The caret stays in the field.
void typeOnly(TestForm &form, const QString &name, const QString &value)
{
    form.bench.step(1);
    form.bench.tap(form.find<Input>(name)->VxTextView());
    plat::Screen::selectAll();
    form.bench.type(value);
}

// Whoever gets no answer tells so once, and the server goes on after that.
void answerAlert(Shop &shop)
{
    QVERIFY(!alertText().isEmpty());
    alertOfDeadServer(shop);
    QCOMPARE(alertText(), "");
}

} // namespace

// Requests that a server does not answer, whether it has done them or not. The screen never tells anything else than
// the database.
class tst_LostAnswers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerRecordWidgets(); }
    void keyBeforeAButton_data();
    void keyBeforeAButton();
    void twoKeys_data() { addServers(); }
    void twoKeys();
};

void tst_LostAnswers::keyBeforeAButton_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("button");
    for (const auto &[place, where] : {std::pair(Json, "JSON"), {Xml, "XML"}}) {
        for (const char *key : {"NO", "PART"}) {
            for (const char *button : {"SAVE", "DELETE", ""})
                QTest::addRow("%s, %s, %s", where, key, *button ? button : "a script saves")
                    << int(place) << key << button;
        }
    }
}

// The user types another key and goes on at once. The button must not act on the record that comes back.
void tst_LostAnswers::keyBeforeAButton()
{
    QFETCH(int, place);
    QFETCH(QString, key);
    QFETCH(QString, button);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'one'), ('002', 'two')");
    shop.run("INSERT INTO PART VALUES ('001', 'more'), ('002', 'less')");
    const QString stored = "SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART WHERE NOTE.NO = PART.NO";
    TestForm form(notesWithButtons());
    shop.open(form);
    type(form, "NO", "001");
    type(form, "PART", "001");
    type(form, "BODY", "new");

    typeOnly(form, key, "002");
    shop.server->TestServer::die();
    if (button.isEmpty())
        QCOMPARE(saveAndKeep(form), -1);
    else
        tap(form, button);
    answerAlert(shop);
    QCOMPARE(shop.value(stored), "001onemore,002twoless");
    QCOMPARE(text(form, "NO") + text(form, "BODY") + text(form, "PART") + text(form, "MORE"), "001new001more");

    tap(form, "SAVE");
    QCOMPARE(alertText(), "");
    QCOMPARE(shop.value(stored), "001newmore,002twoless");
}

// One statement brings what both keys name.
void tst_LostAnswers::twoKeys()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    sample::Form rooms("Rooms");
    rooms.dataSources = {"SHOP"};
    for (const auto &[name, top] : {std::pair("HOUSE", 20), {"NO", 100}})
        rooms.data.tie(rooms.add<sample::Input>(name, {20, top, 200, 60}),
                       {"ROOM", name, Record::Char, 3, Record::LoadField});
    rooms.data.tie(rooms.add<sample::Input>("GUEST", {20, 180, 200, 60}), {"ROOM", "GUEST"});
    Shop shop(place);
    shop.run("CREATE TABLE ROOM (HOUSE TEXT, NO TEXT, GUEST TEXT, PRIMARY KEY (HOUSE, NO))");
    shop.run("INSERT INTO ROOM VALUES ('A', '1', 'Kim')");
    TestForm form(std::move(rooms));
    shop.open(form);
    type(form, "HOUSE", "A");
    shop.server->forget();
    type(form, "NO", "1");
    QCOMPARE(text(form, "GUEST"), "Kim");
    QCOMPARE(shop.server->requests().size(), 1); // the answer to a second one might be lost
}

static const TestCase s_case = testCase<tst_LostAnswers>();

#include "tst_LostAnswers.moc"
