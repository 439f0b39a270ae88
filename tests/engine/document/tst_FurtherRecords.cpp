/*
 * Exercises forms that show several tables at once: a first record, further records whose keys are
 * typed or follow another field, and lists of rows that belong to a field. A test builds the form
 * description, fills a Shop with tables, opens a TestForm on it, then types or calls DBIO and
 * compares the fields with what SQL finds in the shop. Tables and rows have to be in place before
 * the shop opens the form. DBIO takes true to load or move and false to save or delete, and -1 is
 * its failure. Typing a key loads its record at once, whereas the tests that use set on a key go
 * on to ask for the load or copy themselves.
 */
#include "RecordForms.h"
#include "engine/data/RecordOperation.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"

namespace {

// An order, and the customer whose code it names, with his phones.
sample::Form orderWithCustomer(Shop &shop, unsigned key = sample::InputScndAttrib::LoadField, int customerPage = 0)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    form.addPage();
    // Puts a field on the given page and ties it to its column in one go. The reference it returns
    // serves to add a formula or to bind the field to the list. It captures the local form by
    // reference, so it must not outlive this function.
    const auto add = [&form](const char *name, int top, int page, const sample::Column &column) -> sample::Input & {
        auto &input = form.add<sample::Input>(name, {20, top, 200, 60}, page);
        form.data.tie(input, column);
        return input;
    };
    // The caller picks the kind of key. With LoadField the number is entered to find an order;
    // with NumberedKey the tests save without typing a number and the orders get 1, 2, 3 and so
    // on.
    add("NO", 20, 0, {"ORDERS", "NO", Record::Int, 3, key});
    add("CUSTOMER", 100, 0, {"ORDERS", "CUSTOMER"});
    // CODE is a key of its own, but its formula copies CUSTOMER. So a new value in CUSTOMER,
    // whether loaded or typed, reaches CODE and brings that customer's record: 003 shows Weber.
    auto &code = add("CODE", 180, customerPage, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField});
    sample::setFormula(code.attrib, "CUSTOMER", "CUSTOMER");
    add("NAME", 260, customerPage, {"CUSTOMER", "NAME"});
    form.data.tie(form.add<sample::Date>("SINCE", {20, 330, 200, 60}, customerPage), {"CUSTOMER", "SINCE"});
    auto &phones = form.add<sample::ExtensionScroll>("PHONES", {0, 400, 370, 60}, customerPage);
    form.data.tieRows(phones, {"PHONE", "SERIAL", Record::Int, 4, Record::LoadField});
    // The rows shown are those whose CODE equals the field CODE, so 001 gives phone 11 and 002
    // gives 22. New rows are stored with that code as well, though no field of the list holds it.
    form.data.relate(phones, code);
    phones.bind(add("PHONE", 400, customerPage, {"PHONE", "PHONE"}));
    // The form ties SINCE and PHONE, so the shop needs that column and that table before it opens
    // the form. As they are created here, this function can run only once for a shop.
    shop.run("ALTER TABLE CUSTOMER ADD SINCE TEXT");
    shop.run("CREATE TABLE PHONE (CODE TEXT, SERIAL INTEGER, PHONE TEXT)");
    // Customer 003 gets no phone on purpose: the tests check that the list becomes empty for him
    // instead of keeping the rows of the customer before.
    shop.run("INSERT INTO PHONE VALUES ('001', 1, '11'), ('002', 1, '22')");
    return form;
}

// An order, and the shops of its city, which is no key. Without a better one its customer stands there.
sample::Form orderWithShops(Shop &shop)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    form.data.tie(form.add<sample::Input>("NO", {20, 20, 200, 60}),
                  {"ORDERS", "NO", Record::Int, 3, Record::LoadField});
    form.data.tie(form.add<sample::Input>("CUSTOMER", {20, 100, 200, 60}), {"ORDERS", "CUSTOMER"});
    auto &city = form.add<sample::Input>("CITY", {20, 180, 200, 60});
    // The formula fills CITY when CUSTOMER changes, but a city that is stored with the order wins
    // on loading: order 1 shows the shop of Busan, although its customer is 001.
    sample::setFormula(city.attrib, "CUSTOMER", "CUSTOMER");
    form.data.tie(city, {"ORDERS", "CITY"});
    auto &shops = form.add<sample::ExtensionScroll>("SHOPS", {0, 400, 370, 60});
    form.data.tieRows(shops, {"SHOP", "SERIAL", Record::Int, 4, Record::LoadField});
    // CITY belongs to the order and loads no record. The rows depend on its value alone, so they
    // have to be exchanged whenever it changes, while the order itself stays.
    form.data.relate(shops, city);
    auto &name = form.add<sample::Input>("SHOP", {20, 400, 200, 60});
    form.data.tie(name, {"SHOP", "NAME"});
    shops.bind(name);
    shop.run("CREATE TABLE SHOP (CITY TEXT, SERIAL INTEGER, NAME TEXT)");
    return form;
}

} // namespace

