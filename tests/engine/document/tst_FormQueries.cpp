/*
 * Runs forms against a shop database, kept in a file or behind a server that speaks JSON or XML,
 * and checks what their queries leave in fields, script variables, tables and alerts. A test
 * describes a sample::Form, moves it into a TestForm, opens that through a Shop and fires an event
 * by its number, whose script or step runs the query. The description has to be complete before
 * the move, as the document works from what was moved. The tests share no data: each sets up its
 * own Shop, and functions ending in _data supply the places and cases that QFETCH reads.
 */
#include "RecordForms.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"

namespace {

// A form whose query ADD writes the guest that it shows.
sample::Form guestForm()
{
    // The query gets no values and no fieldIndexes. Its row comes from the inputs tied to the same
    // columns below: with 009 in CODE and Kim in NAME it inserts ('009', 'Kim').
    const auto add = std::make_shared<sample::Query>("ADD");
    add->statement.mode = sample::Statement::Insert;
    const auto table = std::make_shared<sample::SqlTable>("CUSTOMER");
    table->fields = {std::make_shared<sample::SqlField>("CODE", "CODE"),
                     std::make_shared<sample::SqlField>("NAME", "NAME")};
    add->statement.tables = {table};
    sample::Form form("Guest");
    form.dataSources = {"SHOP"};
    for (const QString &name : {QString("CODE"), QString("NAME")})
        form.data.tie(form.add<sample::Input>(name, {20, 20, 200, 60}), {"CUSTOMER", name});
    form.data.add(add);
    return form;
}

// Notes whose query ADD writes their number into the table DONE.
sample::Form countedNotes(const QString &script)
{
    const auto add = std::make_shared<sample::Query>("ADD");
    add->statement.mode = sample::Statement::Insert;
    const auto table = std::make_shared<sample::SqlTable>("DONE");
    table->fields = {std::make_shared<sample::SqlField>("NO", "NO")};
    add->statement.tables = {table};
    // The number comes from the input NO that noteForm has made, so this form needs no input of
    // its own for DONE. Assigning script.text replaces the whole script, so a test has to pass all
    // its handlers at once.
    sample::Form notes = noteForm();
    notes.data.add(add);
    notes.script.text = script;
    return notes;
}

} // namespace

// The queries that a form runs for its script, and what a script does with transactions.
class tst_FormQueries : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test calls this once before the first test, so the registration is in place for the forms
    // that the tests open.
    void initTestCase() { registerRecordWidgets(); }
    // Qt Test calls this before userQueries and then runs the test once for each row. The rows
    // need an int column called place, as QFETCH looks it up by that name and type.
    void userQueries_data() { addPlaces(); }
    void userQueries();
    void searchesAtTheEndOfASearch_data();
    void searchesAtTheEndOfASearch();
    void sumOfFoundRows();
    void listOfAnOldForm();
    void procedures_data();
    void procedures();
    void queryWithoutSave_data() { addPlaces(); }
    void queryWithoutSave();
    void refusedStep_data() { addPlaces(); }
    void refusedStep();
    void cursorsOfFurtherDatabases();
    void queryRolledBack();
    void savedWithAnotherForm_data();
    void savedWithAnotherForm();
    void savedBesideAScript();
    void numberOfAnotherTable_data() { addServers(); }
    void numberOfAnotherTable();
    void saveUndoneByAQuery();
    void queryAfterTheCommit();
    void xmlTransactions();
    void transactionNotEnded_data();
    void transactionNotEnded();
};

