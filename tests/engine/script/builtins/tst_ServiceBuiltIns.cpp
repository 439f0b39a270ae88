/*
 * Calls the script functions that reach beyond the engine and checks both sides: what the script
 * gets back and what arrived outside. The phone is played by files and a log: opens.txt in the
 * device folder lists the schemes that can be opened, so it is written before the call, and
 * calls() tells what was asked of the phone. Mail and web requests go to servers inside the test,
 * on ports known only at run time. Contacts, alerts and the pasteboard are read back from the
 * platform layer. Some functions finish their work after the script has returned, so those tests
 * step or settle the bench before they look.
 */
#include "ScriptBench.h"
#include "engine/roles/ScriptParts.h"
#include "engine/widget/CAtom.h"
#include "platform/io/Pasteboard.h"
#include "platform/screen/Alert.h"
#include "platform/services/Contacts.h"
#include "platform/services/Permission.h"
#include "samples/widgets/Inputs.h"
#include "support/MailServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

// Other apps and services that scripts use.
class tst_ServiceBuiltIns : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void otherApps_data();
    void otherApps();
    void handOver();
    void widgetsForAnotherApp();
    void textMessage();
    void mail();
    void webService_data();
    void webService();
    void contacts();
    void contactsNeedAYes();
    void laterFunction();
    void chatUser();
    void missingService();
};

void tst_ServiceBuiltIns::otherApps_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    // Empty where nothing may be opened.
    QTest::addColumn<QString>("call"); // of the phone
    const auto row = [](const char *expression, const char *value, const char *call) {
        QTest::newRow(expression) << expression << value << call;
    };
    // A bare scheme gets "://" behind it, while a full address, as in the next row, is opened
    // unchanged.
    row(R"(ShellExecute("cardapp", "실행"))", "=1", "open cardapp://");
    row(R"(ShellExecute("cardapp://pay?a=1", "실행"))", "=1", "open cardapp://pay?a=1");
    row(R"(ShellExecute("unknown", "실행"))", "=0", "");
    // This action only asks whether the app could be opened. The answer is 1 or 0, and no call is
    // made.
    row(R"(ShellExecute("cardapp", "설치확인"))", "=1", "");
    row(R"(ShellExecute("unknown", "설치확인"))", "=0", "");
    row(R"(ShellExecute("example.com/app", "설치"))", "=1", "open http://example.com/app");
    row(R"(ShellExecute("shop", "조렐앱"))", "=1", "open zorelengine://appid=shop");
    // cardapp could be opened, so the 0 is due to the action, which the function does not carry
    // out.
    row(R"(ShellExecute("cardapp", "삭제"))", "=0", "");
    row(R"(ShellExecute("", "실행"))", "=0", "");
    // The blanks around the name are cut off before it is percent-encoded as UTF-8. A name of
    // blanks only, as in the next row, becomes empty and opens nothing.
    row(R"(ZorelShellExecute(" 주문 "))", "=1", "open zorelengine://module=%EC%A3%BC%EB%AC%B8");
    row(R"(ZorelShellExecute(" "))", "=0", "");
    row(R"(ZorelShellExecute())", "", "");
    row(R"(KakaotalkService("hello"))", "=1", "");
    row(R"(MockLocations())", "=0", "");
}

void tst_ServiceBuiltIns::otherApps()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    QFETCH(QString, call);
    const ScriptBench phone;
    // "unknown" is left out of this list, which is why its rows expect 0.
    phone.write(plat::Device::folder() + "/opens.txt", "http cardapp zorelengine");
    QCOMPARE(phone.valueOf(expression), value);
    QCOMPARE(phone.calls().join('\n'), call);
}

