/*
 * Runs whole calls of outside services over HTTP against a TestServer and compares the request
 * that arrives and the widgets that the reply fills. A ServiceForm is built from the call, with
 * its parameters, send and receive nodes, and from a service description, mostly one that at()
 * makes. With OpenAPI set the request goes to the service itself, without it through the server of
 * the app. SSendStructType and SReceiveStructType choose the formats, and SRequestType the method:
 * 0 posts, 1 gets. A reply that cannot be read as a whole changes no widget.
 */
#include "engine/data/structured/StructDataService.h"

#include "ServiceForm.h"
#include "engine/data/structured/XmlDocument.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/script/objects/JsonServer.h"
#include "foundation/io/HttpLib.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QJsonDocument>
#include <QTest>

// Calls of outside services, from the values of a form to the reply in its widgets.
class tst_StructDataService : public QObject
{
    Q_OBJECT

private slots:
    void directCall();
    void directPost();
    void koreanParameter();
    void proxy();
    void sap();
    void notCalled_data();
    void notCalled();

    void jsonRequest();
    void jsonReply_data();
    void jsonReply();
    void rowsOfLastReply_data();
    void rowsOfLastReply();
    void xmlRequest();
    void xmlReply_data();
    void xmlReply();
    void soap();
    void soapReply_data();
    void soapReply();
    void formText();

    void download();
    void fileNames_data();
    void fileNames();
    void upload();

    void badReplies_data();
    void badReplies();
    void closingForm();
};

namespace {

using Node = sample::DataNode;
using Service = ServiceForm::Service;

// The address of a test server, as the package of an app gives it.
Service at(const TestServer &server, const Service &more = {})
{
    // The address in a description has no protocol, so it is cut off together with the slashes.
    // What the caller gives in more replaces these values; notCalled_data() empties the address
    // that way.
    Service service{{"Address", server.url().section("//", 1)}, {"OpenAPI", "true"}};
    service.insert(more);
    return service;
}

QByteArray addressOf(const TestServer &server)
{
    // Without a request there is no last one to ask; the empty result lets the comparison fail
    // instead.
    return server.requests().isEmpty() ? QByteArray() : server.last().address;
}

QStringList valuesOf(ServiceForm &form)
{
    // The expected lists of the tests follow this order: A, B, memo, the items of the combo box,
    // then the cells of the list and of the scroll as row.column=text.
    return QStringList{form.a().text, form.b().text, form.value("memo")} + form.combo().items +
           form.list().cells.texts() + form.scroll().cells.texts();
}

} // namespace

void tst_StructDataService::directCall()
{
    const QString secret = "t0ken & more";
    TestServer server;
    server.on("/getList", R"({"a":1})");
    sample::ServiceCall call{.function = "getList"};
    // Spaces around names and values are dropped. A value that is nothing but a space leaves its
    // parameter out, while an empty widget still sends "empty=".
    call.parameters = {{" key ", " #A "},        {"literal", "a b+c%20d"}, {"none", " "},    {"empty", "#B"},
                       {"all", "전역정보.SHOP"}, {"column", "_CODE"},      {"memo", "#memo"}};
    ServiceForm form(call, at(server, {{"ContentType", "text/plain"},
                                       {"Headers", "<HeaderItem><Name>X-Key</Name><Value>#A</Value></HeaderItem>"}}));
    // In the address the line break is escaped as %0A. In the header it is dropped, since there it
    // would end the line.
    form.a().text = secret + '\n';
    form.appSetting->globalInfo()->addGlobalInfo("SHOP", "5=6");
    const QString log = FileLib::getDocumentsDirectory() + "/log.txt";
    QVERIFY(FileLib::makeFile(log));

    const VariantX result = form.call();
    QVERIFY(result.objectAs<JsonServer>());
    // In a literal the space is escaped, while the + and the finished escape %20 stay as they are.
    QCOMPARE(addressOf(server),
             "/getList?key=t0ken%20%26%20more%0A&literal=a%20b+c%20d&empty=&all=5%3D6&column=_&memo=");
    QCOMPARE(server.last().method, "GET");
    QCOMPARE(server.last().header("Content-Type"), "text/plain");
    QCOMPARE(server.last().header("X-Key"), secret.toUtf8());
    QFile written(log);
    QVERIFY(written.open(QIODevice::ReadOnly));
    const QByteArray lines = written.readAll();
    // The log names the function that was called but must not hold what was typed into the form,
    // not even as a part of the address.
    QVERIFY(lines.contains("getList"));
    QVERIFY2(!lines.contains("t0ken"), lines);
}