// One row found by a query has to reach a field and two script variables. When the same query
// fails later, the script gets -1 and the field keeps what it shows.
void tst_FormQueries::userQueries()
{
    QFETCH(int, place);
    Shop shop(place);
    sample::Form sampleForm("Queries");
    sampleForm.dataSources = {"SHOP"};
    auto &name = sampleForm.add<sample::Input>("NAME", {20, 20, 200, 60});
    sampleForm.data.tie(name, {"CUSTOMER", "NAME"});
    sampleForm.data.add("Add One", "INSERT INTO CUSTOMER (CODE, NAME) VALUES ('009', '#NAME')");
    const auto find = std::make_shared<sample::Query>("Find");
    const auto table = std::make_shared<sample::SqlTable>("CUSTOMER");
    // The second name is where the value goes: the input NAME, or the script variables city and
    // sum. The third column is a plain number in place of a column name, above 2147483647, the
    // largest signed 32-bit integer.
    table->fields = {std::make_shared<sample::SqlField>("NAME", "NAME"),
                     std::make_shared<sample::SqlField>("CITY", "city"),
                     std::make_shared<sample::SqlField>("3000000000", "sum")};
    // These run parallel to the columns of the table above. NAME goes to the input by its index,
    // and -1 says that no field takes the value, so Busan lands in city and 3000000000 in sum.
    find->fieldIndexes = {name.fieldIndex, -1, -1};
    find->statement.tables = {table};
    find->statement.where = {std::make_shared<sample::SqlCondition>("ⓐCODE", sample::SqlCondition::Equal, "'001'")};
    sampleForm.data.add(find);
    // The script asks for "find" while the query is called "Find", so the lookup must not depend
    // on upper and lower case. The sum is set to 0 first, so that its later value can only come
    // from the query.
    sampleForm.script.text = R"(
        var city; var sum; var rows; var result;
        on 96() {
            sum = 0;
            result = form.763("find", rows);
        }
    )";
    TestForm form(std::move(sampleForm));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.value("result"), "1");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(form.value("city"), "Busan");
    QCOMPARE(form.value("sum"), "3000000000"); // has no room in a script's integers

    // With the table renamed, the statement fails in the database. The answer must then differ
    // from the 1 of a found row, and O'Neil must not be cleared.
    shop.run("ALTER TABLE CUSTOMER RENAME TO GUEST");
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.value("result"), "-1");
    QCOMPARE(text(form, "NAME"), "O'Neil");
}

void tst_FormQueries::searchesAtTheEndOfASearch_data()
{
    QTest::addColumn<QString>("searches");
    QTest::addColumn<bool>("isEndless");
    // With two searches in one handler, calls could double at each level of nesting. A limit on
    // depth alone would not hold them, which is why the test counts all runs of the handler.
    QTest::newRow("loads without end") << "form.346(); form.346();" << true;
    QTest::newRow("queries, too") << "form.346(); form.11(\"ADD\"); form.346(); form.11(\"ADD\");" << true;
    // This handler ends by itself. It starts at NO 40 and adds 1 per empty result until it reaches
    // the record 1040, which takes 1000 raises and 1001 runs. A limit below that would break a
    // script that is slow but finite.
    QTest::newRow("until a record is found")
        << "if (BODY.value == \"\") { NO.value = NO.value + 1; form.346(); }" << false;
}

// Each search ends with the event whose handler searches again.
void tst_FormQueries::searchesAtTheEndOfASearch()
{
    QFETCH(QString, searches);
    QFETCH(bool, isEndless);
    sample::Form notes = noteForm(sample::InputScndAttrib::Int);
    notes.script.text = "var n = 0; on 42() { n = n + 1; " + searches + " }";
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run(isEndless ? "INSERT INTO NOTE VALUES (40, 'a')" : "INSERT INTO NOTE VALUES (1040, 'a')");
    TestForm form(std::move(notes));
    shop.open(form);
    // ReadWrite creates the log if it is missing, so opening works for the case that logs nothing,
    // and it does not truncate what is there. The text is read after the typing, when the searches
    // have ended.
    QFile log(plat::Device::documents() + "/log.txt");
    QVERIFY(log.open(QIODevice::ReadWrite));
    type(form, "NO", "40");
    QCOMPARE(log.readAll().contains("without end"), isEndless);
    QCOMPARE(text(form, "BODY"), "a");
    // The endless cases must be stopped after at least 1000 runs and before 2000. The finite case,
    // with its 1001 runs, fits the same range.
    const int count = form.value("n").toInt();
    QVERIFY(count >= 1000 && count < 2000);
}