void tst_ServiceBuiltIns::handOver()
{
    ScriptBench phone;
    phone.write(plat::Device::folder() + "/opens.txt", "other");
    phone.write(phone.model() + "/a.pdf", "bytes");
    // Lies outside the model folder. The paths with "../" below try to reach such a file.
    phone.write(plat::Device::documents() + "/secret.txt", "secret");
    const auto form = phone.form("function go(list) { return ShellExecute(\"other\", \"\", list); }"
                                 "function show(file) { return ShellExecute(file); }");
    CVarArrayX list;
    // One entry of each kind: plain text, a file of the model and a path that leads out of the
    // model. The last one is dropped without ending the call, so two items reach the board.
    for (const char *text : {"text", "@PATH:/a.pdf", "@PATH:/../../../../secret.txt"})
        list.add(QString(text));
    QCOMPARE(form->call("go", {list}), "1");
    QCOMPARE(phone.calls().last(), "open other://returned=zorelengine");
    // The entries travel on a named pasteboard and not in the address. Text and file contents lie
    // under different types, so the receiver can tell them apart.
    const QList<plat::Pasteboard::Item> board = plat::Pasteboard::items("ZorelEngine_ShellExecute_ForData");
    QCOMPARE(board.size(), 2);
    QCOMPARE(board[0]["public.utf8-plain-text"], "text");
    QCOMPARE(board[1]["data"], "bytes");

    // With a file name as the only argument the file is shown in a preview. The result is "0" even
    // then, so only the log proves that it worked.
    QCOMPARE(form->call("show", {QString("a.pdf")}), "0");
    QCOMPARE(phone.calls().last(), "preview " + phone.model() + "/a.pdf");
    QVERIFY(!plat::shownAlert());
    // A path out of the model brings up an alert instead. The check above that none is shown yet
    // makes sure that this call is the one that caused it.
    form->call("show", {QString("../../../../secret.txt")});
    QVERIFY(plat::shownAlert());
}

void tst_ServiceBuiltIns::widgetsForAnotherApp()
{
    sample::Form design("Widgets");
    design.add<sample::Input>("A", {0, 0, 100, 20});
    design.script.text = "on 42(names) { ZorelShellExecute(\"m\", names); }";
    TestForm form(std::move(design));
    // The "&" in the value shows that it is encoded like the rest: "1&2" arrives as "1%262".
    form.document->getAtomByVaName("A")->setContentString("1&2", false);
    ScriptBench::write(plat::Device::folder() + "/opens.txt", "zorelengine");
    // Names are split at commas and lose their blanks, and a widget that does not exist adds
    // nothing. The comma follows a found widget unless its name is the last: "A, NONE" gives
    // "A=1&2," and "NONE,A" gives "A=1&2", before encoding.
    form.document->onCallMsgHandler(42, CVarArrayX::arguments({QString("A, NONE")}));
    form.document->onCallMsgHandler(42, CVarArrayX::arguments({QString("NONE,A")}));
    QCOMPARE(ScriptBench::calls(), QStringList({"open zorelengine://module=m%26varinfo%3DA%3D1%262%2C",
                                                "open zorelengine://module=m%26varinfo%3DA%3D1%262"}));
}

void tst_ServiceBuiltIns::textMessage()
{
    const ScriptBench phone;
    QCOMPARE(phone.valueOf(R"(SMSService("010,011", "Hello"))"), "=1");
    // One message goes to both numbers, unlike mail, where the list is split into separate
    // letters.
    QCOMPARE(phone.calls(), QStringList(R"(message {"text":"Hello","to":["010","011"]})"));
}