void tst_StructDataService::directPost()
{
    TestServer server;
    server.on("/*", "{}");
    // The name of the function can come from a widget, too, and becomes the path. Its slash stays
    // a slash, while ?, = and # are escaped.
    sample::ServiceCall call{.function = "#B"};
    call.parameters = {{"a", "1"}};
    call.send = {{.name = "name", .variable = "#A"}};
    ServiceForm form(call, at(server, {{"SRequestType", "0"}}));
    form.a().text = "Kim";
    form.b().text = "orders/1?admin=1#x";
    form.call();
    QCOMPARE(addressOf(server), "/orders/1%3Fadmin%3D1%23x?a=1"); // a value doesn't end the path
    QCOMPARE(server.last().method, "POST");
    QCOMPARE(server.last().body, R"({"name":"Kim"})");
    // Without a ContentType in the description the type is that of a form, even though the body is
    // JSON.
    QCOMPARE(server.last().header("Content-Type"), "application/x-www-form-urlencoded");
}

void tst_StructDataService::koreanParameter()
{
    TestServer server;
    server.on("/*", "{}");
    sample::ServiceCall call;
    // This name stands for no widget but for the whole send data, which then travels as a
    // parameter: an XML element 가 with the text 나. In EUC-KR a letter has two bytes, hence %B0%A1
    // and %B3%AA.
    call.parameters = {{"data", "#전달해줄변수"}};
    call.send = {{.format = Node::Text, .name = "q", .variable = "#A"}};
    call.send[0].name = "가";
    ServiceForm form(call, at(server, {{"EncodingString", "euc-kr"}, {"SSendStructType", "1"}}));
    form.a().text = "나";
    form.call();
    QCOMPARE(addressOf(server), "/?data=%3C%B0%A1%3E%B3%AA%3C%2F%B0%A1%3E");
    // Forgets the first request, so the count below is that of the second call alone.
    server.forget();
    form.a().text = "😀"; // the service's character set has no such letter
    QCOMPARE(form.call().type(), VariantX::Empty);
    QCOMPARE(server.requests().size(), 0);
}

void tst_StructDataService::proxy()
{
    TestServer server;
    // Body and cookies share one text, here as in the request, and the long mark keeps them apart.
    // The name of a cookie ends at its first =, so lang has the value "ko=KR".
    server.on("/ups/ws.do", R"({"a":"x"}-----p-e-l-l-m-o-o-r-----JSESSIONID=abc;lang=ko=KR)");
    sample::ServiceCall call{.function = "get&List"};
    call.parameters = {{"q", "#A"}};
    call.send = {{.name = "a", .variable = "#A"}};
    call.receive = {{.name = "a", .variable = "A"}};
    // A cookie without a value is left out. The semicolon in a value is escaped, or "1;admin=1"
    // would arrive as two cookies.
    call.sendCookies = {{"sid", "#B"}, {"none", ""}, {"lang", "en"}};
    call.receiveCookies = {{"JSESSIONID", "#B"}, {"lang", " #memo "}};
    // There is no OpenAPI in this description, so the request goes to ws.do on the server of the
    // app, with the function in _sub and the parameters packed into _p.
    ServiceForm form(call, {{"ContentType", "application/json; charset=utf-8"}});
    form.appSetting->setServerUri(server.url());
    form.a().text = ">>>?";
    form.b().text = "1;admin=1";
    form.call();
    QCOMPARE(addressOf(server), "/ups/ws.do?_l=y&_rn=R1&_sub=get%26List&_p=cT0lM0UlM0UlM0UlM0Y%3D"
                                "&_ct=application/json%3B%20charset%3Dutf-8&_cs=");
    QCOMPARE(server.last().method, "POST");
    QCOMPARE(server.last().body, "{\"a\":\">>>?\"}-----p-e-l-l-m-o-o-r-----sid=1%3Badmin=1;lang=en;");
    QCOMPARE(form.a().text, "x");
    QCOMPARE(form.b().text, "abc");
    QCOMPARE(form.value("memo"), "ko=KR");
}

void tst_StructDataService::sap()
{
    TestServer server;
    server.on("/ups/sapservice.do", "{}");
    sample::ServiceCall call{.function = "Z_READ"};
    // Service type 2 has a fixed path, and the function goes into rfc behind the parameters.
    // Without parameters rfc stands first.
    ServiceForm plain(call, at(server, {{"SServiceType", "2"}}));
    plain.call();
    QCOMPARE(addressOf(server), "/ups/sapservice.do?rfc=Z_READ");
    call.parameters = {{"p", "1"}};
    ServiceForm form(call, at(server, {{"SServiceType", "2"}}));
    form.call();
    QCOMPARE(addressOf(server), "/ups/sapservice.do?p=1&rfc=Z_READ");
    // Posted although the description has no SRequestType; directCall() sends a GET under the same
    // condition.
    QCOMPARE(server.last().method, "POST");
}

void tst_StructDataService::notCalled_data()
{
    QTest::addColumn<Service>("service");
    QTest::newRow("no address") << Service{{"Address", ""}};
    QTest::newRow("unknown protocol") << Service{{"STransmitService", "7"}};
    QTest::newRow("unknown method") << Service{{"SRequestType", "2"}};
    QTest::newRow("a login that no longer exists") << Service{{"Authorization", "twitter"}};
}

