/*
 * Checks how StructDataManager reads the calls of a form from an archive and how
 * ExternalFunctionEnvironment reads the XML that describes the services of an app. The archive
 * tests write calls with the sample classes, some with another version map or damaged bytes, read
 * them back and look them up by name. A value misread in one call shifts what comes behind it, so
 * several tests look at what is read next. The environment tests put a file in place first and
 * then ask for the info of a registration number, where a missing or unusable entry gives
 * defaults.
 */
#include "engine/data/structured/StructDataManager.h"

#include "ServiceForm.h"
#include "foundation/archive/CArchiveX.h"
#include "support/TestCase.h"

#include <QTest>

// How a form reads its calls of outside services, and what its app says about them.
class tst_StructDataManager : public QObject
{
    Q_OBJECT

private slots:
    void versions_data();
    void versions();
    void damaged();
    void unknownFormat();
    void byteNodeBehindItsNumber();
    void replyPaths_data();
    void replyPaths();
    void environment();
    void brokenEnvironment();
};

namespace {

using Node = sample::DataNode;

// A call with every kind of data.
sample::ServiceCall fullCall()
{
    // The send nodes are looked up by their position in versions(), so their order counts.
    sample::ServiceCall call{.name = "Orders", .regNum = "R1", .function = "getOrders"};
    call.parameters = {{"page", "1"}, {"user", "#USER"}};
    call.send = {{.format = Node::Json,
                  .name = "filter",
                  .valueType = Node::Group,
                  .children = {{.name = "from", .variable = "#FROM"}},
                  .tag = "x"},
                 {.format = Node::Text, .name = "q", .variable = "all", .tag = "y"}};
    call.send.append({.format = Node::Bytes,
                      .name = "rows",
                      .valueType = Node::Records,
                      .children = {{.format = Node::Bytes, .name = "code", .variable = "#CODE", .length = 5}},
                      .tag = "z"});
    call.receive = {{.format = Node::Xml,
                     .name = "orders",
                     .variable = "#ALL",
                     .valueType = Node::List,
                     .children = {{.format = Node::Xml, .name = "price", .variable = "#PRICE", .dataType = 4}},
                     .attributes = {{"count", "#COUNT"}},
                     .conditions = {{"kind", "new"}}}};
    call.sendCookies = {{"sid", "#SID"}};
    call.receiveCookies = {{"lang", "LANGUAGE"}};
    return call;
}

sample::Form formWith(const QList<sample::ServiceCall> &calls)
{
    sample::Form form("Calls");
    form.serviceCalls = calls;
    return form;
}

} // namespace

void tst_StructDataManager::versions_data()
{
    QTest::addColumn<QString>("component");
    QTest::addColumn<int>("version");
    // The version -1 stands for a component that the version map does not name at all.
    for (const char *component : {"_StructDataObject", "JsonDataNode", "XmlDataNode", "TextDataNode"})
        for (const int version : {-1, 1, 2, 3, 4})
            QTest::addRow("%s %d", component, version) << QString(component) << version;
}

void tst_StructDataManager::versions()
{
    QFETCH(QString, component);
    QFETCH(int, version);
    sample::Form sample = formWith({fullCall(), {.name = "Last", .function = "end"}});
    sample.versions[component] = version;
    if (version < 0)
        sample.versions.remove(component);
    // True for the components that the row leaves at their usual version, and for the one it sets
    // if that version is new enough: XmlDataNode 2 has attributes but no conditions, 3 has both,
    // and -1 has neither.
    const auto is = [&](const char *name, int least) { return component != name || version >= least; };

    const TestForm form(std::move(sample));
    const StructDataManager &manager = *form.document->getStructDataManager();
    // Last is found as LAST: the letter case does not count in the name of a call.
    QCOMPARE(manager.findStructDataObject("LAST")->serviceFunction(), "end"); // nothing before it was misread
    QVERIFY(!manager.findStructDataObject("other"));
    const StructDataObject &call = *manager.findStructDataObject("ORDERS");
    // References such as #USER stay as they were written; reading the archive does not resolve
    // them.
    QCOMPARE(call.requestDataList(), (sample::Entries{{"page", "1"}, {"user", "#USER"}}));
    QCOMPARE(call.sendStructDataList().size(), 3u);
    QCOMPARE(call.sendStructDataList()[2]->getValue().at(0)->getDataLength(), 5);
    QCOMPARE(call.sendStructDataList()[0]->getValue().at(0)->getVariable(), "#FROM");
    QCOMPARE(call.sendStructDataList()[1]->getVariable(), "all");
    const IStructDataNode &orders = *call.receiveStructDataList().at(0);
    QCOMPARE(orders.getVariable(), "#ALL");
    QCOMPARE(orders.getValue().at(0)->getDataType(), 4);
    QCOMPARE(orders.getAttributes().size(), is("XmlDataNode", 2) ? 1 : 0);
    QCOMPARE(orders.getConditionList().size(), is("XmlDataNode", 3) ? 1 : 0);
    QCOMPARE(call.sendCookieList().size(), is("_StructDataObject", 2) ? 1 : 0);
    QCOMPARE(call.receiveCookieList().size(), is("_StructDataObject", 2) ? 1 : 0);
}

