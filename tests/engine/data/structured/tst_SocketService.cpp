/*
 * Runs the two services that talk over raw sockets against a ByteServer with prepared bytes, and
 * checks what was sent and what reaches the widgets. Service type 10 is one request whose reply
 * comes in frames, type 11 a connection that stays open and brings quotes. A test builds a call
 * with its fields, makes a ServiceForm that points to the server, fills the widgets and runs the
 * call. The settings that a request carries are written once before the tests, and two tests
 * shorten the time limit among them.
 */
#include "ServiceForm.h"
#include "foundation/text/TextEncoding.h"
#include "platform/io/Bundle.h"
#include "support/ByteServer.h"
#include "support/Patience.h"
#include "support/TestCase.h"

#include <QDeadlineTimer>
#include <QTest>
#include <QtEndian>

#include <atomic>
#include <thread>

// Services that send and take fields of fixed width over connections of their own.
class tst_SocketService : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void cleanupTestCase();
    void transactionRequest();
    void requestFields_data();
    void requestFields();
    void transactionReply_data();
    void transactionReply();
    void fieldBehindAList_data();
    void fieldBehindAList();
    void badReplies_data();
    void badReplies();
    void endlessReply();
    void quotes();
    void quotesEnd();

private:
    QTemporaryDir m_folder;
};

namespace {

using Node = sample::DataNode;

// A length of zero or below gives a field without a fixed width: it is sent as it is, neither
// filled nor cut.
Node field(const QString &variable, int length)
{
    return {.format = Node::Bytes, .variable = variable, .length = length};
}

Node rows(const QList<Node> &fields)
{
    return {.format = Node::Bytes, .valueType = Node::Records, .children = fields};
}

ServiceForm::Service at(const QString &address, int serviceType)
{
    return {{"Address", address}, {"STransmitService", "2"}, {"SServiceType", QString::number(serviceType)}};
}

// A frame of the transaction server whose data begins at 6, or behind a long head.
QByteArray frame(char type, const QByteArray &data, const QByteArray &page = {})
{
    QByteArray rest = QByteArray(1, type);
    // The short head puts one type byte and two more behind the start mark and the length, so the
    // data begins at 1 + 2 + 1 + 2 = 6. With a page, or with another type, it begins at 1 + 2 + 1
    // + 273 + 11 = 288.
    if (type == 2 && page.isEmpty())
        rest += QByteArray(2, '?') + data;
    else
        rest += QByteArray(273, '?') + page.leftJustified(11, '?') + data;
    // The length is big endian and leaves out the two marks and itself: frame(2, "0000OK")
    // announces 1 + 2 + 6 = 9 and has 13 bytes. Type, head and data together must stay below
    // 65536.
    QByteArray length(2, '\0');
    qToBigEndian(quint16(rest.size()), length.data());
    return '\x02' + length + rest + '\x03';
}

QByteArray korean(const QString &text)
{
    return TextEncoding::encode(text, TextEncoding::EucKr).value_or("?");
}

const QByteArray g_result = frame(2, "0000OK");

} // namespace

void tst_SocketService::initTestCase()
{
    QDir(m_folder.path()).mkdir("settings");
    QFile settings(m_folder.filePath("settings/data.properties"));
    QVERIFY(settings.open(QIODevice::WriteOnly));
    settings.write("transactionKey = KEY\ntransactionSession = SESSION\ntransactionUser = kim\n"
                   "publicAddress = 010020030040\nprivateAddress = 192168000001\ntransactionTimeout = 60\n");
    settings.close();
    plat::Bundle::setFolder(m_folder.path());
}

// The bundle is shared by the whole program, while the folder vanishes with this object.
void tst_SocketService::cleanupTestCase()
{
    plat::Bundle::setFolder({});
}