// A query fills a list, whose formulas follow.
void tst_FormQueries::sumOfFoundRows()
{
    using Record = sample::InputScndAttrib;
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    // The references stay in use while more widgets are added, and end their use before the form
    // is moved into TestForm.
    auto &price = lines.add<sample::Input>("PRICE");
    auto &quantity = lines.add<sample::Input>("QTY");
    auto &amount = lines.add<sample::Input>("AMOUNT");
    auto &list = lines.add<sample::Scrollable>("LIST");
    for (const auto *cell : {&price, &quantity, &amount})
        list.bind(*cell);
    lines.data.tie(price, {"LINE", "PRICE", Record::Int});
    lines.data.tie(quantity, {"LINE", "QTY", Record::Int});
    // A formula is given twice, as the user writes it and in postfix order, where operands come
    // before their operator.
    sample::setFormula(amount.attrib, "PRICE*QTY", "PRICE QTY *");
    auto &total = lines.add<sample::Input>("TOTAL").attrib;
    sample::setFormula(total, "SUM(AMOUNT)", "AMOUNT SUM");
    // The last token is SUM, since postfix order puts the operation at the end. Its kind is set by
    // hand here, after setFormula has made the tokens.
    total.tokens.back()->kind = 200; // a function
    const auto table = std::make_shared<sample::SqlTable>("LINE");
    table->fields = {std::make_shared<sample::SqlField>("PRICE"), std::make_shared<sample::SqlField>("QTY")};
    const auto find = std::make_shared<sample::Query>("Find");
    find->fieldIndexes = {price.fieldIndex, quantity.fieldIndex};
    find->statement.tables = {table};
    lines.data.add(find);
    Shop shop(File);
    addLines(shop);
    TestForm form(std::move(lines));
    shop.open(form);
    VariantX result;
    // 225 is the number under which a script calls the same member, as in form.225 in the test of
    // procedures. Here it is called from outside a script.
    form.document->action(-1, 225, CVarArrayX::arguments({QString("Find")}), result);
    // The two found rows give the amounts 1 and 6, so the total is 7. It is right only if AMOUNT
    // is calculated in both rows before SUM adds them up.
    QCOMPARE(text(form, "TOTAL").toDouble(), 1 * 1 + 2 * 3);
}

// The columns of its lists only have numbers, which don't stand for fields.
void tst_FormQueries::listOfAnOldForm()
{
    sample::Form guests = guestForm();
    const auto table = std::make_shared<sample::SqlTable>("CUSTOMER");
    for (const auto &widget : guests.page().widgets) {
        table->fields.push_back(std::make_shared<sample::SqlField>(widget->record()->name));
        // The number is set on the column itself, while the query's own fieldIndexes stay empty.
        // In userQueries it is those that send a value to a field.
        table->fields.back()->fieldIndex = widget->fieldIndex;
    }
    const auto list = std::make_shared<sample::Query>("GUESTS");
    list->flags = sample::Query::Browse;
    list->statement.tables = {table};
    guests.data.add(list);
    guests.versions["__DQM"] = 100;
    Shop shop(File);
    TestForm form(std::move(guests));
    shop.open(form);
    set(form, "NAME", "Kim");
    VariantX result;
    form.document->action(-1, 225, CVarArrayX::arguments({QString("GUESTS")}), result);
    QCOMPARE(result.toStringX(), "1");
    // The answer 1 shows that the query has worked. CODE must still be empty and NAME must still
    // be Kim, so joining them gives "Kim"; a found guest written into the fields would change the
    // text.
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "Kim");
}

void tst_FormQueries::procedures_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("path");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("sent"); // what the request has of the amount
    // The values given back are matched by name: NEW and TEXT are keys in PROCEDURE_DATA. The
    // amount must leave as the bare number 1000000, without quotes.
    QTest::newRow("a server that speaks JSON")
        << int(Json) << "/QueryService.do"
        << R"({"RESULT_CODE":"1","RESULT_DATA":[["a"]],"RESULT_COLUMN_NAME":["X"],
              "PROCEDURE_DATA":[{"NEW":1234567.5,"TEXT":"done"}]})"
        << "\"AMOUNT\":1000000";
    // Here a parameter is one cell with parts between semicolons, the name first and the value
    // fourth, so NEW gives 1234567.5. The amount must leave as an attribute in quotes.
    QTest::newRow("a server that speaks XML")
        << int(Xml) << "/ups/WebQueryService.do"
        << R"(<R><WebQuery><Result colCount="1"><colName>X</colName><Row><C>a</C></Row><param>)"
           "<Row><C>AMOUNT;1081;0;1000000;1327</C></Row><Row><C>NEW;1081;0;1234567.5;1328</C></Row>"
           "<Row><C>TEXT;1082;9;done;1328</C></Row></param></Result></WebQuery></R>"
        << "Value=\"1000000\"";
}

