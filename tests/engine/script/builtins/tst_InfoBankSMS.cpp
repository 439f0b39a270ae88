/*
 * Runs the short message client against a local server and checks the requests it makes and the
 * text it builds from the replies. init() writes a settings file with the addresses of that server
 * and makes its folder the bundle, which is how the client finds them. Sending needs a token
 * first, so a refused token must keep the message from going out.
 */
#include "engine/script/builtins/InfoBankSMS.h"
#include "platform/io/Bundle.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QTest>

using Reply = TestServer::Reply;

class tst_InfoBankSMS : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void message();
    void file();
    void refusedToken();

private:
    std::unique_ptr<plat::Bench> m_pBench;
    std::unique_ptr<TestServer> m_pServer;
};

namespace {

// The blank after the comma and the quotes in the message are deliberate: the numbers must be
// trimmed and the text escaped for JSON.
InfoBankSMS client()
{
    InfoBankSMS client;
    client.setClientID("shop");
    client.setClientPW("secret");
    client.setFrom("0212345678");
    client.setTo("01011112222, 0113334444");
    client.setMessage("A \"new\" price");
    return client;
}

} // namespace

void tst_InfoBankSMS::init()
{
    m_pBench = std::make_unique<plat::Bench>();
    m_pServer = std::make_unique<TestServer>();
    // The password travels in a header. A wrong one gets a reply without a token, which
    // refusedToken() relies on.
    m_pServer->on("/token", [](const TestServer::Request &request) {
        return request.header("X-IB-Client-Passwd") == "secret"
                   ? Reply(QJsonObject{{"schema", "Bearer"}, {"accessToken", "T1"}})
                   : Reply(QJsonObject{{"errorCode", "401"}, {"errorText", "wrong password"}});
    });
    const QString folder = plat::Device::temporary() + "/app";
    QFile settings(folder + "/settings/script.properties");
    QVERIFY(QDir().mkpath(folder + "/settings") && settings.open(QIODevice::WriteOnly));
    // Writes lines such as "smsTokenService = .../token", with the path in lower case to match the
    // replies set on the server.
    for (const char *name : {"Token", "Send", "File"})
        settings.write(
            QString("sms%1Service = %2\n").arg(name, m_pServer->url('/' + QString(name).toLower())).toUtf8());
    // Closing writes out what is still buffered, so the client can read the complete file.
    settings.close();
    plat::Bundle::setFolder(folder);
}

void tst_InfoBankSMS::cleanup()
{
    // The bundle folder is shared by the program, so it is put back before the next test.
    plat::Bundle::setFolder({});
    m_pServer.reset();
    m_pBench.reset();
}

void tst_InfoBankSMS::message()
{
    m_pServer->on("/send", [](const TestServer::Request &request) {
        // The header must join schema and token with a blank. Otherwise the empty reply names no
        // destinations and the comparison fails.
        if (request.header("Authorization") != "Bearer T1")
            return Reply("{}");
        QJsonArray answers;
        for (const QJsonValue to : QJsonDocument::fromJson(request.body)["destinations"].toArray())
            answers << QJsonObject{{"to", to["to"]}, {"errorText", "ok "}};
        return Reply(QJsonObject{{"destinations", answers}});
    });
    // "01011112222" is sent as "+821011112222", its leading 0 replaced by the country code, while
    // "0113334444" goes unchanged. The result lists number, colon and text for each destination.
    QCOMPARE(client().sendSMSOpenAPI(), "+821011112222:ok 0113334444:ok ");
    QCOMPARE(QJsonDocument::fromJson(m_pServer->last().body)["text"].toString(), "A \"new\" price");
}

void tst_InfoBankSMS::file()
{
    m_pServer->on("/file", [](const TestServer::Request &request) {
        // The server returns the uploaded bytes as the key, so the result "bytes" proves that the
        // content arrived.
        return Reply(QJsonObject{{"fileKey", QString::fromUtf8(request.part("File"))}});
    });
    InfoBankSMS sender = client();
    sender.setFilePath(plat::Device::documents() + "/picture.jpg");
    QCOMPARE(sender.sendUploadMMSFile(), "");
    // The file is checked before anything is sent, so not even a token is asked for.
    QVERIFY(m_pServer->requests().isEmpty()); // there is no such file yet

    QFile picture(plat::Device::documents() + "/picture.jpg");
    QVERIFY(picture.open(QIODevice::WriteOnly));
    picture.write("bytes");
    picture.close();
    QCOMPARE(sender.sendUploadMMSFile(), "bytes");
    // Only the name goes out, without the folder on the device.
    QCOMPARE(m_pServer->last().parts()[0].fileName, "picture.jpg");
}

void tst_InfoBankSMS::refusedToken()
{
    InfoBankSMS sender = client();
    sender.setClientPW("guessed");
    QCOMPARE(sender.sendSMSOpenAPI(), "");
    QVERIFY(m_pServer->requests("/send").isEmpty());
}

static const TestCase s_case = testCase<tst_InfoBankSMS>();

#include "tst_InfoBankSMS.moc"
