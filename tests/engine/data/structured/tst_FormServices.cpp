/*
 * Runs forms against a local test server to check the whole way of a service call: a script starts
 * it by name, values of widgets go out as parameters, and the reply is spread over widgets, script
 * variables and rows. Each test describes the form and its calls first, then hands them to
 * TestForm and opens it through a shared helper that registers the server as service R7. What the
 * widgets and variables hold afterwards is compared with the reply.
 */
#include "engine/app/AppManager.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/choice/Combo.h"
#include "widgets/input/text/Input.h"
#include "widgets/scroll/ScrollClasses.h"

#include <QDir>
#include <QTest>

// The script of a form calls an outside service, and the widgets show the answer.
class tst_FormServices : public QObject
{
    Q_OBJECT

private slots:
    void replyFillsTheWidgets();
    void callFromRow();
    void shorterReply();
};

namespace {

// Opens the form in an app whose service R7 is the server.
void openWithService(TestForm &form, const TestServer &server)
{
    // The app id has to match the folder name below, where the service file is written.
    form.appSetting->setAppId("Weather");
    const QString folder = AppManager::getAppsPath() + "/Weather/assets/model_archive";
    const QString entry = "<All><ExternalFunctionEnvironment><RegNumber>R7</RegNumber><Address>%1</"
                          "Address><OpenAPI>true</OpenAPI></ExternalFunctionEnvironment></All>";
    // A failed QVERIFY leaves only this helper, so the form would stay closed while the calling
    // test goes on.
    QVERIFY(QDir().mkpath(folder));
    // Only the part behind "//" goes in as the address, without the scheme. The file is written
    // before the form opens, so the service is known by then.
    QVERIFY(FileLib::makeFile(folder + "/ExtFuncEnv.xml", entry.arg(server.url().section("//", 1)).toUtf8()));
    form.open();
}

} // namespace

void tst_FormServices::replyFillsTheWidgets()
{
    using Node = sample::DataNode;
    sample::Form form("Weather");
    form.add<sample::Input>("CITY", {20, 60, 440, 60});
    form.add<sample::Input>("DEGREES", {20, 140, 440, 60});
    form.add<sample::Combo>("DAY", {20, 220, 440, 60});
    form.add<sample::Action>("ASK", {20, 300, 440, 60}).attrib.title = "Ask";
    // The script reads DEGREES and wind right behind the call, so the reply has to be stored
    // before the call returns. It also says "weather" for a call named "Weather", so case must not
    // matter.
    form.script.text = R"(
        var wind = "";
        var sky = "";
        on ASK.click() {
            var answer = form.802("weather");
            sky = CITY.value & ": " & DEGREES.value & " " & wind;
        }
        on 96() { sky = form.802("tides"); })";
    // R7 ties the call to the entry in the service file, and the function becomes the path
    // "/today".
    sample::ServiceCall call{.name = "Weather", .regNum = "R7", .function = "today"};
    call.parameters = {{"city", "#CITY"}};
    // A target can be a widget, as DEGREES, or a variable of the script, as wind. For records the
    // children name the target of each field, and every record adds one row.
    call.receive = {{.name = "degrees", .variable = "#DEGREES"},
                    {.name = "wind", .variable = "#wind"},
                    {.name = "days", .valueType = Node::Records, .children = {{.name = "day", .variable = "#DAY"}}}};
    form.serviceCalls = {call};

    TestServer server;
    server.on("/today", [](const TestServer::Request &request) {
        // The city arrives as Korean text. If its encoding were damaged on the way, the reply
        // would be empty and the checks below would fail.
        return request.value("city") == "서울" ? R"({"degrees":21,"wind":"west","days":[{"day":"Mon"},{"day":"Tue"}]})"
                                               : "{}";
    });
    registerInputClasses();
    TestForm test(std::move(form));
    openWithService(test, server);

    test.find<Input>("CITY")->setContentString("서울", true);
    test.bench.step(1);
    test.bench.tap(test.find<Action>("ASK")->getAtomView());
    test.bench.step(1);
    QCOMPARE(server.requests("/today").size(), 1);
    QCOMPARE(test.find<Input>("DEGREES")->getContentString(true), "21");
    QCOMPARE(test.value("sky"), "서울: 21 west");
    const auto *days = test.find<Combo>("DAY")->getAttrib<ComboAttrib>();
    // Only one field is mapped, so it fills both halves of each pair in the combo.
    QCOMPARE(days->memoryRows(), (ComboAttrib::Rows{{"Mon", "Mon"}, {"Tue", "Tue"}}));

    // This event runs the handler "on 96()" of the script, which asks for a call that the form
    // does not have.
    test.document->callMsgHandlerWithEventId(FormEvent::InputEnded, {});
    QCOMPARE(test.value("sky"), "-1"); // there is no such call
}