// A stored procedure gets values of the form, and gives some back.
void tst_FormQueries::procedures()
{
    QFETCH(int, place);
    QFETCH(QString, path);
    QFETCH(QString, reply);
    QFETCH(QString, sent);
    Shop shop(place);
    sample::Form description("Procedures");
    description.dataSources = {"SHOP"};
    description.add<sample::Input>("AMOUNT", {20, 20, 200, 60});
    description.add<sample::Input>("TEXT", {20, 120, 200, 60});
    const auto query = std::make_shared<sample::Query>("Raise", sample::Statement::CallProcedure);
    const auto procedure = std::make_shared<sample::Procedure>("RAISE");
    // Parameters are appended in the order of the calls below. Direction 0 marks the one that is
    // sent, and 2 those that the reply fills.
    const auto add = [&procedure](const char *name, int direction, int dataType, const char *variable) {
        const auto parameter = std::make_shared<sample::SqlParameter>(name);
        parameter->direction = direction;
        parameter->dataType = dataType;
        parameter->variables = {variable};
        procedure->parameters.push_back(parameter);
    };
    add("AMOUNT", 0, 4, "#AMOUNT");
    // The variable names start with #, whether they mean a field or a script variable: #sum is the
    // sum of the script, and #TEXT is an input.
    add("NEW", 2, 4, "#sum");
    add("TEXT", 2, 8, "#TEXT");
    query->statement.procedures = {procedure};
    description.data.add(query);
    description.script.text = R"( var sum; var rows; var result; on 96() { result = form.225("raise", rows); } )";
    TestForm form(std::move(description));
    shop.open(form);
    // The reply is fixed, so the database needs no procedure RAISE. What is tested is the request
    // and how the reply is read.
    shop.server->on(path, TestServer::Reply(reply.toUtf8()));
    set(form, "AMOUNT", "1000000");
    form.document->onCallMsgHandler(96, {});
    // The request may carry its data in the parameter DATA or in its body. Joining the two lets
    // one check serve both kinds of server.
    const QByteArray request = shop.server->last().value("DATA").toUtf8() + shop.server->last().body;
    QVERIFY2(request.contains(sent.toUtf8()), request.constData());
    QCOMPARE(form.value("result"), "1");
    QCOMPARE(form.value("sum"), "1234567.5");
    QCOMPARE(text(form, "TEXT"), "done");
}

// A server that speaks JSON holds the transaction open for further queries. The opener's list shows the row all the same.
void tst_FormQueries::queryWithoutSave()
{
    QFETCH(int, place);
    Shop shop(place);
    sample::Form sampleForm = guestForm();
    sampleForm.processing.before(96).step<sample::NamedStep>(sample::NamedStep::Query, "ADD");
    sample::Form openerForm("Guests");
    openerForm.dataSources = {"SHOP"};
    // Event 86 reaches the opener when the other form closes. Its handler reads the table anew, so
    // it finds Kim only if the query's row can be seen by then. The variable names stands outside
    // the handler so that the test can read it.
    openerForm.script.text = R"(
        var names;
        on 86() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT NAME FROM CUSTOMER WHERE CODE = '009'", rows);
            names = rows.at(0, 0);
        }
    )";
    TestForm opener(std::move(openerForm));
    shop.open(opener);
    TestForm form(std::move(sampleForm));
    shop.open(form);
    // The parent has to be set before closeModel, since the opener learns of the closing through
    // this link.
    form.document->setParentDoc(opener.document);
    set(form, "CODE", "009");
    set(form, "NAME", "Kim");
    QCOMPARE(form.document->processEvent(0, 96), 1);
    form.document->closeModel();
    QCOMPARE(opener.value("names"), "Kim");
}

