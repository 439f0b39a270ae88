#include "engine/data/RemoteDbJsonService.h"
#include "engine/data/ServiceForm.h"
#include "engine/data/structured/JsonService.h"
#include "engine/data/structured/SoapService.h"
#include "engine/data/structured/SocketService.h"
#include "engine/data/structured/XmlDocument.h"
#include "engine/script/JsonServer.h"
#include "platform/Alert.h"
#include "support/Fuzzer.h"

// Takes damaged replies of outside services and of database servers. The first byte says from which.
namespace {

using Node = sample::DataNode;

template <class Service> struct Replies : Service
{
    using Service::executeService;
    using Service::Service;
};

struct ByteReplies : SocketService
{
    using SocketService::bindingByteObject;
    using SocketService::SocketService;
};

template <class Service> struct Database : Service
{
    void take(const QString &reply) const
    {
        const QString checked = this->checkServerError(reply);
        this->readScalar(checked);
        this->readRow(checked);
        this->readTable(checked);
    }
};

sample::ServiceCall call()
{
    const auto bytes = [](const QString &variable, int length) {
        return Node{.format = Node::Bytes, .variable = variable, .length = length};
    };
    const auto nodes = [](Node::Format format) {
        const auto node = [format](const QString &name, const QString &variable, Node::ValueType type = Node::Single,
                                   const QList<Node> &children = {}) {
            Node answer{.format = format, .name = name, .variable = variable, .valueType = type, .children = children};
            if (format == Node::Xml)
                answer.attributes = {{"unit", "#B"}};
            return answer;
        };
        return node("r", "", Node::Group,
                    {node("a", "#A"), node("p", "LIST.P"), node("cells", "#COL", Node::List),
                     node("rows", "", Node::Records,
                          {node("row", "", Node::Group, {node("p", "#LIST.P"), node("i", "#COMBO")}),
                           node("q", "LIST.Q"), node("m", "memo")})});
    };
    sample::ServiceCall call;
    call.receive = {
        bytes("#A", 5),
        {.format = Node::Bytes, .valueType = Node::Records, .children = {bytes("#LIST.C", 3), bytes("#LIST.N", 4)}},
        nodes(Node::Json),
        nodes(Node::Xml)};
    return call;
}

QByteArrayList seeds()
{
    const QByteArray result = "<R><WebQuery><Result colCount='2'><colName>A;B</colName><colType>int;char</colType>"
                              "<Row><C> 1 </C><C/></Row><param>a;1;2;3;4</param></Result></WebQuery></R>";
    return {
        R"(j{"r":{"a":1,"p":"x","cells":[1,"2"],"rows":[{"row":{"p":1.5,"i":"u"},"q":null,"m":true},{}]}})",
        "x<r><a unit='kg'>12</a><cells>1</cells><rows><row><p>1</p><i>u</i></row><q>&lt;</q></rows></r>",
        "s<?xml version='1.0'?><s:Envelope xmlns:s='u'><s:Body><GetResponse><GetResult><r><a>21</a></r></GetResult>"
        "</GetResponse></s:Body></s:Envelope>",
        "bseoul001ABCD002\xB0\xA1zz",
        "d" + result,
        R"(e{"RESULT_COLUMN_NAME":["A","B"],"RESULT_COLUMN_TYPE":["int","char"],"RESULT_DATA":[[1,"x"],[2,null]]})"};
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    Fuzzer::start(*argc, *argv, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    if (size == 0)
        return 0;
    const QByteArray bytes(reinterpret_cast<const char *>(data) + 1, qsizetype(size) - 1);
    const QString text = QString::fromUtf8(bytes);
    static ServiceForm form(call(), {});
    const StructDataObject *object = form.document->getStructDataManager()->findStructDataObject("Call");
    DBMaster *master = form.document->getDBMaster();
    switch (data[0]) {
    case 'j':
        Replies<JsonService>(master).executeService(*object, text);
        break;
    case 'x':
        Replies<XmlService>(master).executeService(*object, text);
        XmlDocument::withoutEntities(text);
        break;
    case 's':
        Replies<SoapService>(master).executeService(*object, text);
        break;
    case 'b':
        ByteReplies(master).bindingByteObject(*object, bytes);
        break;
    case 'd':
        Database<RemoteDbService>().take(text);
        break;
    case 'e':
        Database<RemoteDbJsonService>().take(text);
        break;
    }
    while (plat::shownAlert())
        plat::answer(0);
    form.list().cells.clear();
    form.scroll().cells.clear();
    form.combo().items.clear();
    return 0;
}