// Nothing is asked of the calls that are read here. The reader just has to come back from the
// damage without a crash or an endless loop, wherever it sits.
void tst_StructDataManager::damaged()
{
    sample::Archive bytes;
    bytes.int32(1);
    fullCall().write(bytes);
    const QByteArray whole = bytes.file();
    // The head with the version map stays whole, so it is the manager that meets the damage and
    // not serializeVersionMap().
    const qsizetype begin = whole.size() - bytes.body().size();
    for (qsizetype size = begin; size < whole.size(); ++size) {
        for (const bool isCut : {true, false}) { // or a byte is wrong
            QByteArray damaged = isCut ? whole.left(size) : whole;
            // In a count or a length, 0xFF makes the number huge or negative.
            if (!isCut)
                damaged[size] = char(0xFF);
            CArchiveX archive(damaged);
            archive.serializeVersionMap();
            StructDataManager manager;
            manager.serialize(archive);
            QVERIFY(!manager.findStructDataObject("nobody"));
        }
    }
}

void tst_StructDataManager::unknownFormat()
{
    sample::Archive bytes;
    bytes.int32(2);
    sample::ServiceCall{.name = "First"}.write(bytes);
    // The second call is written value by value and ends within a node of a kind that the reader
    // does not know. It cannot tell how long such a node is, so the call is dropped as a whole,
    // while the one before it stays.
    bytes.text("Second").text("").text("").int32(0).int32(1).int32(6).text("?");
    CArchiveX archive(bytes.file());
    archive.serializeVersionMap();
    StructDataManager manager;
    manager.serialize(archive);
    QVERIFY(manager.findStructDataObject("First"));
    QVERIFY(!manager.findStructDataObject("Second")); // half a call is not made
}

void tst_StructDataManager::byteNodeBehindItsNumber()
{
    // No form is built here, so the classes are registered first: readObject() has to find the
    // class of the node by the number 407.
    TestForm::registerClasses();
    sample::Archive file;
    file.int16(407).text("code").int32(0).int32(8).int32(5).text("#CODE").text("").text("what follows");
    CArchiveX archive(file.body());
    QVERIFY(archive.readObject().isValid());
    // Comes from the same archive, so the node must have taken exactly its own values, not one
    // more or less.
    QCOMPARE(archive.toStringX(), "what follows");
}

// A path names the nodes from the top down, joined by dots, in their exact letter case, unlike the
// name of a call.
void tst_StructDataManager::replyPaths_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<QString>("variable"); // null: no node
    QTest::newRow("top") << "order"
                         << "1";
    QTest::newRow("below") << "order.items.price"
                           << "3";
    QTest::newRow("not without what is above") << "price" << QString();
    QTest::newRow("in another letter case") << "Order" << QString();
    // A node with an empty name adds no step to the path, so total is found as if it stood at the
    // top.
    QTest::newRow("inside a node without key") << "total"
                                               << "5";
    // Two nodes fit: items inside order, and the one whose own name is "order.items". The one
    // inside order comes first and wins.
    QTest::newRow("the first of two") << "order.items"
                                      << "2";
}

void tst_StructDataManager::replyPaths()
{
    QFETCH(QString, path);
    QFETCH(QString, variable);
    const Node items{
        .name = "items", .variable = "2", .valueType = Node::Group, .children = {{.name = "price", .variable = "3"}}};
    sample::ServiceCall call;
    call.receive = {
        {.name = "order", .variable = "1", .valueType = Node::Group, .children = {items}},
        {.name = "", .variable = "4", .valueType = Node::Group, .children = {{.name = "total", .variable = "5"}}},
        {.name = "order.items", .variable = "6"}};
    ServiceForm form(call, {});
    const IStructDataNode *node =
        form.document->getStructDataManager()->findStructDataObject("call")->findReceiveStructDataNode(path);
    // QCOMPARE takes a null and an empty string as equal. A node without a variable would look
    // like no node, which is why those above all have one.
    QCOMPARE(node ? node->getVariable() : QString(), variable);
}