// The user reads that his tap has stored nothing.
void tst_FormQueries::refusedStep()
{
    QFETCH(int, place);
    Shop shop(place);
    // ABORT undoes the refused statement but leaves a surrounding transaction open, unlike the
    // ROLLBACK in saveUndoneByAQuery.
    shop.run("CREATE TRIGGER FULL BEFORE INSERT ON CUSTOMER BEGIN SELECT RAISE(ABORT, 'No'); END");
    sample::Form guests = guestForm();
    guests.processing.before(96).step<sample::NamedStep>(sample::NamedStep::Query, "ADD");
    guests.script.text = "on 97() { form.763(\"ADD\"); }";
    TestForm form(std::move(guests));
    shop.open(form);
    QCOMPARE(form.document->processEvent(0, 96), -1);
    QVERIFY(!alertText().isEmpty());
    // The first alert is answered so that the next check sees only what event 97 brings up.
    plat::answer(0);
    form.document->onCallMsgHandler(97, {}); // a script goes by the answer, which a file gives alone
    QCOMPARE(alertText().isEmpty(), place == File);
}

// The server keeps what a list has not read yet until the form closes.
void tst_FormQueries::cursorsOfFurtherDatabases()
{
    Shop shop(File);
    AppServer server;
    TestForm form(guestForm());
    DataSourceInfo *further = server.serve(*form.appSetting, AppServer::Xml, 1);
    shop.open(form);
    server.run("CREATE TABLE T (ID INTEGER)");
    // The request carries the UID of this form's model, which ties the cursor to the form. Closing
    // the model can then find it and tell the server to let it go.
    const RequestInfo list(form.document->modelUID(), "", "LIST");
    QVERIFY(DbHandler(form.appSetting.get()).openCursor("SELECT ID FROM T", *further, list));
    form.document->closeModel();
    QVERIFY(server.last().address.contains("executeCloseModel"));
}

// The script's queries wait in the form's transaction on a server that speaks JSON. A file has none.
void tst_FormQueries::queryRolledBack()
{
    for (const auto place : {Json, File}) {
        Shop shop(place);
        sample::Form guests = guestForm();
        // In form.255, 228 commits and 229 rolls back. Event 97 must store its row despite the
        // call of 227 in between. Event 98 uses a transaction that the script opens itself, and 99
        // leaves its query without an end.
        guests.script.text = R"(
            on 96() { form.11("ADD"); form.255.229(); }
            on 97() { form.11("ADD"); form.255.227(); form.255.228(); }
            on 98() { var shop = GetDatabase(0); shop.begin(); shop.execute("DELETE FROM ORDERS"); shop.rollBack(); }
            on 99() { form.11("ADD"); }
        )";
        TestForm form(std::move(guests));
        AppServer server;
        // The further JSON server is added at index 1, while GetDatabase(0) still means the file.
        // The form must go by the database it uses and not by the presence of a server.
        if (place == File)
            server.serve(*form.appSetting, AppServer::Json, 1);
        shop.open(form);
        set(form, "CODE", "009");
        set(form, "NAME", "Kim");
        const QString count = "SELECT COUNT(*) FROM CUSTOMER WHERE CODE = '009'";
        form.document->onCallMsgHandler(96, {});
        QCOMPARE(shop.value(count), place == File ? "1" : "0");
        // The row is removed so that the count of 1 after event 97 can come from that event alone.
        shop.run("DELETE FROM CUSTOMER WHERE CODE = '009'");
        form.document->onCallMsgHandler(97, {});
        QCOMPARE(shop.value(count), "1");
        form.document->onCallMsgHandler(98, {});
        // The comparison yields 1 while orders are left. In the file the DELETE takes effect at
        // once and rollBack brings nothing back, so it yields 0 there.
        QCOMPARE(shop.value("SELECT COUNT(*) > 0 FROM ORDERS"), place == File ? "0" : "1");
        shop.run("DELETE FROM CUSTOMER WHERE CODE = '009'");
        form.document->onCallMsgHandler(99, {});
        form.document->closeModel(); // commits nothing
        QCOMPARE(shop.value(count), place == File ? "1" : "0");
        QCOMPARE(alertText(), "");
    }
}

