/*
 * Feeds arbitrary bytes to the code that reads replies. The table at the end pairs well-formed
 * seeds with a function that takes one input; depending on the reply, that function decodes UTF-8
 * text, passes raw bytes, fills a buffer that stands in for a socket, or runs a login against a
 * local test server. The structured services share one form per thread and the call described in
 * call(), so the seeds must keep to its names and lengths.
 */
#include "engine/data/ServiceForm.h"
#include "engine/data/database/RemoteDbJsonService.h"
#include "engine/data/structured/JsonService.h"
#include "engine/data/structured/RealStockService.h"
#include "engine/data/structured/SoapService.h"
#include "engine/data/structured/TransactionSocketService.h"
#include "engine/data/structured/XmlDocument.h"
#include "engine/script/objects/JsonServer.h"
#include "host/UserLoginManager.h"
#include "platform/core/Clock.h"
#include "support/Reader.h"
#include "support/TestServer.h"

#include <QBuffer>

// Takes damaged replies of outside services, database servers and the login.
namespace {

using Node = sample::DataNode;

// The using declaration makes executeService() public here, even where the base class protects it.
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
    // The three readers run on the same checked text whatever its shape, so they also meet replies
    // meant for one another. The this-> is needed because the base depends on the template
    // parameter.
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
            // Only XML has attributes, so the JSON tree goes without #B.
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
    // Describes the reply in four ways: 5 bytes for #A, records of 3 + 4 bytes for the list, and
    // one tree that serves both JSON and XML.
    call.receive = {
        bytes("#A", 5),
        {.format = Node::Bytes, .valueType = Node::Records, .children = {bytes("#LIST.C", 3), bytes("#LIST.N", 4)}},
        nodes(Node::Json),
        nodes(Node::Xml)};
    return call;
}

// One form for all inputs, without the rows of the last one.
ServiceForm &emptyForm()
{
    // Built once per thread, as a new form for each input would slow the search. Plain variables
    // such as #A are not reset here.
    thread_local ServiceForm form(call(), {});
    form.list().cells.clear();
    form.scroll().cells.clear();
    form.combo().items.clear();
    return form;
}

const StructDataObject &callOf(const ServiceForm &form)
{
    return *form.document->getStructDataManager()->findStructDataObject("Call");
}

template <class Service> void takeText(const QByteArray &bytes)
{
    const ServiceForm &form = emptyForm();
    // fromUtf8() replaces invalid sequences, so the service gets damaged text but no invalid
    // bytes.
    Replies<Service>(form.document->getDBMaster()).executeService(callOf(form), QString::fromUtf8(bytes));
}

void takeJson(const QByteArray &bytes)
{
    takeText<JsonService>(bytes);
    JsonServer{QString::fromUtf8(bytes)};
}

void takeXml(const QByteArray &bytes)
{
    takeText<XmlService>(bytes);
    XmlDocument::withoutEntities(QString::fromUtf8(bytes));
}

void takeBytes(const QByteArray &bytes)
{
    const ServiceForm &form = emptyForm();
    // Raw bytes, since this format counts positions in bytes and need not be UTF-8.
    ByteReplies(form.document->getDBMaster()).bindingByteObject(callOf(form), bytes);
}

template <class Service> void takeResult(const QByteArray &bytes)
{
    Database<Service>().take(QString::fromUtf8(bytes));
}

// What a connection brings, without the connection.
struct Quotes : RealStockService
{
    using RealStockService::RealStockService;

    void take(const StructDataObject &object, const QByteArray &bytes)
    {
        auto *buffer = new QBuffer;
        // m_socket owns the buffer from here on. The data is set before open(), as QBuffer refuses
        // setData() while it is open.
        m_socket.reset(buffer);
        buffer->setData(bytes);
        buffer->open(QIODevice::ReadOnly);
        m_currentStructData = &object;
        receiveData();
        for (int i = 0; i < 5; ++i) // one frame each
            plat::Clock::step(0);
    }
};

struct Transaction : TransactionSocketService
{
    using TransactionSocketService::TransactionSocketService;

    void take(const StructDataObject &object, QByteArray bytes)
    {
        readFrames(bytes);
        bindingByteObject(object, m_resultData);
    }
};

template <class Service> void takeFrames(const QByteArray &bytes)
{
    const ServiceForm &form = emptyForm();
    std::make_shared<Service>(form.document->getDBMaster())->take(callOf(form), bytes);
}