void tst_StructDataManager::environment()
{
    ServiceForm form({}, {});
    form.describe(R"(
        <ExternalFunctionEnvironment><RegNumber>R1</RegNumber><Address>old</Address></ExternalFunctionEnvironment>
        <Group><ExternalFunctionEnvironment>
          <RegNumber>R1</RegNumber><Address>shop.example/api</Address><Address>second</Address>
          <STransmitService> 1x</STransmitService><SServiceType>2</SServiceType><SSendStructType>3</SSendStructType>
          <SReceiveStructType>4</SReceiveStructType><ContentType>text/plain</ContentType><SRequestType>0</SRequestType>
          <OpenAPI>true</OpenAPI><EncodingHTML> true</EncodingHTML><EncodingString>EUC-KR</EncodingString>
          <Headers>
            <HeaderItem><Name>X-Key</Name><Value>1</Value></HeaderItem>
            <HeaderItem><Name></Name><Value>2</Value></HeaderItem>
            <HeaderItem><Name>X-None</Name></HeaderItem>
            <HeaderItem><Name>X-Key</Name><Value>3 &amp; 4</Value></HeaderItem>
          </Headers>
          <Authorization>Twitter</Authorization>
        </ExternalFunctionEnvironment></Group>
        <ExternalFunctionEnvironment><RegNumber>R2</RegNumber></ExternalFunctionEnvironment>
        <ExternalFunctionEnvironment><Address>nobody.example</Address></ExternalFunctionEnvironment>
        <ExternalFunctionEnvironment><RegNumber>R3</RegNumber><Address>a</Address><STransmitService>5</STransmitService>
        </ExternalFunctionEnvironment>)");
    // Made after describe(), which puts the file in place.
    const ExternalFunctionEnvironment environment("Shop");
    const ExtFuncEnvInfo full = environment.getInfo("R1");
    // The later entry for R1 counts although it stands inside a group, so "old" is gone, and
    // within that entry the first of the two addresses. " 1x" is read as the number 1, which gives
    // https.
    QCOMPARE(full.getServiceUrl(), "https://shop.example/api");
    QCOMPARE(full.serviceType, 2);
    QCOMPARE(full.sendStructType, 3);
    QCOMPARE(full.receiveStructType, 4);
    QCOMPARE(full.contentType, "text/plain");
    QCOMPARE(full.requestType, 0);
    QVERIFY(full.openAPI);
    // Unlike the number in " 1x", the text " true" is not trimmed, so its space is enough to fail.
    QVERIFY(!full.encodingHTML); // nothing but "true" counts
    QCOMPARE(full.encodingString, "EUC-KR");
    // Of two headers with the same name the last value stays, with its entity resolved. The item
    // with an empty name and the one without a value are left out.
    QCOMPARE(full.headerItems, (sample::Entries{{"X-Key", "3 & 4"}}));
    QCOMPARE(full.authorization, "Twitter");
    // R2 has just its number and "unknown" has no entry at all; both give the same defaults.
    for (const char *number : {"R2", "unknown"}) {
        const ExtFuncEnvInfo info = environment.getInfo(number);
        QCOMPARE(info.requestType, ExtFuncEnvInfo::Get);
        QCOMPARE(info.getServiceUrl(), "");
        QVERIFY(!info.openAPI);
    }
    QCOMPARE(environment.getInfo("R3").getServiceUrl(), ""); // no such protocol
}

void tst_StructDataManager::brokenEnvironment()
{
    ServiceForm form({}, {});
    // XML that breaks off, bytes that are no XML and an empty file all count as a file without
    // entries.
    for (const QByteArray &content : {QByteArray("<All><Ext"), QByteArray("\xFF\xFE"), QByteArray()}) {
        // Checked, since after a failed write the file of the round before would be tested again.
        QVERIFY(FileLib::makeFile(AppManager::getExternalFunctionEnvironmentFilePath("Shop"), content));
        QCOMPARE(ExternalFunctionEnvironment("Shop").getInfo("R1").getServiceUrl(), "");
    }
    QCOMPARE(ExternalFunctionEnvironment("NotInstalled").getInfo("R1").getServiceUrl(), "");
}

static const TestCase s_case = testCase<tst_StructDataManager>();
#include "tst_StructDataManager.moc"