// Records and lists that a form shows beside its first record.
class tst_FurtherRecords : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this once before the first test. The widgets of the forms have to be registered
    // before a TestForm is built.
    void initTestCase() { registerRecordWidgets(); }
    void secondRecord_data();
    void secondRecord();
    void keyOfASecondRecord();
    void twoKeysFromAnotherForm();
    // The tests that share addPlaces or addServers run once for each place it adds, and fetch it
    // as the column "place".
    void blankSecondRecord_data() { addPlaces(); }
    void blankSecondRecord();
    void recordOfAField_data();
    void recordOfAField();
    void recordOfARecord();
    void rowsOfAField();
    void rowsOfAnotherRecord_data();
    void rowsOfAnotherRecord();
    void nextOrderOfACustomer_data();
    void nextOrderOfACustomer();
    void newCustomer();
    void changesBeforeTheOrder_data() { addPlaces(); }
    void changesBeforeTheOrder();
    void orderOfTheUser();
    void linesCopiedByAScript();
    void copyRefused_data() { addPlaces(); }
    void copyRefused();
    void copyUnderAnotherNumber_data() { addPlaces(); }
    void copyUnderAnotherNumber();
    void numberedCopyRefused_data() { addPlaces(); }
    void numberedCopyRefused();
    void orderCopiedByAScript();
    // These last three tests run on servers alone, because they use shop.server to break off in
    // the middle of an answer.
    void customerNotReceived_data() { addServers(); }
    void customerNotReceived();
    void rowsNotReceived_data() { addServers(); }
    void rowsNotReceived();
    void nextRowsNotReceived_data() { addServers(); }
    void nextRowsNotReceived();
};

void tst_FurtherRecords::secondRecord_data()
{
    QTest::addColumn<int>("page"); // where it stands
    QTest::addColumn<QString>("formula");
    QTest::newRow("with the number of the first one") << 0 << "NO";
    // SAME is itself a formula of NO, so the number passes through two formulas before it reaches
    // the key of the second record.
    QTest::newRow("through a variable") << 0 << "SAME";
    QTest::newRow("on a page of its own") << 1 << "NO";
    // An empty formula marks the independent second record: PART then keeps what was typed while
    // the form moves through the notes.
    QTest::newRow("with its own number") << 0 << "";
}

// A form shows the records of two tables. It moves on by the first one.
void tst_FurtherRecords::secondRecord()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, page);
    QFETCH(QString, formula);
    // Decides each expectation that differs below: a follower changes its record together with the
    // note, an independent one stays at part 1.
    const bool isFollower = !formula.isEmpty();
    sample::Form notes = noteForm(Record::Int);
    notes.addPage();
    sample::setFormula(notes.add<sample::Input>("SAME", {20, 340, 200, 60}).attrib, "NO", "NO");
    auto &number = notes.add<sample::Input>("PART", {20, 180, 200, 60}, page);
    if (isFollower)
        sample::setFormula(number.attrib, formula, formula);
    notes.data.tie(number, {"PART", "NO", Record::Int, 3, Record::LoadField});
    notes.data.tie(notes.add<sample::Input>("MORE", {20, 260, 200, 60}, page), {"PART", "MORE"});
    Shop shop(Json);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO INTEGER PRIMARY KEY, MORE TEXT)");
    shop.run("INSERT INTO NOTE VALUES (1, 'a'), (2, 'b'), (3, 'c')");
    // Only note 1 has a part. Moving to note 2 therefore leads a follower to a key that is not
    // stored yet.
    shop.run("INSERT INTO PART VALUES (1, 'more of a')");
    TestForm form(std::move(notes));
    shop.open(form);
    set(form, "NO", "1");
    set(form, "PART", "1");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(text(form, "MORE"), "more of a");

    // Operation 2 moves to the next note. A follower finds no part 2, so MORE must be empty and
    // not still show the text of part 1.
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(form.find<Input>("BODY")->VxTextView()->text(), "b"); // as the user sees it
    QCOMPARE(text(form, "MORE"), isFollower ? "" : "more of a");
    set(form, "MORE", "new");
    // The same input has two outcomes. A follower inserts part 2, which gives "1more of a,2new";
    // the independent record is still part 1 and is changed to "1new".
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"), isFollower ? "1more of a,2new" : "1new");

    QCOMPARE(form.document->DBIO(true, 1, nullptr, nullptr), 1);
    QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE"), isFollower ? "a more of a" : "a new");
    // There is no note before number 1. The move then returns 0, which tells the end of the
    // records from a failure, -1.
    QCOMPARE(form.document->DBIO(true, 1, nullptr, nullptr), 0);
    // The notes go up to 3, so after numbering and the next save the values of note 1 are stored
    // again as 4. A follower takes the 4 too and adds "4more of a"; the independent part keeps its
    // number and no row is added.
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"),
             isFollower ? "1more of a,2new,4more of a" : "1new");
    // Deleting the note takes the second record along, even one with its own number: part 1 goes
    // and the table is empty. It is different when a field that is no key names the record, as in
    // recordOfAField.
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"), isFollower ? "1more of a,2new" : "");
}