// Each receiver gets a letter of his own.
void tst_ServiceBuiltIns::mail()
{
    ScriptBench phone;
    MailServer server;
    // It needs a name to last until the end of the test. A nameless object would be gone after
    // this line.
    const MailServer::Trust trust;
    // The connection starts unencrypted and the server offers STARTTLS. The line break and "250-"
    // inside the text make the second ability a line of its own in the SMTP reply.
    server.isSecureFirst = false;
    server.abilities = "STARTTLS\r\n250-AUTH PLAIN";
    phone.write(phone.model() + "/a.pdf", "bytes");
    const auto form = phone.form("function send(relay, file) { MailService(relay, \"kim\", \"pw\","
                                 "\"a@example.com, b@example.com\", \"가\", \"Hi\", file, \"Kim\"); }");
    const QString relay = QString("127.0.0.1:%1").arg(server.serverPort());
    form->call("send", {relay, QString("a.pdf")});
    // The letters are sent after the script has returned, so the server's list is complete only
    // once the bench has settled.
    phone.bench.settle();
    QCOMPARE(server.letters.size(), 2);
    // Headers hold ASCII only, so the subject becomes an encoded word: the UTF-8 bytes EA B0 80
    // are "6rCA" in Base64. The attachment "bytes" becomes "Ynl0ZXM=" in the same way. The second
    // letter is checked, hence the receiver b.
    for (const char *line :
         {"From: Kim <kim>", "To: <b@example.com>", "Subject: =?UTF-8?B?6rCA?=",
          "Content-Type: text/plain; charset=UTF-8\nContent-Transfer-Encoding: 8bit\n\nHi\n",
          "Content-Type: text/directory;\n\tx-unix-mode=0644;\n\tname=\"a.pdf\"\n",
          "Content-Disposition: attachment;\n\tfilename=\"a.pdf\"\nContent-Transfer-Encoding: base64\n\nYnl0ZXM=\n"})
        QVERIFY2(server.letters[1].contains(line), line);
    form->call("send", {relay, QString("../../../../../secret.txt")}); // goes without it
    phone.bench.settle();
    // Two letters from the first call and two from this one. Index 3 is the last of them, which
    // must have gone out without the file.
    QCOMPARE(server.letters.size(), 4);
    QVERIFY(!server.letters[3].contains("attachment"));
}

void tst_ServiceBuiltIns::webService_data()
{
    QTest::addColumn<QString>("arguments");
    QTest::addColumn<QString>("value");
    // The server echoes method, address and body with blanks between them. The body of a GET is
    // empty, so its values end in a blank. The method may be written in small letters.
    QTest::newRow("GET") << R"("/rate", "get", "day=1")"
                         << "=GET /rate?day=1 ";
    // The typed blank becomes "%20", but the "%20" that is already there stays and does not turn
    // into "%2520".
    QTest::newRow("a typed blank") << R"("/rate", "GET", "city=New York&country=South%20Korea")"
                                   << "=GET /rate?city=New%20York&country=South%20Korea ";
    QTest::newRow("without parameters") << R"("/rate", "GET")"
                                        << "=GET /rate? ";
    // The parameters of a POST travel in the body, so the address has no "?", which a GET has even
    // without parameters.
    QTest::newRow("POST") << R"("/rate", "POST", "day=1")"
                          << "=POST /rate day=1";
    QTest::newRow("another method") << R"("/rate", "PUT", "day=1")"
                                    << "=";
    QTest::newRow("an error page") << R"("/none", "GET")"
                                   << "=";
}

void tst_ServiceBuiltIns::webService()
{
    QFETCH(QString, arguments);
    QFETCH(QString, value);
    const ScriptBench phone;
    TestServer server;
    server.on("/rate", [](const TestServer::Request &request) {
        return TestServer::Reply(request.method + ' ' + request.address + ' ' + request.body);
    });
    // Puts the server's address in front of the path: a quote followed by a slash marks the place,
    // so "/rate" in quotes becomes a full address. Other slashes stay as they are.
    QCOMPARE(phone.valueOf("WebServiceRequest(" + arguments.replace("\"/", '"' + server.url("/")) + ")"), value);
    // No request may be sent twice. The row for "/none" never asks for this address, so zero is
    // fine as well.
    QVERIFY(server.requests("/rate").size() <= 1);
}

void tst_ServiceBuiltIns::contacts()
{
    const ScriptBench phone;
    // The permission is given beforehand, so both calls can write at once and return 1.
    plat::Permission("Contacts").allow(plat::Access::WhileUsed);
    QCOMPARE(phone.valueOf(R"(ContactInsert("Kim", "010-12-34", 0, "kim@example.com", "Seoul"))"), "=1");
    QCOMPARE(phone.valueOf(R"(ContactInsert("Lee", "010-56", 0, "lee@example.com"))"), "=1");
    const QList<plat::Contacts::Person> people = plat::service<plat::Contacts>().all();
    QCOMPARE(people.size(), 2);
    // The hyphens are gone: "010-12-34" is stored as "0101234".
    QCOMPARE(people[0].phones[0].second, "0101234");
    QCOMPARE(people[0].mails.size(), 1);
    // value(0) gives an empty pair if the list has no entry, where an index would be out of range.
    QCOMPARE(people[1].mails.value(0).second, "");
    const auto form = phone.form("function f() { var t = ContactSearch(); return t.1(); }");
    QVERIFY(form->call("f") != "-");
}