void tst_StructDataService::notCalled()
{
    QFETCH(Service, service);
    TestServer server;
    // The server would answer, so an empty list of requests shows that the call was given up
    // before it was sent, and not that it failed on its way.
    server.on("/*", "{}");
    ServiceForm form({.function = "get"}, at(server, service));
    QCOMPARE(form.call().type(), VariantX::Empty);
    QCOMPARE(server.requests().size(), 0);
}

void tst_StructDataService::jsonRequest()
{
    TestServer server;
    server.on("/*", "{}");
    const auto records = [](const QString &name, const QString &text, const QString &number) {
        // Data type 8 gives a quoted text, and 4 a number where the text is one: 7 is sent bare,
        // an empty cell as null, and "07", which is no number in JSON, stays quoted.
        return Node{.name = name,
                    .valueType = Node::Records,
                    .children = {{.name = "t", .variable = text, .dataType = 8},
                                 {.name = "n", .variable = number, .dataType = 4}}};
    };
    sample::ServiceCall call;
    // In a literal the quotes are escaped, but a backslash with an n is kept as the escape for a
    // line break. A list whose variable is a literal is left out altogether. A single widget makes
    // a list of one, and records of single widgets make one record.
    call.send = {{.name = "value", .variable = "#A"},
                 {.name = "literal", .variable = "say \"hi\"\\n"},
                 {.name = "missing", .variable = "text", .valueType = Node::List},
                 {.name = "column", .variable = "#COL", .valueType = Node::List},
                 {.name = "one", .variable = "#B", .valueType = Node::List},
                 records("rows", "#LIST.T", "#LIST.N"),
                 records("record", "#A", "#B")};
    ServiceForm form(call, at(server, {{"SRequestType", "0"}, {"ContentType", "application/json"}}));
    form.a().text = "a\"b\\c\nd\x01";
    // Sent bare as the number of the last record, this text would add a member of its own, so it
    // has to arrive in quotes.
    form.b().text = "1,\"admin\":true";
    form.scroll().cells = {{{{0, "COL"}, "x"}, {{1, "COL"}, "\"y"}}};
    // Row 2 has no cell T. Its record gets an empty text there and does not lose the member.
    form.list().cells = {{{{0, "T"}, "7"}, {{0, "N"}, "7"}, {{1, "T"}, ""}, {{1, "N"}, ""}, {{2, "N"}, "07"}}};
    form.call();
    QCOMPARE(server.last().header("Content-Type"), "application/json");
    const QByteArray value = R"("a\"b\\c\nd\u0001")";
    const QByteArray other = R"("1,\"admin\":true")";
    QCOMPARE(server.last().body,
             R"({"value":)" + value + R"(,"literal":"say \"hi\"\n","column":["x","\"y"],"one":[)" + other +
                 R"(],"rows":[{"t":"7","n":7},{"t":"","n":null},{"t":"","n":"07"}],"record":[{"t":)" + value +
                 R"(,"n":)" + other + "}]}");
}

void tst_StructDataService::jsonReply_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QStringList>("values"); // A, B, memo, then the filled lists
    // The node b is found inside its group, true becomes 1, and a member that no node asks for is
    // passed over.
    QTest::newRow("single values") << R"({"a":"x","group":{"b":true,"other":1},"memo":0.1})"
                                   << QStringList{"x", "1", "0.1"};
    // In a widget, null cannot be told from the text "null".
    QTest::newRow("null is a text") << R"({"a":null,"group":{"b":"null"}})" << QStringList{"null", "null", ""};
    // The number has 19 digits, more than a double holds exactly, so it must not pass through one
    // on its way to the widget.
    QTest::newRow("long numbers keep their digits")
        << R"({"a":1234567890123456789})" << QStringList{"1234567890123456789", "", ""};
    // The third record has no p and fills no cell, so there is no row 2.
    QTest::newRow("records") << R"({"rows":[{"p":"1"},{"p":2},{"q":3}]})" << QStringList{"", "", "", "0.P=1", "1.P=2"};
    // The node group expects an object. An array in its place is ignored, although the p inside it
    // points at the list.
    QTest::newRow("records that are none for the form") << R"({"group":[{"p":"1"}]})" << QStringList{"", "", ""};
    QTest::newRow("rows of a scroll take the place of those before")
        << R"({"cells":["u","v"]})" << QStringList{"", "", "", "0.COL=u", "1.COL=v"};
    QTest::newRow("items of a combo box") << R"({"items":[{"i":"u"},{"i":"v"}]})" << QStringList{"", "", "", "u", "v"};
    // Both x and a write to A. The reply has a at its end, so "last" stays, although the call
    // lists a before x.
    QTest::newRow("in the order of the reply") << R"({"x":"first","a":"last"})" << QStringList{"last", "", ""};
    // The value of a has what looks like a member b in it, and B must stay empty. The value of
    // memo is a single backslash, behind a colon with a space before it.
    QTest::newRow("texts that look like members")
        << R"({"memo" : "\\", "a":"\"b\": 1"})" << QStringList{"\"b\": 1", "", "\\"};
    // The array has no name of its own, so its records are matched with the node top directly.
    QTest::newRow("an array as a whole") << R"([{"top":"u"},{"top":"v"}])"
                                         << QStringList{"", "", "", "0.TOP=u", "1.TOP=v"};
}