// The key of a second record loads that record alone, with the one that follows it: what has been typed into the first
// one stays.
void tst_FurtherRecords::keyOfASecondRecord()
{
    using Record = sample::InputScndAttrib;
    Shop shop(File);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'a')");
    shop.run("INSERT INTO PART VALUES ('001', 'one'), ('002', 'two')");
    shop.run("CREATE TABLE SHELF (PART TEXT, PLACE TEXT)");
    shop.run("INSERT INTO SHELF VALUES ('001', 'left'), ('002', 'right')");
    sample::Form notes = noteForm(Record::Char, true, "");
    auto &shelf = notes.add<sample::Input>("SHELF", {220, 20, 150, 60});
    // SHELF follows PART, so typing PART has to load two records one after the other: 002 gives
    // "two" and then "right".
    sample::setFormula(shelf.attrib, "PART", "PART");
    notes.data.tie(shelf, {"SHELF", "PART", Record::Char, 3, Record::LoadField});
    notes.data.tie(notes.add<sample::Input>("PLACE", {220, 100, 150, 60}), {"SHELF", "PLACE"});
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    type(form, "BODY", "changed");
    // The key goes from a stored part to an empty one and on to another stored part. Emptying it
    // clears MORE and PLACE, which leaves only the blanks after "changed". BODY is not saved yet,
    // so it would fall back to "a" if the note were loaded again.
    for (const auto &[key, shown] :
         {std::pair("001", "changed one left"), {"", "changed  "}, {"002", "changed two right"}}) {
        type(form, "PART", key);
        QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE") + ' ' + text(form, "PLACE"), shown);
    }
    // The save stores the changed note. Parts and shelves must be as before, because the fields
    // that were emptied on the way were a change of record and no input.
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(BODY) FROM NOTE"), "changed");
    QCOMPARE(shop.value("SELECT group_concat(MORE) FROM PART"), "one,two");
    QCOMPARE(shop.value("SELECT group_concat(PLACE) FROM SHELF"), "left,right");
}

// Each key loads its record.
void tst_FurtherRecords::twoKeysFromAnotherForm()
{
    Shop shop(File);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'a'), ('002', 'b')");
    shop.run("INSERT INTO PART VALUES ('001', 'one'), ('002', 'two')");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true, ""));
    shop.open(form);
    type(form, "NO", "001");
    sample::Form searched("Search");
    searched.add<sample::Input>("NO");
    searched.add<sample::Input>("PART");
    TestForm search(std::move(searched));
    // The search form gets the document of the first form as the one that opened it, so closing it
    // can hand the values back there.
    search.document->onLoad({}, form.document);
    set(search, "NO", "002");
    set(search, "PART", "002");
    // Both keys arrive together. Loading note 002 must not keep PART from loading its own record,
    // so the form shows "b" and "two" rather than one new record beside an old one.
    search.document->closeModel(search.find<Input>("NO")->collectRefAtom("NO,PART"));
    QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE"), "b two");
}

// Nothing ties the second record to the first one, and the database refuses an empty key.
void tst_FurtherRecords::blankSecondRecord()
{
    QFETCH(int, place);
    Shop shop(place);
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    // NOT NULL makes the database refuse a part that is saved without a number.
    shop.run("CREATE TABLE PART (NO TEXT NOT NULL PRIMARY KEY, MORE TEXT)");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true, ""));
    shop.open(form);
    const QString parts = "SELECT group_concat(NO || MORE) FROM PART";
    type(form, "BODY", "one");
    // The part has neither a number nor any content, so it is left out and the note alone is
    // stored. Otherwise this save would fail on the empty key.
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(BODY) FROM NOTE"), "one");
    type(form, "MORE", "mine"); // is not lost
    QCOMPARE(saveAndKeep(form), -1);
    // Answers the alert of the refused save, so that typing can go on.
    plat::answer(0);
    // No part 001 is stored, so the key becomes that of a new record and takes over the text
    // already entered instead of clearing it.
    type(form, "PART", "001");
    QCOMPARE(text(form, "MORE"), "mine");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value(parts), "001mine");

    // The note was saved without a typed number and is found under 001, so the save had numbered
    // it. Loading it must leave MORE alone, as that text belongs to a part that has no key yet.
    type(form, "MORE", "next");
    type(form, "NO", "001"); // is stored, but its second record is new
    QCOMPARE(text(form, "BODY") + text(form, "MORE"), "onenext");
}

void tst_FurtherRecords::recordOfAField_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("page"); // where the customer stands
    QTest::newRow("a file of this device") << int(File) << 0;
    QTest::newRow("a server that speaks JSON") << int(Json) << 0;
    QTest::newRow("on a page of its own") << int(Json) << 1;
}