// A button in a list asks for its own row.
void tst_FormServices::callFromRow()
{
    sample::Form form("Orders");
    auto &list = form.add<sample::ExtensionScroll>("LIST", {20, 20, 440, 60});
    // The list is still used after more widgets are added, so the reference from add has to stay
    // valid.
    list.bind(form.add<sample::Input>("ITEM", {20, 20, 100, 60}));
    list.bind(form.add<sample::Input>("PRICE", {130, 20, 100, 60}));
    list.bind(form.add<sample::Action>("ASK", {240, 20, 100, 60}));
    form.script.text = R"(on ASK.click() { form.802("price"); })";
    sample::ServiceCall call{.name = "Price", .regNum = "R7", .function = "price"};
    call.parameters = {{"item", "#ITEM"}};
    call.receive = {{.name = "price", .variable = "#PRICE"}};
    form.serviceCalls = {call};

    TestServer server;
    server.on("/price", [](const TestServer::Request &request) {
        // The price depends on the item sent, which shows from which row the parameter was read.
        return request.value("item") == "tea" ? R"({"price":5})" : R"({"price":7})";
    });
    registerInputClasses();
    registerScrollClasses();
    TestForm test(std::move(form));
    openWithService(test, server);
    RowScroll *rows = test.find<CAtom>("LIST")->asRowScroll();
    rows->setContentString("coffee", "ITEM", 0);
    rows->setContentString("tea", "ITEM", 1);
    test.bench.step(1);
    test.bench.tap(rows->findAtom("ASK", 1)->getOwnView());
    test.bench.step(1);
    // The values are joined, so "coffee" alone proves that the price in row 0 is still empty. A
    // call that used the wrong row would give "coffee7".
    QCOMPARE(rows->getData(0, "ITEM", true) + rows->getData(0, "PRICE", true), "coffee");
    QCOMPARE(rows->getData(1, "ITEM", true) + rows->getData(1, "PRICE", true), "tea5");
}

// A shorter reply leaves nothing of the one before in the column that it fills, and what the user has typed beside it.
void tst_FormServices::shorterReply()
{
    sample::Form form("Orders");
    auto &list = form.add<sample::Scrollable>("LIST", {20, 20, 440, 60});
    list.bind(form.add<sample::Input>("ITEM", {20, 20, 100, 60}));
    list.bind(form.add<sample::Input>("NOTE", {130, 20, 100, 60}));
    form.script.text = "on 96() { form.802(\"items\"); }";
    sample::ServiceCall call{.name = "Items", .regNum = "R7", .function = "items"};
    // The reply is a list of bare values without field names, so they go down the ITEM column one
    // per row.
    call.receive = {{.name = "items", .variable = "#ITEM", .valueType = sample::DataNode::List}};
    form.serviceCalls = {call};

    TestServer server;
    registerInputClasses();
    registerScrollClasses();
    TestForm test(std::move(form));
    openWithService(test, server);
    RowScroll *rows = test.find<CAtom>("LIST")->asRowScroll();
    // Typed into row 1 before any reply, so that this row has content of its own when the second
    // reply no longer reaches it.
    rows->setContentString("typed", "NOTE", 1);
    for (const char *reply : {R"({"items":["coffee","tea"]})", R"({"items":["milk"]})"}) {
        // Setting the path again replaces the reply: the first round fills rows 0 and 1, the
        // second brings a single item.
        server.on("/items", reply);
        test.document->callMsgHandlerWithEventId(FormEvent::InputEnded, {});
    }
    QCOMPARE(rows->getData(0, "ITEM", true), "milk");
    // "tea" must be gone from row 1, yet the row itself has to remain, because the note stands in
    // it.
    QCOMPARE(rows->getData(1, "ITEM", true) + rows->getData(1, "NOTE", true), "typed");
}

static const TestCase s_case = testCase<tst_FormServices>();
#include "tst_FormServices.moc"