void tst_ServiceBuiltIns::contactsNeedAYes()
{
    ScriptBench phone;
    for (const bool isAllowed : {true, false}) {
        const plat::Net::AppScope app(isAllowed ? "shop" : "game"); // a yes to one app is none to another
        phone.setting->setAppId(plat::Net::app());
        // The log is a variable of the script, so it gathers the results of both calls to add,
        // each followed by a semicolon.
        const auto form =
            phone.form("var log = \"\"; function getLog() { return log; } function add() {"
                       "var name = \"Kim\"; log = log & ContactInsert(name, \"010\"); log = log & \";\"; }");
        // The first call cannot wait for the user. It returns 0 and leaves the question on the
        // screen. After the answer the second call returns 1 or 0 without asking again.
        form->call("add");
        QVERIFY(plat::shownAlert());
        plat::answer(isAllowed);
        phone.bench.step(1);
        form->call("add");
        QVERIFY(!plat::shownAlert());
        QCOMPARE(form->call("getLog"), isAllowed ? "0;1;" : "0;0;");
    }
    const QList<plat::Contacts::Person> people = plat::service<plat::Contacts>().all();
    // Both come from the round with the yes: the call that returned 0 is made good once the answer
    // is there, and the second call adds another. The refused round adds nobody.
    QCOMPARE(people.size(), 2);
    QCOMPARE(people[0].name, "Kim");
}

void tst_ServiceBuiltIns::laterFunction()
{
    ScriptBench phone;
    const auto form =
        phone.form("var log = \"\"; function getLog() { return log; } function a() { log = log & \"a\"; }"
                   "function b() { log = log & \"b\"; }"
                   "function go() { FolderAuthority(\"x\", \"a\", 0); FolderAuthority(\"x\", \"b\", 0); }");
    // The functions named in the calls do not run inside go(): the log is still empty afterwards.
    // They run during the next step, in the order in which they were asked for.
    form->call("go");
    QCOMPARE(form->call("getLog"), "");
    phone.bench.step(0.2);
    QCOMPARE(form->call("getLog"), "ab");
}

void tst_ServiceBuiltIns::chatUser()
{
    // A copy of all parts, put back at the end. The function set below refers to the local list
    // added, so it must not stay behind when the test returns.
    const ScriptParts before = ScriptParts::instance();
    QStringList added;
    ScriptParts::instance().addChatUser = [&](const QString &id, const QString &name, const QByteArray &picture) {
        added += id + ' ' + name + ' ' + picture;
    };
    const ScriptBench phone;
    phone.valueOf(R"(FirebaseAddUser("1", "Kim"))");
    phone.valueOf(R"(FirebaseAddUser("2", "Lee", "NO_SUCH_WIDGET"))");
    // The blank at the end of each entry is followed by an empty picture. A widget that does not
    // exist counts the same as none given.
    QCOMPARE(added, QStringList({"1 Kim ", "2 Lee "}));
    ScriptParts::instance() = before;
}

// A service that no library has brought ends neither the call nor the script.
void tst_ServiceBuiltIns::missingService()
{
    const ScriptBench phone;
    // The file is there, so the "0" of the upload does not come from a missing file.
    phone.write(phone.model() + "/a.txt", "a");
    QCOMPARE(phone.valueOf(R"(OpenAuthorization("Youtube", "id", "secret"))"), "=");
    QCOMPARE(phone.valueOf(R"(UploadFile(1009, "http://127.0.0.1", "a.txt", "a.txt"))"), "=0");
    QCOMPARE(phone.valueOf(R"(openServerFile(1009, "http://127.0.0.1", "a.txt", "b"))"), "=");
}

// static keeps the name within this file, so other test files can use the same one.
static const TestCase s_case = testCase<tst_ServiceBuiltIns>();
#include "tst_ServiceBuiltIns.moc"