// An order names its customer, whose record shows beside it with a list of phones.
void tst_FurtherRecords::recordOfAField()
{
    QFETCH(int, place);
    QFETCH(int, page);
    Shop shop(place);
    // Order 4 has no customer and stands between two orders that have one, so the moves pass an
    // empty customer in both directions.
    shop.run("INSERT INTO ORDERS (NO, CUSTOMER) VALUES (4, NULL), (5, '002')");
    TestForm form(orderWithCustomer(shop, sample::InputScndAttrib::LoadField, page));
    shop.open(form);
    set(form, "NO", "1");

    // The first three are operations of DBIO. The value -1 is a mark of this test alone: the step
    // types a customer instead of moving.
    constexpr int load = 0, previous = 1, next = 2, typed = -1;
    // The customer is expected twice, in the order's own field and in CODE, which follows it. The
    // third step reaches order 3, for example, and must show 003, Weber and no phone, although the
    // phone 11 was there just before.
    const struct
    {
        int operation;
        const char *customer, *name, *phone;
    } steps[] = {
        {load, "001", "O'Neil", "11"}, {next, "001", "O'Neil", "11"},
        {next, "003", "Weber", ""},    {next, "", "", ""},
        {next, "002", "김민지", "22"}, {previous, "", "", ""},
        {typed, "003", "Weber", ""},   {typed, "001", "O'Neil", "11"},
        {typed, "", "", ""},           {typed, "002", "김민지", "22"},
    };
    const QString customers = "SELECT group_concat(CODE || NAME) FROM CUSTOMER";
    const QString stored = shop.value(customers);
    const RowScroll *rows = form.find<CAtom>("PHONES")->asRowScroll();
    for (const auto &step : steps) {
        if (step.operation == typed)
            type(form, "CUSTOMER", step.customer);
        else
            QCOMPARE(form.document->DBIO(true, step.operation, nullptr, nullptr), 1);
        const QStringList shown = {text(form, "CUSTOMER"), text(form, "CODE"), text(form, "NAME"),
                                   rows->getData(0, "PHONE", false)};
        QCOMPARE(shown, QStringList({step.customer, step.customer, step.name, step.phone}));
        // Saves after each step, since just showing a customer must not change him. With an empty
        // customer the save must not add a blank one either.
        QVERIFY(saveAndKeep(form) != -1);
        QCOMPARE(shop.value(customers), stored);
    }
    type(form, "CUSTOMER", "004"); // nobody has that code yet
    // The code stays, but the name of customer 002 must be gone. Otherwise the next save would
    // store the new customer under a wrong name.
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "004");
    set(form, "NAME", "Ito");
    QVERIFY(saveAndKeep(form) != -1);
    // A name makes 004 a customer of his own. He gets no phones: the list was emptied with the
    // change of code, so the phone of 002 is not copied.
    QCOMPARE(shop.value(customers), stored + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || PHONE) FROM PHONE"), "00111,00222");

    QVERIFY(form.document->DBIO(false, 4, nullptr, nullptr) != -1); // leaves the screen for a new order
    type(form, "CUSTOMER", "002");
    // The customer was typed before the number. No order 9 is stored, so the number finds nothing
    // to show and must leave the entered customer as he is.
    type(form, "NO", "9");
    QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "002김민지");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT CUSTOMER FROM ORDERS WHERE NO = 9"), "002");
    type(form, "NO", "1");
    QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "001O'Neil");

    // Only the order goes. Its customer and his phones can belong to other orders too: order 2
    // names 001 as well.
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM ORDERS WHERE NO = 1"), "0");
    QCOMPARE(shop.value(customers), stored + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || PHONE) FROM PHONE"), "00111,00222");
}