void tst_StructDataService::jsonReply()
{
    QFETCH(QString, reply);
    QFETCH(QStringList, values);
    TestServer server;
    server.on("/*", reply);
    sample::ServiceCall call;
    // The variables are written with and without #, and with a dot or an @ before the column; the
    // widgets are found in all these spellings.
    call.receive = {{.name = "a", .variable = "#A"},
                    {.name = "group",
                     .valueType = Node::Group,
                     .children = {{.name = "b", .variable = "B"}, {.name = "p", .variable = "LIST.P"}}},
                    {.name = "memo", .variable = "memo"},
                    {.name = "rows", .valueType = Node::Records, .children = {{.name = "p", .variable = "#LIST@P"}}},
                    {.name = "cells", .variable = "#COL", .valueType = Node::List},
                    {.name = "items", .valueType = Node::Records, .children = {{.name = "i", .variable = "#COMBO"}}},
                    {.name = "x", .variable = "#A"},
                    {.name = "top", .variable = "LIST.TOP"}};
    ServiceForm form(call, at(server));
    // Row 5 is there to be replaced by the two new cells. A reply without cells would leave it in
    // place and in the values that are compared, so it is removed again for those.
    form.scroll().cells[{5, "COL"}] = "old";
    if (!reply.contains("cells"))
        form.scroll().cells.clear();
    QVERIFY(form.call().objectAs<JsonServer>());
    QCOMPARE(valuesOf(form), values);
    // At most one reload for a reply, however many rows it brings.
    QCOMPARE(form.list().reloads, form.list().isOpenApi ? 1 : 0);
}

void tst_StructDataService::rowsOfLastReply_data()
{
    // The number serves twice: as the format of the nodes and as the SReceiveStructType of the
    // service.
    QTest::addColumn<int>("format");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QStringList>("cells");
    // One row takes the place of two, and the old item of the combo box goes as well, although the
    // record has no i for it.
    QTest::newRow("fewer") << int(Node::Json) << R"({"rows":[{"p":"9","c":"z","t":"8"}]})"
                           << QStringList{"0.P=9", "0.COL=z", "0.T=8"};
    // An empty array is an answer, too: nothing was found, so all four widgets are emptied.
    QTest::newRow("none") << int(Node::Json) << R"({"rows":[]})" << QStringList();
    QTest::newRow("none in XML") << int(Node::Xml) << "<rows/>" << QStringList();
    // This reply has no rows in it, not even an empty array. It says nothing about them, so the
    // widgets keep what they have.
    QTest::newRow("nothing about them") << int(Node::Json) << R"({"error":5})"
                                        << QStringList{"0.P=1", "1.P=2", "0.COL=x", "0.T=3", "1.T=4", "old"};
}

// What an earlier search has found must not stand among or behind the rows of this one.
void tst_StructDataService::rowsOfLastReply()
{
    QFETCH(int, format);
    QFETCH(QString, reply);
    QFETCH(QStringList, cells);
    TestServer server;
    server.on("/*", reply);
    const auto node = [&](const QString &name, const QString &variable) {
        return Node{.format = Node::Format(format), .name = name, .variable = variable};
    };
    Node rows = node("rows", "");
    rows.valueType = Node::Records;
    rows.children = {node("p", "#LIST.P"), node("c", "#COL"), node("i", "#COMBO"), node("t", "TABLE.T")};
    sample::ServiceCall call;
    call.receive = {rows};
    ServiceForm form(call, at(server, {{"SReceiveStructType", QString::number(format)}}));
    form.list().cells = {{{{0, "P"}, "1"}, {{1, "P"}, "2"}}};
    form.scroll().cells = {{{{0, "COL"}, "x"}}};
    form.table().cells = {{{{0, "T"}, "3"}, {{1, "T"}, "4"}}};
    form.combo().items = {"old"};
    form.call();
    QCOMPARE(form.list().cells.texts() + form.scroll().cells.texts() + form.table().cells.texts() + form.combo().items,
             cells);
}