void tst_FormQueries::savedWithAnotherForm_data()
{
    QTest::addColumn<int>("event"); // of the opener
    // The two counts are the guests with code 009 and the notes, so "1,1" means that both forms'
    // rows were stored and "0,0" that neither was.
    QTest::addColumn<QString>("stored");
    QTest::newRow("the opener commits") << 197 << "1,1";
    QTest::newRow("the opener rolls back") << 198 << "0,0";
}

// A script can have a form save in the transaction of its opener.
void tst_FormQueries::savedWithAnotherForm()
{
    QFETCH(int, event);
    Shop shop(Json);
    addNotesWithParts(shop);
    sample::Form openerForm = guestForm();
    openerForm.script.text = R"(
        on 196() { form.11("ADD"); }
        on 197() { form.255.228(); }
        on 198() { form.255.229(); }
    )";
    TestForm opener(std::move(openerForm));
    shop.open(opener);
    set(opener, "CODE", "009");
    set(opener, "NAME", "Kim");
    opener.document->onCallMsgHandler(196, {});

    sample::Form notes = noteForm(sample::InputScndAttrib::Char, true);
    // The assignment makes the form use the opener's transaction. It reads parent, so setParentDoc
    // has to come before event 196 of this form.
    notes.script.text = "on 196() { form.255 = parent.255; }";
    TestForm form(std::move(notes));
    shop.open(form);
    form.document->setParentDoc(opener.document);
    form.document->onCallMsgHandler(196, {});
    set(form, "PART", "001");
    set(form, "MORE", "bad");
    QCOMPARE(saveAndKeep(form), -1); // the first table is written, and stays
    set(form, "MORE", "good");
    // The second save meets the note left by the first and must not add another, as the expected
    // count of notes is 1.
    QCOMPARE(saveAndKeep(form), 1);
    // The form closes before the opener decides. Closing must neither commit nor roll back the
    // shared transaction, or one of the two cases would fail.
    form.document->closeModel();

    opener.document->onCallMsgHandler(event, {});
    QTEST(shop.value("SELECT (SELECT COUNT(*) FROM CUSTOMER WHERE CODE = '009') || ',' || COUNT(*) FROM NOTE"),
          "stored");
}

// What a script has begun on a JSON server and rolls back is not the form's transaction.
void tst_FormQueries::savedBesideAScript()
{
    Shop shop(Json);
    sample::Form orders = orderWithLines(shop);
    orders.script.text = R"(
        on 96() { var db = GetDatabase(0); db.begin(); }
        on 97() { var db = GetDatabase(0); db.execute("DELETE FROM CUSTOMER"); db.rollBack(); }
    )";
    TestForm form(std::move(orders));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    type(form, "NO", "1");
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("tea", "ITEM", 0);
    QVERIFY(saveAndKeep(form) != -1);
    form.document->onCallMsgHandler(97, {});
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "1tea");
}

// The script notes something under the number of the form, which the server raises there. The form keeps its own.
void tst_FormQueries::numberOfAnotherTable()
{
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("CREATE TABLE DONE (NO TEXT PRIMARY KEY)");
    shop.run("INSERT INTO DONE VALUES ('N-001')");
    // N-002 exists as a note, too. If the form took over the number raised for DONE, its save
    // would overwrite "two" instead of changing N-001.
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one'), ('N-002', 'two')");
    TestForm form(countedNotes("on 96() { form.763(\"ADD\"); }"));
    shop.open(form);
    type(form, "NO", "001");
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM DONE"), "N-001,N-002");
    set(form, "BODY", "new");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001new,N-002two");
}

// The server refuses the query at the end of a save, undoes the note with it, and commits as if nothing had been.
void tst_FormQueries::saveUndoneByAQuery()
{
    Shop shop(Json);
    addNotesWithParts(shop);
    shop.run("CREATE TABLE DONE (NO TEXT PRIMARY KEY)");
    // ROLLBACK ends the whole transaction and not just the insert into DONE, so the note written
    // before it in the same save is lost as well.
    shop.run("CREATE TRIGGER FULL BEFORE INSERT ON DONE BEGIN SELECT RAISE(ROLLBACK, 'No'); END");
    TestForm form(countedNotes("on 41() { form.11(\"ADD\"); }"));
    shop.open(form);
    set(form, "BODY", "one");
    saveAndKeep(form);
    QCOMPARE(alertText(), "No");
    plat::answer(0);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), "0");
    shop.run("DROP TRIGGER FULL");
    // Once the trigger is gone, the same form must save the note as a new one. It gets N-001, so
    // the undone save has used up no number.
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
}