// The replies to a login, with a form feed between them: the key, the user, the global values, and their content type.
void logIn(const QByteArray &bytes)
{
    // value() returns an empty array for a missing part, so an input without a form feed still
    // makes a login attempt.
    const QByteArrayList parts = bytes.split('\f');
    // The type must not end its header, nor be so long that Qt waits for the rest of it until the time is up.
    const QByteArray type = parts.value(3).left(10000).toPercentEncoding("/;= \"");
    thread_local TestServer server; // one for all inputs
    server.forget();
    // A request without a password gets the key, one with a password the user. The server outlives
    // this call, so the handler captures copies.
    server.on("/Login.do", [=](const TestServer::Request &request) {
        return TestServer::Reply(parts.value(request.value("password").isNull() ? 0 : 1), type);
    });
    server.on("/GlobalInfoService.do", TestServer::Reply(parts.value(2), type));
    const auto app = std::make_shared<AppSetting>();
    app->setServerUri(server.url());
    app->setIsJSONServer(true);
    UserLoginManager(app).login("kim", "secret");
}

QByteArray frame(char type, const QByteArray &data)
{
    const qsizetype length = data.size() + 1;
    return QByteArray("\2") + char(length >> 8) + char(length) + type + data + '\3';
}

QByteArrayList bytesSeeds()
{
    // Splits into seoul for #A, then the records 001 + ABCD and 002 + four bytes that are not
    // valid UTF-8.
    return {"seoul001ABCD002\xB0\xA1zz"};
}

QByteArrayList jsonSeeds()
{
    return {R"({"r":{"a":1,"p":"x","cells":[1,"2"],"rows":[{"row":{"p":1.5,"i":"u"},"q":null,"m":true},{}]}})"};
}

QByteArrayList jsonDatabaseSeeds()
{
    return {R"({"RESULT_CODE":"0000","RESULT_MSG":"no table","RESULT_PK":7})",
            R"({"RESULT_COLUMN_NAME":["A","B"],"RESULT_COLUMN_TYPE":["int","char"],"RESULT_DATA":[[1,"x"],[2,null]]})"};
}

QByteArrayList loginSeeds()
{
    // Four parts: the key 7, the user, two global values and a content type that names another
    // charset than UTF-8.
    return {"7\f"
            R"({"RESULT_CODE":"1000","USER":{"userId":"kim","docLevel":5},"DEPARTMENTS":["10$Sales$SALES$K1$6$dbo"]})"
            "\frate=3\nplace=\xB0\xA1\ftext/html; charset=EUC-KR"};
}

QByteArrayList quotesSeeds()
{
    return {frame(1, "????seoul001ABCD") + frame(1, "????busan")};
}

QByteArrayList soapSeeds()
{
    return {"<?xml version='1.0'?><s:Envelope xmlns:s='u'><s:Body><GetResponse><GetResult><r><a>21</a></r></GetResult>"
            "</GetResponse></s:Body></s:Envelope>"};
}

QByteArrayList transactionSeeds()
{
    // Behind the filler, types 2 and 3 carry seoul and 001ABCD, which together follow the byte
    // layout of call().
    return {frame(2, "??seoul") + frame(3, QByteArray(284, '?') + "001ABCD") + frame(4, "??0000done")};
}

QByteArrayList xmlSeeds()
{
    return {"<r><a unit='kg'>12</a><cells>1</cells><rows><row><p>1</p><i>u</i></row><q>&lt;</q></rows></r>"};
}

QByteArrayList xmlDatabaseSeeds()
{
    // Column names and types are lists split by semicolons, here two of each, as colCount says.
    // The second reply is an error with escaped text.
    return {"<R><WebQuery><Result colCount='2'><colName>A;B</colName><colType>int;char</colType>"
            "<Row><C> 1 </C><C/></Row><param>a;1;2;3;4</param></Result></WebQuery></R>",
            "<R><Error><Reason>no &lt;table&gt;</Reason></Error></R>"};
}

const Reader s_readers[] = {
    {"bytes", bytesSeeds, takeBytes},
    {"JSON", jsonSeeds, takeJson},
    {"JSON database", jsonDatabaseSeeds, takeResult<RemoteDbJsonService>},
    {"login", loginSeeds, logIn},
    {"quotes", quotesSeeds, takeFrames<Quotes>},
    {"SOAP", soapSeeds, takeText<SoapService>},
    {"transaction", transactionSeeds, takeFrames<Transaction>},
    {"XML", xmlSeeds, takeXml},
    {"XML database", xmlDatabaseSeeds, takeResult<RemoteDbService>},
};

} // namespace