void tst_StructDataService::xmlRequest()
{
    TestServer server;
    server.on("/*", "<ok/>");
    const auto xml = [](const QString &name, const QString &variable) {
        return Node{.format = Node::Xml, .name = name, .variable = variable};
    };
    Node row = xml("row", "");
    row.valueType = Node::Group;
    row.children = {xml("p", "#LIST.P")};
    Node rows = xml("rows", "");
    rows.valueType = Node::Records;
    // What stands inside rows is repeated for the rows of the list, so two cells P give two
    // elements row with one p each.
    rows.children = {row};
    Node order = xml("order", "");
    order.valueType = Node::Group;
    order.children = {xml("id", "#A"), xml("note", "x & y"), rows};
    // An attribute is sent as it is written: kind arrives as the text #A and not as what A holds.
    order.attributes = {{"kind", "#A"}};
    sample::ServiceCall call;
    // XML has room for one root, so a second node at the top is put inside the first one, at its
    // end.
    call.send = {order, xml("customer", "#B")};
    ServiceForm form(call, at(server, {{"SSendStructType", "1"}, {"SReceiveStructType", "1"}, {"SRequestType", "0"}}));
    // Has to arrive as text; as markup it would end the element id and add another one.
    form.a().text = "</id><admin/>";
    // XML 1.0 has no place for this character, not even as an escape, so it is left out and
    // customer arrives empty.
    form.b().text = "\x01";
    form.list().cells = {{{{0, "P"}, "1"}, {{1, "P"}, "2"}}};
    QVERIFY(form.call().toObject().isValid());
    QCOMPARE(server.last().body, "<order kind=\"#A\"><id>&lt;/id&gt;&lt;admin/&gt;</id><note>x &amp; y</note>"
                                 "<rows><row><p>1</p></row><row><p>2</p></row></rows><customer></customer></order>");
}

void tst_StructDataService::xmlReply_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QStringList>("values");
    // The comment splits the text into 12 and .5, which have to be joined again.
    QTest::newRow("text and attribute") << "<r><a unit='kg'>12<!-- about -->.5</a></r>"
                                        << QStringList{"12.5", "kg", ""};
    QTest::newRow("an attribute with a prefix") << "<r xmlns:x='u'><a x:code='7'/></r>" << QStringList{"", "", "7"};
    // The text of inner elements counts as well, in the order of the document.
    QTest::newRow("mixed text") << "<r><a>one <i>two</i> three</a></r>" << QStringList{"one two three", "", ""};
    // The rows are numbered through: the second list goes on with row 2, and the element other
    // between two rows takes no number.
    QTest::newRow("records, also in a second list")
        << "<r><rows><row><p>1</p></row><other/><row><p>2</p></row></rows><none/><rows><row><p>3</p></row></rows></r>"
        << QStringList{"", "", "", "0.P=1", "1.P=2", "2.P=3"};
    QTest::newRow("a combo box takes each value once")
        << "<r><rows><row><i>u</i></row><row><i>v</i></row></rows></r>" << QStringList{"", "", "", "u", "v"};
    // A List node makes a row of each repetition of its own element, while the Records node rows
    // makes them of the elements inside it.
    QTest::newRow("repeated elements") << "<r><rep><q>1</q></rep><rep><q>2</q></rep></r>"
                                       << QStringList{"", "", "", "0.Q=1", "1.Q=2"};
    // Both if elements have a v. The condition that name is y passes over the first, so the row
    // gets 8 and not 7.
    QTest::newRow("an attribute picks the element")
        << "<r><rows><row><p>1</p><if name='x' v='7'/><if name='y' v='8'/></row></rows></r>"
        << QStringList{"", "", "", "0.P=1", "0.V=8"};
    // The attribute id has three targets. B ends with the last value, 2, while the list and the
    // scroll stay empty; the combo box takes both values of n.
    QTest::newRow("attributes of records in the root fill no rows")
        << "<codes><code n='u' id='1'/><code n='v' id='2'/></codes>" << QStringList{"", "2", "", "u", "v"};
    QTest::newRow("an encoding that its bytes had")
        << "<?xml version='1.0' encoding='EUC-KR'?><r><a>가</a></r>" << QStringList{"가", "", ""};
}

void tst_StructDataService::xmlReply()
{
    QFETCH(QString, reply);
    QFETCH(QStringList, values);
    TestServer server;
    server.on("/*", reply);
    const auto xml = [](const QString &name, const QString &variable, Node::ValueType type = Node::Single,
                        const QList<Node> &children = {}) {
        return Node{.format = Node::Xml, .name = name, .variable = variable, .valueType = type, .children = children};
    };
    Node a = xml("a", "#A");
    a.attributes = {{"unit", "#B"}, {"x:code", "#memo"}};
    Node picked = xml("if", "", Node::List);
    picked.attributes = {{"v", "LIST.V"}};
    picked.conditions = {{"name", "y"}};
    Node code = xml("code", "", Node::Group);
    code.attributes = {{"n", "#COMBO"}, {"id", "#B"}, {"id", "LIST.ID"}, {"id", "#COL"}};
    sample::ServiceCall call;
    call.receive = {xml("r", "", Node::Group,
                        {a,
                         xml("rows", "", Node::Records,
                             {xml("row", "", Node::Group, {xml("p", "#LIST.P"), xml("i", "#COMBO"), picked})}),
                         xml("none", "", Node::Records), xml("rep", "", Node::List, {xml("q", "LIST.Q")})}),
                    xml("codes", "", Node::Records, {code})};
    ServiceForm form(call, at(server, {{"SReceiveStructType", "4"}}));
    QVERIFY(form.call().toObject().value<std::shared_ptr<XmlDocument>>());
    QCOMPARE(valuesOf(form), values);
}