void tst_SocketService::transactionRequest()
{
    ByteServer server({frame(3, {}) + g_result});
    sample::ServiceCall call;
    // Names and values are trimmed, and of two names that differ in letter case the first counts,
    // so the packet has t84 and not "wrong".
    call.parameters = {{" TRCODE ", " #A "}, {"trcode", "wrong"}};
    call.send = {field("#B", 40)};
    ServiceForm form(call, at(server.address(), 10));
    form.a().text = "t84";
    form.call();
    const QByteArray packet = server.received();
    QCOMPARE(packet.size(), 313);
    // The length 0x0135 is 309, the 313 bytes without the first four. The text is split behind
    // \xFA because the f of "filler" would be read as another hex digit, and the size is given
    // because of the zero inside.
    QCOMPARE(packet.left(28), QByteArray("\x02\x01\x35\x03 E\x04t84  HA\0\xFA"
                                         "filler0013VS",
                                         28));
    QCOMPARE(packet.mid(28, 76),
             QByteArray("KEY").leftJustified(20) + QByteArray("kim").leftJustified(32) + "010020030040192168000001");
    QCOMPARE(packet.mid(104, 19), "AND2 00000010000000");
    QCOMPARE(packet.mid(123, 49), QByteArray("SESSION").leftJustified(44) + "00000");
    QCOMPARE(packet.mid(172, 100), 'V' + QByteArray(98, ' ') + 'V');
    // B is empty, so its 40 bytes are spaces: 272 + 40 + 1 for the end mark makes 313.
    QCOMPARE(packet.mid(272), QByteArray(40, ' ') + '\x03');
}

void tst_SocketService::requestFields_data()
{
    QTest::addColumn<QList<Node>>("nodes");
    QTest::addColumn<QByteArray>("sent"); // null: nothing at all
    QTest::newRow("filled and cut") << QList<Node>{field("#A", 5), field("abcdef", 4)} << QByteArray("12   abcd");
    QTest::newRow("no width") << QList<Node>{field("abc", 0), field("#A", -1)} << QByteArray("abc12");
    // Three letters would need six bytes. Five have room for two letters, and a space fills the
    // odd byte.
    QTest::newRow("Korean letters have two bytes, and none is halved")
        << QList<Node>{field("가나다", 5), field("가", 4)} << korean("가나 가  ");
    QTest::newRow("rows") << QList<Node>{rows({field("#LIST.C", 3), field("#LIST.N", 4)})}
                          << QByteArray("001AB  002CDEF");
    QTest::newRow("a letter that the service cannot read")
        << QList<Node>{field("#A", 5), field("😀", 9)} << QByteArray();
    // The smallest width that does not fit: 272 + 65267 + 1 - 4 = 65536, one more than the two
    // bytes of the length can hold.
    QTest::newRow("longer than a packet") << QList<Node>{field("#A", 65267)} << QByteArray();
}

void tst_SocketService::requestFields()
{
    QFETCH(QList<Node>, nodes);
    QFETCH(QByteArray, sent);
    ByteServer server({frame(3, {}) + g_result});
    sample::ServiceCall call;
    call.send = nodes;
    ServiceForm form(call, at(server.address(), 10));
    form.a().text = "12";
    form.list().cells = {{{{0, "C"}, "001"}, {{0, "N"}, "AB"}, {{1, "C"}, "002"}, {{1, "N"}, "CDEFG"}}};
    form.call();
    // Behind the 272 bytes of the head come the fields and the end mark. For a null nothing was
    // sent, so there is no mark to take off.
    QCOMPARE(server.received().mid(272).chopped(sent.isNull() ? 0 : 1), sent);
}

void tst_SocketService::transactionReply_data()
{
    QTest::addColumn<QByteArray>("reply");
    const QByteArray data = korean("서울 ") + "001ABCD002" + korean("부산");
    const QByteArray end = g_result + "what nobody asked for";
    QTest::newRow("one frame") << frame(3, data) + end;
    // The first cut is at three bytes, in the middle of the second Korean letter, so the data has
    // to be joined before it is decoded.
    QTest::newRow("several frames") << frame(2, data.left(3)) + frame(1, data.mid(3, 4)) + frame(3, data.mid(7)) + end;
    QTest::newRow("frames with a page mark")
        << frame(2, data.left(9), "Page") + frame(5, data.mid(9), "Page") + frame(3, {}) + end;
    QTest::newRow("no frame says that it is the last") << frame(2, data);
    QTest::newRow("no result") << frame(3, data) + g_result.left(5);
}