// An order names its customer, and he his city, whose record and rows show too. They stand before his.
void tst_FurtherRecords::recordOfARecord()
{
    using Record = sample::InputScndAttrib;
    sample::Form orders("Orders");
    orders.dataSources = {"SHOP"};
    const auto add = [&orders](const char *name, int top, const sample::Column &column,
                               const char *formula = "") -> sample::Input & {
        auto &input = orders.add<sample::Input>(name, {20, top, 200, 60});
        if (*formula)
            sample::setFormula(input.attrib, formula, formula);
        orders.data.tie(input, column);
        return input;
    };
    add("NO", 20, {"ORDERS", "NO", Record::Int, 3, Record::LoadField});
    add("CUSTOMER", 100, {"ORDERS", "CUSTOMER"});
    // The city's fields are added before CODE and CITY, but its key is known only when the
    // customer has come. The records have to load in the order in which they depend on each other:
    // order 2, customer 001, Busan, then mayor Park. Loading them in the order of the fields would
    // leave the city empty or that of the record before.
    add("CITY_NAME", 180, {"CITY", "NAME", Record::Char, 9, Record::LoadField}, "CITY");
    add("MAYOR", 260, {"CITY", "MAYOR"});
    add("CODE", 340, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField}, "CUSTOMER");
    auto &city = add("CITY", 420, {"CUSTOMER", "CITY"});
    auto &shops = orders.add<sample::ExtensionScroll>("SHOPS", {0, 500, 370, 60});
    orders.data.tieRows(shops, {"SHOP", "SERIAL", Record::Int, 4, Record::LoadField});
    // The list hangs on CITY, a field of the customer and no key, so its rows can load only after
    // his record.
    orders.data.relate(shops, city);
    shops.bind(add("SHOP", 500, {"SHOP", "NAME"}));

    Shop shop(File);
    shop.run("CREATE TABLE CITY (NAME TEXT PRIMARY KEY, MAYOR TEXT)");
    shop.run("INSERT INTO CITY VALUES ('Busan', 'Park'), ('Bremen', 'Maas')");
    shop.run("CREATE TABLE SHOP (CITY TEXT, SERIAL INTEGER, NAME TEXT)");
    shop.run("INSERT INTO SHOP VALUES ('Busan', 1, 'a'), ('Bremen', 1, 'b')");
    TestForm form(std::move(orders));
    shop.open(form);
    const RowScroll *rows = form.find<CAtom>("SHOPS")->asRowScroll();
    const auto shown = [&] {
        return text(form, "CODE") + ' ' + text(form, "CITY_NAME") + ' ' + text(form, "MAYOR") + ' ' +
               rows->getData(0, "SHOP", false);
    };
    set(form, "NO", "2");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(shown(), "001 Busan Park a");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(shown(), "003 Bremen Maas b");
    // Typing a customer runs the same chain without loading the order again: city, mayor and shop
    // all change back to those of 001.
    type(form, "CUSTOMER", "001");
    QCOMPARE(shown(), "001 Busan Park a");

    // Order 3 is deleted while customer 001 is typed in it. Orders 1 and 2 stay, and so do all
    // three customers and both cities, since the order only refers to them.
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM ORDERS"), "1,2");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CITY"), "2");
}

// The rows of a list belong to a field that is no key. A formula or the user changes it.
void tst_FurtherRecords::rowsOfAField()
{
    Shop shop(File);
    TestForm form(orderWithShops(shop));
    // The second shop has the code of a customer as its city. The formula puts just that into CITY
    // when 002 is typed as the customer, so the list must then show "b".
    shop.run("INSERT INTO SHOP VALUES ('Busan', 1, 'a'), ('002', 1, 'b')");
    shop.open(form);
    set(form, "NO", "1");
    QVERIFY(form.document->DBIO(true, 0, nullptr, nullptr) != -1);
    RowScroll *rows = form.find<CAtom>("SHOPS")->asRowScroll();
    QCOMPARE(rows->getData(0, "SHOP", false), "a");
    type(form, "CUSTOMER", "002");
    QCOMPARE(rows->getData(0, "SHOP", false), "b");
    // Row 0 is a stored one here, so the save changes the shop of 002 and adds none.
    rows->setData("new b", 0, 1, true);
    QVERIFY(saveAndKeep(form) != -1);

    // No shop belongs to 003, so "c" is a new row that is not stored yet. It follows the field
    // when its value changes again before the save, and ends up as "004 c" with nothing left under
    // 003.
    type(form, "CUSTOMER", "003");
    rows->setData("c", 0, 1, true);
    type(form, "CUSTOMER", "004"); // a new row goes along
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(CITY || ' ' || NAME) FROM SHOP"), "Busan a,002 new b,004 c");

    type(form, "CITY", "Busan");
    QCOMPARE(rows->getData(0, "SHOP", false), "a");
    // The change is not saved. Setting CITY to the value it has already must not load the rows
    // again, or "a" would replace the input.
    rows->setData("new a", 0, 1, true);
    set(form, "CITY", "Busan"); // no other one
    QCOMPARE(rows->getData(0, "SHOP", false), "new a");
}

void tst_FurtherRecords::rowsOfAnotherRecord_data()
{
    QTest::addColumn<int>("operation");
    QTest::addColumn<QString>("stored");
    // The value -1 stands for typing instead of an operation. The stored rows are the same in all
    // three cases: neither the deletion nor the new row was saved, so both are dropped when the
    // rows of another record come.
    QTest::newRow("another city is entered") << -1 << "Bonn 1a,Kiel 1b";
    QTest::newRow("the next order has no city") << int(RecordOperation::Next) << "Bonn 1a,Kiel 1b";
    QTest::newRow("the order is deleted") << int(RecordOperation::Delete) << "Bonn 1a,Kiel 1b";
}