void tst_StructDataService::soap()
{
    TestServer server;
    server.on("/*", "<ok/>");
    sample::ServiceCall call{.function = "GetWeather"};
    // In the envelope the value of a widget is escaped, while markup in a literal is sent as
    // markup.
    call.parameters = {{"city", "#A"}, {"form", "<b>1</b>"}};
    Service service{{"SSendStructType", "3"}, {"SReceiveStructType", "3"}, {"SRequestType", "0"}};
    // The address is that of the service's own description. The query WSDL has to be dropped, or
    // the call would fetch the description again.
    service["Address"] = server.url("/weather.asmx?WSDL").section("//", 1);
    ServiceForm post(call, at(server, service));
    post.a().text = "<Seoul & more>";
    post.call();
    QCOMPARE(addressOf(server), "/weather.asmx");
    QCOMPARE(server.last().method, "POST");
    // The namespace is made from the host of the address, without its path, and the action puts
    // the function behind it, all in quotes.
    QCOMPARE(server.last().header("SOAPAction"), "\"http://127.0.0.1/GetWeather\"");
    QCOMPARE(server.last().body,
             "<?xml version=\"1.0\" encoding=\"utf-8\"?>"
             "<soap:Envelope xmlns:xsi=\"http://www.w3.org/2001/XMLSchema-instance\" "
             "xmlns:xsd=\"http://www.w3.org/2001/XMLSchema\" "
             "xmlns:soap=\"http://schemas.xmlsoap.org/soap/envelope/\"><soap:Body>"
             "<GetWeather xmlns=\"http://127.0.0.1/\"><city>&lt;Seoul &amp; more&gt;</city><form><b>1</b></form>"
             "</GetWeather></soap:Body></soap:Envelope>");

    // With GET there is no envelope: the function is added to the path and the parameters go into
    // the query, where the markup of the literal is escaped as well.
    service["SRequestType"] = "1";
    ServiceForm get(call, at(server, service));
    get.a().text = "Seoul & more";
    get.call();
    QCOMPARE(addressOf(server), "/weather.asmx/GetWeather?city=Seoul%20%26%20more&form=%3Cb%3E1%3C%2Fb%3E");
    QCOMPARE(server.last().method, "GET");
}

void tst_StructDataService::soapReply_data()
{
    QTest::addColumn<QString>("requestType");
    QTest::addColumn<QString>("reply");
    // The reply has no element Weather, which the call asks for. What stands inside
    // GetWeatherResult is read as if it stood inside Weather.
    QTest::newRow("the result in its envelope")
        << "0"
        << "<?xml version='1.0'?><s:Envelope xmlns:s='u'><s:Body><GetWeatherResponse><GetWeatherResult><Temp>21</Temp>"
           "</GetWeatherResult></GetWeatherResponse></s:Body></s:Envelope>";
    // The prefixes are up to the server, so elements are matched by the names behind them.
    QTest::newRow("with the server's prefixes")
        << "0"
        << "<e:Envelope xmlns:e='u' xmlns:m='v'><e:Body><m:GetWeatherResponse><m:GetWeatherResult xmlns:a='w'>"
           "<a:Temp>21</a:Temp></m:GetWeatherResult></m:GetWeatherResponse></e:Body></e:Envelope>";
    // Here the answer is a document that was escaped and put into another one as text. It has to
    // be unescaped and parsed once more before Temp can be found.
    QTest::newRow("a document as text")
        << "1"
        << "<?xml version='1.0'?><string xmlns='u'>&lt;Weather&gt;&lt;Temp&gt;21&lt;/Temp&gt;&lt;/Weather&gt;</string>";
}

void tst_StructDataService::soapReply()
{
    QFETCH(QString, requestType);
    QFETCH(QString, reply);
    TestServer server;
    server.on("/*", reply);
    sample::ServiceCall call{.function = "GetWeather"};
    call.receive = {{.format = Node::Xml,
                     .name = "Weather",
                     .valueType = Node::Group,
                     .children = {{.format = Node::Xml, .name = "Temp", .variable = "#A"}}}};
    ServiceForm form(call, at(server, {{"SSendStructType", "3"},
                                       {"SReceiveStructType", "3"},
                                       {"SRequestType", requestType},
                                       {"EncodingHTML", "true"}}));
    form.call();
    QCOMPARE(form.a().text, "21");
}

void tst_StructDataService::formText()
{
    TestServer server;
    server.on("/*", TestServer::Reply::korean("서울", "text/plain"));
    sample::ServiceCall call;
    call.send = {{.format = Node::Text, .name = "q", .variable = "a b"},
                 {.format = Node::Text, .name = "n", .variable = "#A"}};
    // Plain text has no names to look for, so both nodes take the whole reply.
    call.receive = {{.format = Node::Text, .variable = "#A"}, {.format = Node::Text, .variable = "memo"}};
    ServiceForm form(call, at(server, {{"SSendStructType", "2"}, {"SReceiveStructType", "2"}, {"SRequestType", "0"}}));
    // Unescaped, this value would add a field m to the body; the & and the = have to arrive as %26
    // and %3D.
    form.a().text = "30&m=1";
    QCOMPARE(form.call().toStringX(), "서울");
    QCOMPARE(server.last().body, "q=a%20b&n=30%26m%3D1");
    QCOMPARE(valuesOf(form), (QStringList{"서울", "", "서울"}));
}