void tst_SocketService::transactionReply()
{
    QFETCH(QByteArray, reply);
    for (const int size : {1 << 20, 1024, 7}) { // however the reply is cut on its way
        QByteArrayList pieces;
        // Pieces of 7 bytes cover the first 21 bytes, which cuts through the head of a frame; from
        // there on a piece has 281. The step repeats the choice of the body with the same i, so no
        // byte is lost or sent twice.
        for (qsizetype i = 0; i < reply.size(); i += size == 7 && i > 20 ? 281 : size)
            pieces.append(reply.mid(i, size == 7 && i > 20 ? 281 : size));
        pieces.append(QByteArray());
        ByteServer server(pieces);
        sample::ServiceCall call;
        call.receive = {field("#A", 5), rows({field("#LIST.C", 3), field("#LIST.N", 4)}), field("#B", 2)};
        ServiceForm form(call, at(server.address(), 10));
        form.b().text = "before";
        QCOMPARE(form.call().type(), VariantX::Empty);
        QCOMPARE(form.a().text, "서울 ");
        QCOMPARE(form.list().cells.texts(), (QStringList{"0.C=001", "0.N=ABCD", "1.C=002", "1.N=부산"}));
        QCOMPARE(form.list().reloads, 1);
        QCOMPARE(form.b().text, "before"); // nothing was left for it
    }
}

void tst_SocketService::fieldBehindAList_data()
{
    QTest::addColumn<QByteArray>("rest");
    QTest::addColumn<QString>("a");
    QTest::addColumn<QString>("b");
    // Two bytes are too few for the five of A, which keeps its text, and B takes them.
    QTest::newRow("the first is wider than the rest") << QByteArray("OK") << "before"
                                                      << "OK";
    // The seven bytes would also make a third row, but they belong to the fields behind the list.
    QTest::newRow("as wide as a row") << QByteArray("12345OK") << "12345"
                                      << "OK";
}

void tst_SocketService::fieldBehindAList()
{
    QFETCH(QByteArray, rest);
    ByteServer server({frame(3, "001ABCD002EFGH" + rest) + g_result, QByteArray()});
    sample::ServiceCall call;
    call.receive = {rows({field("#LIST.C", 3), field("#LIST.N", 4)}), field("#A", 5), field("#B", 2)};
    ServiceForm form(call, at(server.address(), 10));
    form.a().text = "before";
    form.call();
    QCOMPARE(form.list().cells.texts(), (QStringList{"0.C=001", "0.N=ABCD", "1.C=002", "1.N=EFGH"}));
    QTEST(form.a().text, "a");
    QTEST(form.b().text, "b");
}

void tst_SocketService::badReplies_data()
{
    QTest::addColumn<QByteArray>("reply");
    QTest::addColumn<QString>("value");
    QTest::newRow("silence") << QByteArray() << "before";
    // The first frame alone would fill A, yet a reply that breaks off inside a frame writes
    // nothing.
    QTest::newRow("cut in the middle of its data") << frame(2, "12345") + frame(3, "123").chopped(2) << "before";
    QTest::newRow("shorter than the field") << frame(3, "1234") + g_result << "before";
    // 0xB0 is the first of the two bytes of a letter in EUC-KR, so these five bytes cannot be
    // decoded.
    QTest::newRow("half a letter") << frame(3, "1234\xB0") + g_result << "before";
    // The zeros at the start are no frame, and the frame before the result announces a length of
    // 1, just its type. A keeps its text although a whole frame with five bytes stands between
    // them.
    QTest::newRow("frames without room for their heads")
        << QByteArray(4, '\0') + frame(2, "12345") + QByteArray("\x02\0\x01\x03\x03", 5) + g_result << "before";
    QTest::newRow("a text that ends early") << frame(3, QByteArray("12\0xx", 5)) + g_result << "12";
}

void tst_SocketService::badReplies()
{
    QFETCH(QByteArray, reply);
    QFETCH(QString, value);
    ByteServer server(reply.isNull() ? QByteArrayList() : QByteArrayList{reply, QByteArray()});
    sample::ServiceCall call;
    // A row of zero bytes takes nothing from the data, so a reader that goes on until the data is
    // used up would not end.
    call.receive = {field("#A", 5), rows({field("#B", 0)})};
    ServiceForm form(call, at(server.address(), 10));
    if (reply.isNull())
        plat::Bundle::setProperty("data.transactionTimeout", "0.5"); // nothing else ends the wait
    form.a().text = "before";
    form.call();
    QCOMPARE(form.a().text, value);
}