// The user has deleted the only shop in the order's city and typed a new one. Then comes another record.
void tst_FurtherRecords::rowsOfAnotherRecord()
{
    QFETCH(int, operation);
    QFETCH(QString, stored);
    Shop shop(File);
    TestForm form(orderWithShops(shop));
    shop.run("INSERT INTO SHOP VALUES ('Bonn', 1, 'a'), ('Kiel', 1, 'b')");
    shop.run("INSERT INTO ORDERS (NO, CITY) VALUES (101, 'Bonn'), (102, '')");
    shop.open(form);
    set(form, "NO", "101");
    QVERIFY(form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr) != -1);
    auto *list = form.find<CAtom>("SHOPS");
    VariantX value;
    // Leaves the list with a deletion and a new row that are both still to be saved. If they
    // outlived the change of city, the next save would apply them to the other city and Kiel could
    // lose "b" or gain "new".
    list->action(MemberId::DeleteRow, CVarArrayX::arguments({0}), value);
    list->asRowScroll()->setData("new", 0, 1, true);

    if (operation < 0)
        type(form, "CITY", "Kiel");
    else
        QVERIFY(form.document->DBIO(operation == RecordOperation::Next, operation, nullptr, nullptr) != -1);
    if (operation != RecordOperation::Delete)
        QVERIFY(saveAndKeep(form) != -1);
    // In SQL a NULL makes the whole joined text NULL, and group_concat skips it. Without ifnull a
    // row stored with no city would go unnoticed. The inner query sorts the rows, so the text does
    // not depend on the order they were written in.
    const QString rows = "SELECT group_concat(ifnull(CITY, '') || ' ' || SERIAL || NAME) FROM ";
    QCOMPARE(shop.value(rows + "(SELECT * FROM SHOP ORDER BY CITY, SERIAL)"), stored);
}

void tst_FurtherRecords::nextOrderOfACustomer_data()
{
    QTest::addColumn<bool>("isTyped");
    QTest::newRow("his code follows the order") << false;
    QTest::newRow("the user types it") << true;
}

// The values stay for an order with the next number, but its customer and his phones are stored already.
void tst_FurtherRecords::nextOrderOfACustomer()
{
    QFETCH(bool, isTyped);
    Shop shop(File);
    // With no orders left the numbering starts at 1, which the result below counts on.
    shop.run("DELETE FROM ORDERS");
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    TestForm form(orderWithCustomer(shop, NumberedKey));
    // Takes the formula away from CODE, so that the customer loads only when his code is typed
    // there too. It has to happen before the form is opened.
    if (isTyped)
        form.find<CAtom>("CODE")->getAttrib()->setOperateObArray({});
    shop.open(form);
    const auto enter = [&](const QString &code) {
        type(form, "CUSTOMER", code);
        if (isTyped)
            type(form, "CODE", code);
    };
    const auto save = [&form] {
        return form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1;
    };
    enter("002");
    QVERIFY(save());
    // After the first save the phone on the screen counts as stored. Changing it for the second
    // order must update row 1 of customer 002, which gives "002133", and not add another row.
    form.find<CAtom>("PHONES")->asRowScroll()->setData("33", 0, 1, true);
    QVERIFY(save());
    enter("004"); // a new one
    set(form, "NAME", "Ito");
    // The first save inserts customer 004. The second one stores order 4 with the same values and
    // must know by then that he is stored; inserting him again would fail or list him twice.
    QVERIFY(save() && save());
    QCOMPARE(shop.value("SELECT group_concat(NO || ' ' || CUSTOMER) FROM ORDERS"), "1 002,2 002,3 004,4 004");
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || SERIAL || PHONE) FROM PHONE"), "001111,002133");
}

// The user enters the customer's name before the order gets his code.
void tst_FurtherRecords::newCustomer()
{
    Shop shop(File);
    shop.run("ALTER TABLE CUSTOMER ADD STORY TEXT");
    sample::Form orders = orderWithCustomer(shop, NumberedKey);
    // STORY is a long text, so the test covers a second type of field beside the plain name.
    orders.data.tie(orders.add<sample::Input>("STORY"), {"CUSTOMER", "STORY", sample::InputScndAttrib::Text});
    TestForm form(std::move(orders));
    shop.open(form);
    for (const char *code : {"004", "002", "005"}) { // the second one is known
        QVERIFY(saveAndKeep(form) != -1);            // without a customer
        // The name is entered while the customer has no code. An unknown code takes over what was
        // typed, so 004 and 005 get "Ito" and "long"; the known 002 shows his stored name instead,
        // and the input gives way.
        type(form, "NAME", "Ito");
        set(form, "STORY", "long");
        type(form, "CUSTOMER", code);
        QCOMPARE(text(form, "NAME") + text(form, "STORY"), code == QLatin1String("002") ? "김민지" : "Itolong");
        QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    }
    // The same has to hold on an order that was prepared by numbering: a name typed first stays
    // when the unknown code 006 follows.
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);
    type(form, "NAME", "Kim");
    type(form, "CUSTOMER", "006");
    QCOMPARE(text(form, "NAME"), "Kim");
}