void tst_StructDataService::download()
{
    TestServer server;
    // The size is given because of the zero byte, at which a C string would end. The 0xFF behind
    // it shows whether the widgets got the file to its end.
    const QByteArray file("\x89PNG\0\xFF", 6);
    server.on("/good", TestServer::Reply(file, "image/png").with("Content-Disposition", "attachment; filename=a.png"));
    sample::ServiceCall call{.function = "#B"};
    // Photo and attachment take the same bytes, and the attachment also takes the name from the
    // header.
    call.receive = {{.format = Node::Text, .variable = "#PHOTO"},
                    {.format = Node::Text, .variable = "#FILE"},
                    {.format = Node::Text, .variable = "#A"}};
    ServiceForm form(call, at(server, {{"SReceiveStructType", "5"}}));
    form.b().text = "good";
    QCOMPARE(form.call().objectAs<ImageServer>()->getLongBinary(), file);
    QCOMPARE(form.photo().bytes, file);
    QCOMPARE(form.attachment().bytes, file);
    QCOMPARE(form.attachment().name, "a.png");

    form.b().text = "missing"; // an error page is no file
    QVERIFY(form.call().objectAs<ImageServer>()->getLongBinary().isNull());
    // Still the bytes of the first download: an error leaves the widgets as they were.
    QCOMPARE(form.photo().bytes, file);
    QCOMPARE(form.attachment().name, "a.png");
}

void tst_StructDataService::fileNames_data()
{
    QTest::addColumn<QByteArray>("header");
    QTest::addColumn<QString>("name");
    // The semicolon inside the quotes belongs to the name and does not end it.
    QTest::newRow("quoted") << QByteArray("attachment; filename=\"a;b.pdf\"; size=1") << "a;b.pdf";
    QTest::newRow("escaped") << QByteArray("attachment; filename=%EA%B0%80.txt") << "가.txt";
    // With the star, the character set stands before the two single quotes and the escaped name
    // behind them.
    QTest::newRow("with its character set") << QByteArray("attachment; filename*=UTF-8''%EA%B0%80.txt") << "가.txt";
    QTest::newRow("a percent sign that escapes nothing") << QByteArray("attachment; filename=100%.txt") << "100%.txt";
    // The escapes are resolved before the folders are cut off, and both kinds of slash count.
    // Behind the last of them is a.txt.
    QTest::newRow("folders") << QByteArray("attachment; filename=\"..%2F..\\x/..%5Ca.txt\"") << "a.txt";
    // Behind the last slash stands .., which is a folder and no file, so the attachment keeps the
    // name it had.
    QTest::newRow("no name of a file") << QByteArray("attachment; filename=\"a/..\"") << "before";
    QTest::newRow("none") << QByteArray("inline") << "before";
}

void tst_StructDataService::fileNames()
{
    QFETCH(QByteArray, header);
    QFETCH(QString, name);
    TestServer server;
    server.on("/*", TestServer::Reply("x").with("Content-Disposition", header));
    sample::ServiceCall call;
    call.receive = {{.format = Node::Text, .variable = "#FILE"}};
    ServiceForm form(call, at(server, {{"SReceiveStructType", "5"}}));
    form.attachment().name = "before";
    form.call();
    QCOMPARE(form.attachment().name, name);
}

void tst_StructDataService::upload()
{
    TestServer server;
    server.on("/*", R"({"a":"stored"})");
    sample::ServiceCall call{.function = "put"};
    call.parameters = {{"id", "#A"}};
    // The node has no name, so the part is called after its variable without the #, and its file
    // gets .png behind that.
    call.send = {{.format = Node::Text, .variable = "#PHOTO"}};
    call.receive = {{.name = "a", .variable = "#A"}};
    const Service service = at(server, {{"SSendStructType", "5"}});
    ServiceForm picture(call, service);
    picture.photo().bytes = "picture";
    picture.a().text = "7";
    picture.call();
    QCOMPARE(addressOf(server), "/put?id=7");
    const TestServer::Part part = server.last().parts().value(0);
    QCOMPARE(part.name, "PHOTO");
    QCOMPARE(part.fileName, "PHOTO.png");
    QCOMPARE(part.content, "picture");
    QCOMPARE(picture.a().text, "stored");

    // For an attachment, the second node gives the name of the file, here from B.
    call.send = {{.format = Node::Text, .variable = "#FILE"}, {.format = Node::Text, .variable = "#B"}};
    // Without OpenAPI the parameters go into a part of their own before the file instead of the
    // address. A is empty in this new form, hence "id=".
    ServiceForm attachment(call, {{"SSendStructType", "5"}});
    attachment.appSetting->setServerUri(server.url());
    attachment.attachment().bytes = "file";
    attachment.b().text = "a.pdf";
    attachment.call();
    QCOMPARE(server.last().path, "/ups/ws.do");
    QCOMPARE(server.last().value("_fu"), "true");
    QCOMPARE(server.last().part("__FILE_UPLOAD_INFO"), "id=");
    QCOMPARE(server.last().parts().value(1).fileName, "a.pdf");
    QCOMPARE(server.last().part("FILE"), "file");

    server.on("/*", TestServer::Reply::failure(500));
    QCOMPARE(attachment.call().type(), VariantX::Empty); // a failure is no answer of the service
    // A still has the value from the upload before.
    QCOMPARE(attachment.a().text, "stored");
}