// The script commits the note, and then takes its own query back.
void tst_FormQueries::queryAfterTheCommit()
{
    Shop shop(Json);
    addNotesWithParts(shop);
    shop.run("CREATE TABLE DONE (NO TEXT PRIMARY KEY)");
    // The order matters: 228 closes the transaction that holds the note, so 229 can reach only the
    // insert that follows it.
    TestForm form(countedNotes("on 41() { form.255.228(); form.11(\"ADD\"); form.255.229(); }"));
    shop.open(form);
    set(form, "BODY", "one");
    saveAndKeep(form);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM DONE"), "0");
}

// On an XML server a save begins no transaction, whether a script has one open or not.
void tst_FormQueries::xmlTransactions()
{
    for (const QString script : {"", "var db = GetDatabase(0); db.begin();"}) {
        Shop shop(Xml);
        addNotesWithParts(shop);
        sample::Form notes = noteForm(sample::InputScndAttrib::Char, true);
        notes.script.text = "on 96() { " + script + " }";
        TestForm form(std::move(notes));
        shop.open(form);
        form.document->onCallMsgHandler(96, {});
        set(form, "PART", "001");
        // Forgetting the earlier requests leaves those of the save alone to be counted. The count
        // must be 2 in both passes, and a request to begin or commit would raise it.
        shop.server->forget();
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(shop.server->requests().size(), 2);
    }
}

void tst_FormQueries::transactionNotEnded_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("isReached");
    QTest::addColumn<QString>("steps");
    const QString all = "db.begin(); db.execute(\"DELETE FROM ORDERS\"); db.commit();";
    for (const auto &[place, where] : {std::pair(Json, "JSON"), {Xml, "XML"}}) {
        QTest::addRow("%s, a refused commit", where) << int(place) << true << all;
        QTest::addRow("%s, no server", where) << int(place) << false << all;
    }
    // On XML the begin alone has to bring up an alert when the server is gone, so it is a request
    // of its own there.
    QTest::newRow("XML, no server for the begin") << int(Xml) << false << "db.begin();";
}

// The saves of a form must not get into a transaction that nobody ends.
void tst_FormQueries::transactionNotEnded()
{
    QFETCH(int, place);
    QFETCH(bool, isReached);
    QFETCH(QString, steps);
    Shop shop(place);
    addNotesWithParts(shop);
    sample::Form notes = noteForm();
    notes.script.text = "on 96() { var db = GetDatabase(0); " + steps + " }";
    TestForm form(std::move(notes));
    shop.open(form);
    // The number picks the commit among the script's requests. It is one higher for XML, where the
    // begin is sent as well.
    if (isReached)
        shop.server->breakRequest(AppServer::Refuses, place == Json ? 1 : 2);
    else
        shop.server->TestServer::die();
    form.document->onCallMsgHandler(96, {});
    QVERIFY(!alertText().isEmpty());
    plat::answer(0);
    // One failure must bring up one alert: after the answer none may be waiting.
    QCOMPARE(alertText(), "");
    if (!isReached)
        shop.server->revive();
    set(form, "BODY", "one");
    // Had the script's transaction stayed open, the note could have ended up in it. The save must
    // succeed without an alert, the note must be in the table, and the script's DELETE must not
    // have been kept.
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(alertText(), "");
    QCOMPARE(shop.value("SELECT BODY FROM NOTE"), "one");
    QVERIFY(shop.value("SELECT COUNT(*) FROM ORDERS") != "0");
}

// The static object enters the test class into the run when the program starts. The moc file is
// included after the class because Q_OBJECT is used in a source file here.
static const TestCase s_case = testCase<tst_FormQueries>();

#include "tst_FormQueries.moc"