// The form stands still meanwhile, so the time limit holds for a server that never stops, too.
void tst_SocketService::endlessReply()
{
    ByteServer server;
    ServiceForm form({}, at(server.address(), 10));
    plat::Bundle::setProperty("data.transactionTimeout", "0.2");
    const QDeadlineTimer patience(kPatience / 4); // longer, it would fill the memory
    std::atomic<bool> hasReturned = false;
    std::thread sender([&] {
        const QByteArray page = frame(2, QByteArray(60000, 'x'), "Page");
        while (!hasReturned && !patience.hasExpired())
            server.send(page);
    });
    form.call();
    // Has to come before the join, or the sender would go on until its patience ends and the last
    // check would fail.
    hasReturned = true;
    sender.join();
    QVERIFY(!patience.hasExpired());
}

void tst_SocketService::quotes()
{
    ByteServer server;
    sample::ServiceCall call;
    call.parameters = {{"real_gubun", "K3_"}, {"REAL_GUBUN", "no"}};
    call.send = {field("005930", 0)};
    call.receive = {field("#A", 4), field("#COL", 5), field("#LIST.C", 0)};
    ServiceForm form(call, at(server.address(), 11));
    form.scroll().cells[{1, "COL"}] = "stays";
    auto service = std::make_unique<StructDataService>(form.document->getDBMaster());
    service->execute(form.document->getStructDataManager(), "call");
    // What is retained goes on receiving after the service that was executed is gone.
    std::shared_ptr<StructDataService> stream = service->getRetainedService();
    service.reset();
    const auto waitFor = [&](const std::function<bool()> &isDone) {
        return QTest::qWaitFor([&] { return form.bench.step(), isDone(); }, kPatience);
    };
    QVERIFY(waitFor([&] { return server.received().endsWith('\x03'); }));
    // 12 is the 16 bytes without the first four. Again the first of the two names counts.
    QCOMPARE(server.received(), QByteArray("\x02\0\x0C\x03 AK3_005930\x03", 16));

    const auto quote = [](const QByteArray &data) {
        // Five bytes precede the data, which begins at 8. The length leaves out four bytes as in
        // the request: an empty quote has 8 bytes and announces 4.
        return QByteArray("\x02\0", 2) + char(data.size() + 4) + "12345" + data;
    };
    const int before = form.raisedCount(96);
    // Announces 0x1F41 = 8001 and has 8005 bytes in total. It is filled with start marks, so a
    // reader that drops just the head would take the rest for new frames.
    const QByteArray tooLong = QByteArray("\x02\x1F\x41", 3) + QByteArray(8002, '\x02');
    // The zeros and the long frame are skipped without an event. The last quote has two bytes for
    // the five of COL, so that cell keeps its "100  ".
    server.send(quote(korean("삼성") + "100  ") + QByteArray(4, '\0') + tooLong + quote("") +
                quote(korean("현대") + "20"));
    QVERIFY(waitFor([&] { return form.a().text == "현대"; }));
    QCOMPARE(form.raisedCount(96), before + 3); // one without fields, too
    QCOMPARE(form.scroll().cells.texts(), (QStringList{"0.COL=100  ", "1.COL=stays"}));
    QCOMPARE(form.list().reloads, 0); // which would take its reader to the top and drop what was typed

    server.send(quote("LG  3    ").left(9));
    form.bench.settle(0.05);
    QCOMPARE(form.a().text, "현대"); // half a frame waits for the rest
    server.send(quote("LG  3    ").mid(9));
    QVERIFY(waitFor([&] { return form.a().text == "LG  "; }));

    // The form drops the service when it hears of a quote, while the next one is there already.
    form.a().onChange = [&] { stream.reset(); };
    // Both go out at once, so SK can already be there when the change to KT drops the service. A
    // must stay at KT.
    server.send(quote("KT  4    ") + quote("SK  5    "));
    QVERIFY(waitFor([&] { return server.connectionCount() == 0; }));
    QCOMPARE(form.a().text, "KT  ");
}

// Neither a connection that ends nor one that finds no server may raise the event of a quote.
void tst_SocketService::quotesEnd()
{
    auto server = std::make_unique<ByteServer>();
    ServiceForm form({}, at(server->address(), 11));
    StructDataService service(form.document->getDBMaster());
    service.execute(form.document->getStructDataManager(), "call");
    form.bench.settle(0.05);
    server.reset();
    form.bench.settle(0.05);
    service.execute(form.document->getStructDataManager(), "call"); // nobody is there
    form.bench.settle(0.05);
    QCOMPARE(form.raisedCount(96), 0);
}

static const TestCase s_case = testCase<tst_SocketService>();
#include "tst_SocketService.moc"