// The user changes a customer and his phones, and only then enters the number of the order.
void tst_FurtherRecords::changesBeforeTheOrder()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(orderWithCustomer(shop));
    shop.open(form);
    RowScroll &phones = *form.find<CAtom>("PHONES")->asRowScroll();
    const QString stored = "SELECT group_concat(SERIAL || ':' || PHONE) FROM "
                           "(SELECT * FROM PHONE WHERE CODE = '001' ORDER BY SERIAL)";
    type(form, "CUSTOMER", "001");
    type(form, "NAME", "Neil");
    // The first line changes the stored phone 11, the second one adds a row after it, so the save
    // has to update one and insert the other.
    phones.setContentString("12", "PHONE", 0);
    phones.setContentString("33", "PHONE", 1);
    // Typing a number looks for an order. There is no order 8, and the search must not load the
    // customer again, or "Neil" and both phones would be lost.
    type(form, "NO", "8");
    QCOMPARE(text(form, "NAME"), "Neil");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '001'"), "Neil");
    // The new row got the serial number 2, the one after the stored row.
    QCOMPARE(shop.value(stored), "1:12,2:33");

    // This phone is typed while no customer is there. When 001 comes, his stored rows replace it,
    // so 44 must not appear in the table.
    phones.setContentString("44", "PHONE", 0); // gives way to those that he has
    type(form, "CUSTOMER", "001");
    type(form, "NO", "9");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value(stored), "1:12,2:33");

    type(form, "NO", "10");
    // The phone is typed for order 10, which has no customer. Moving back shows order 9 and
    // customer 001, and the save after it must not store 55 among his phones.
    phones.setContentString("55", "PHONE", 0);
    QCOMPARE(form.document->DBIO(true, RecordOperation::Previous, nullptr, nullptr), 1);
    QVERIFY(saveAndKeep(form) != -1); // of another order
    QCOMPARE(shop.value(stored), "1:12,2:33");
}

// A formula names the customer of each new order.
void tst_FurtherRecords::orderOfTheUser()
{
    Shop shop(File);
    shop.run("INSERT INTO CUSTOMER (CODE, NAME) VALUES ('GS', 'Gil')");
    sample::Form orders = orderWithCustomer(shop, NumberedKey);
    orders.frame.flags |= sample::Frame::NotClear;
    // The index relies on orderWithCustomer, which adds CUSTOMER as the second field of the page.
    // A field added before it there would get this formula instead. Now USER leads to CUSTOMER,
    // that to CODE, and CODE to the record of Gil.
    sample::setFormula(*orders.page().widgets[1]->record(), "USER", "USER");
    orders.add<sample::Input>("USER");
    orders.add<sample::Action>("NEW", {20, 500, 200, 60}).attrib.action = sample::ActionAttrib::New;
    TestForm form(std::move(orders));
    shop.open(form);
    set(form, "USER", "GS");
    // The user is set once, before the loop. The second round shows whether the formula still
    // names him after NEW and whether his record is there again.
    for (int i = 0; i < 2; ++i) {
        QVERIFY(saveAndKeep(form) != -1);
        // The save must not write an empty name over the customer, which would happen if the
        // formula filled in his code but his record was not loaded.
        QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = 'GS'"), "Gil");
        QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "GSGil");
        tap(form, "NEW");
    }
}

// All lines of the order come along.
void tst_FurtherRecords::linesCopiedByAScript()
{
    Shop shop(File);
    // Each group holds the number of the order, the row and the item. Order 2 has a line as well,
    // to show that the copy leaves it out.
    sample::Form orders = orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (2, 1, 'bread')");
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    set(form, "NO", "9");
    VariantX result;
    // Stores what the form shows as a new order 9. It was loaded as order 1 and only its number
    // was set, so its two lines have to be written anew under 9 while those of order 1 stay.
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135, 1}), result);
    QVERIFY(result.toInt() != -1);
    QVERIFY(saveAndKeep(form) != -1); // once more changes nothing
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM (SELECT * FROM LINE ORDER BY NO, ROW)"),
             "1tea,1milk,2bread,9tea,9milk");
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "1,2,9");
}

// The number is taken, by the order itself. The next save changes that one, with its lines and what was being typed.
void tst_FurtherRecords::copyRefused()
{
    QFETCH(int, place);
    Shop shop(place);
    sample::Form orders = orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (2, 1, 'bread')");
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    form.bench.step(1);
    // Types over the item of the second line and stays in the field, so "gin" has not been taken
    // over from the text view when the copy starts.
    form.bench.tap(dynamic_cast<Input *>(lines->findAtom("ITEM", 1))->VxTextView());
    plat::Screen::selectAll();
    form.bench.type("gin");
    VariantX result;
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135, 1}), result);
    QCOMPARE(result.toInt(), -1);
    plat::answer(0);
    lines->setContentString("rum", "ITEM", 0);
    // After the refusal the form must still treat order 1 and its lines as stored. The save then
    // changes both lines, "rum" in the first and "gin" in the second; treating them as new would
    // meet the taken number again.
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM (SELECT * FROM LINE ORDER BY NO, ROW)"),
             "1rum,1gin,2bread");
}