void tst_StructDataService::badReplies_data()
{
    QTest::addColumn<QString>("structType");
    QTest::addColumn<QByteArray>("reply"); // null: none at all
    const QByteArray json = R"({"a":"x","b":"y"})";
    const QByteArray xml = "<r><a>x</a><b>y</b></r>";
    // The same faults are tried with JSON (0), plain XML (1) and SOAP (3).
    for (const auto &[type, text] : {std::pair{"0", json}, std::pair{"1", xml}, std::pair{"3", xml}}) {
        // Three bytes less still leave the value of a whole in both texts, yet it must not be
        // written.
        QTest::addRow("%s cut", type) << type << text.chopped(3);
        QTest::addRow("%s doubled", type) << type << text + text;
        // The two bytes are a letter in EUC-KR but not valid in UTF-8, so the text around them
        // cannot be decoded as it should.
        QTest::addRow("%s in another character set", type) << type << QByteArray(text).replace('x', "\xB0\xA1");
        QTest::addRow("%s an error page", type) << type << QByteArray("<html><br>Sorry</html>");
        QTest::addRow("%s nothing", type) << type << QByteArray("");
    }
    QTest::newRow("silence") << "0" << QByteArray();
    // A parser that calls itself for a value inside another would go 100000 levels deep here and
    // could run out of stack.
    QTest::newRow("JSON without end") << "0" << QByteArray("{\"a\":[").repeated(100000);
    QTest::newRow("XML without end") << "1" << QByteArray("<a>").repeated(100000);
    QByteArray entities = "<!DOCTYPE r [<!ENTITY e0 \"0123456789\">";
    // An entity stands for ten of the one before it: e0 has 10 characters, e1 has 100, and e9
    // would have 10,000,000,000.
    for (int i = 1; i < 10; ++i)
        entities += "<!ENTITY e" + QByteArray::number(i) + " \"" +
                    ("&e" + QByteArray::number(i - 1) + ";").repeated(10) + "\">";
    QTest::newRow("entities that stand for gigabytes") << "1" << entities + "]><r><a>&e9;</a></r>";
    // Resolved, the entity would bring the content of a local file into A.
    QTest::newRow("a file of the device")
        << "1" << QByteArray("<!DOCTYPE r [<!ENTITY e SYSTEM \"file:///etc/passwd\">]><r><a>&e;</a></r>");
}

void tst_StructDataService::badReplies()
{
    QFETCH(QString, structType);
    QFETCH(QByteArray, reply);
    TestServer server;
    // A null reply means a server that keeps silent. An empty one is still an answer, just without
    // a body.
    server.on("/*", reply.isNull() ? TestServer::Reply::fault(TestServer::Reply::Silent) : TestServer::Reply(reply));
    sample::ServiceCall call;
    if (structType == "0")
        call.receive = {{.name = "a", .variable = "#A"}, {.name = "b", .variable = "#B"}};
    else
        call.receive = {{.format = Node::Xml,
                         .name = "r",
                         .valueType = Node::Group,
                         .children = {{.format = Node::Xml, .name = "a", .variable = "#A"},
                                      {.format = Node::Xml, .name = "b", .variable = "#B"}}}};
    ServiceForm form(call, at(server, {{"SReceiveStructType", structType}}));
    // Keeps the wait for the silent server short.
    HttpLib::setTimeoutInterval(1);
    form.a().text = "before";
    QCOMPARE(form.call().type(), VariantX::Empty);
    // All or nothing: even a value that could be read before the fault must not reach its widget.
    QCOMPARE(valuesOf(form), (QStringList{"before", "", ""}));
}

// The script that hears of a value may close the form while the other values are still under way.
void tst_StructDataService::closingForm()
{
    TestServer server;
    server.on("/*", R"({"a":"x","b":"y"})");
    sample::ServiceCall call;
    call.receive = {{.name = "a", .variable = "#A"}, {.name = "b", .variable = "#B"}};
    ServiceForm form(call, at(server));
    // Destroys the document as soon as A is written, in the middle of the reply. The service must
    // not touch the form for B after that.
    form.a().onChange = [&] { form.document.reset(); };
    // Belongs to the test and not to the document, so it is still there when the document goes and
    // can return its result.
    StructDataService service(form.document->getDBMaster());
    QVERIFY(service.execute(form.document->getStructDataManager(), "call").objectAs<JsonServer>());
    QVERIFY(!form.document);
}

static const TestCase s_case = testCase<tst_StructDataService>();
#include "tst_StructDataService.moc"