// The number is taken, by the order itself. What the user has entered goes under the free one that he types then.
void tst_FurtherRecords::copyUnderAnotherNumber()
{
    QFETCH(int, place);
    Shop shop(place);
    sample::Form orders = orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (2, 1, 'bread')");
    orders.data.tie(orders.add<sample::Input>("SUBJECT", {20, 180, 200, 60}), {"HEAD", "SUBJECT"});
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    // The default gives the stored orders "old" as their subject, so the result shows that only
    // the order under 9 got "new".
    shop.run("ALTER TABLE HEAD ADD SUBJECT TEXT DEFAULT 'old'");
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    set(form, "SUBJECT", "new");
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("rum", "ITEM", 0);
    VariantX result;
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135, 1}), result);
    QCOMPARE(result.toInt(), -1);
    plat::answer(0);
    // No order 9 is stored, so the number makes this a new order and must not clear the input. The
    // line "milk" was not touched, yet it has to be written too, since order 9 has no lines so
    // far.
    type(form, "NO", "9");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || SUBJECT) FROM HEAD"), "1old,2old,9new");
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM (SELECT * FROM LINE ORDER BY NO, ROW)"),
             "1tea,1milk,2bread,9rum,9milk");
}

// A server gives the copy another number before it refuses the rest.
void tst_FurtherRecords::numberedCopyRefused()
{
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    // The user types 001 but the note is stored as N-001, so the copy would get N-002.
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one')");
    shop.run("INSERT INTO PART VALUES ('001', 'more')");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    type(form, "NO", "001");
    type(form, "PART", "001");
    set(form, "MORE", "bad");
    // The database refuses the part with "bad", not the note. The copy fails only after its note
    // has got a number.
    VariantX result;
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135, 1}), result);
    QCOMPARE(result.toInt(), -1);
    plat::answer(0);
    set(form, "BODY", "new");
    set(form, "MORE", "good");
    // Where nothing of the copy was stored, the form has to go back to N-001, and this save
    // changes that note. Had it kept the number of the copy, "new" would be stored under N-002
    // beside the old text.
    QCOMPARE(saveAndKeep(form), 1);
    // A server that speaks XML has stored the copy: it keeps what came before a failure.
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), place == Xml ? "N-001one,N-002new" : "N-001new");
}

// The script asks for a new order, which refers to the same customer.
void tst_FurtherRecords::orderCopiedByAScript()
{
    Shop shop(File);
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    sample::Form orders = orderWithCustomer(shop);
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    set(form, "NO", "9");
    VariantX result;
    // The second argument of the other copies is left out here, and the result is 1. Order 9 is
    // new, but its customer is only referred to: inserting 001 again would fail or change the list
    // of customers, and his phones would become more than two.
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135}), result);
    QCOMPARE(result.toInt(), 1);
    QCOMPARE(shop.value("SELECT CUSTOMER FROM ORDERS WHERE NO = 9"), "001");
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM PHONE"), "2");
}

// The order has come, but not its customer: he stays as he is, and nothing can be entered for him.
void tst_FurtherRecords::customerNotReceived()
{
    QFETCH(int, place);
    Shop shop(place);
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    TestForm form(orderWithCustomer(shop));
    shop.open(form);
    // The first answer brings the order and the second one would bring the customer. It is set
    // after the form has opened, so that the answers to typing are the ones that count.
    shop.server->dieNext(2); // with the second answer
    type(form, "NO", "1");
    // The code comes from the order by the formula, so it is there without the record. The name
    // stays empty.
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "001");
    plat::answer(0);
    shop.server->revive();
    // The order can still be saved, as nothing was entered for the customer. His empty name must
    // not count as a change.
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(alertText(), "");
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "001");
    set(form, "NAME", "Ito");
    // The form does not know what is stored for 001, so it refuses to save a name for him.
    // Otherwise "Ito" would replace O'Neil, whom the user has not seen.
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers);
    plat::answer(0);
    // This time the server answers that there is no such customer. That is different from no
    // answer: 009 is a new one, and the name typed before goes to him.
    type(form, "CUSTOMER", "009"); // nobody has that code, so it is a new customer
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "009Ito");
}

// The record has come, but not its rows. A new one must not take their place.
void tst_FurtherRecords::rowsNotReceived()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk')"));
    shop.open(form);
    shop.server->dieNext(2); // with the second answer
    type(form, "NO", "1");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    QVERIFY(saveAndKeep(form) != -1);
    // The list looks empty, but the order has two lines. Stored as row 1, "gin" would take the
    // place of "tea" or stand beside it, so this save has to fail while the one without input
    // passed.
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("gin", "ITEM", 0);
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT group_concat(ROW || ITEM) FROM LINE"), "1tea,2milk");
}

// The rows of the record before must not become those of the next one.
void tst_FurtherRecords::nextRowsNotReceived()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(orderWithLines(shop, "(1, 1, 'tea')"));
    shop.open(form);
    type(form, "NO", "1");
    // Line "tea" of order 1 is on the screen now. The move to order 2 gets the order with the
    // first answer and loses its lines with the second.
    shop.server->dieNext(2); // with the second answer
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr);
    QCOMPARE(text(form, "NO"), "2");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    // If "tea" were still in the list, it would be saved as a line of order 2 and the table would
    // hold "1tea,2tea".
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "1tea");
}

// A static object, so it exists before main runs. The include below it is needed because a class
// with Q_OBJECT is declared in a .cpp file here, and its generated code has to be compiled along
// with it.
static const TestCase s_case = testCase<tst_FurtherRecords>();

#include "tst_FurtherRecords.moc"
