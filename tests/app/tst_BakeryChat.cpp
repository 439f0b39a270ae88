/*
 * Runs the sample bakery's chat against a pretended chat server and checks both ends of the talk.
 * The program is started twice with the same device folder: the first run makes the guest's room,
 * the test then puts a message of the baker into it, and the second run has to show that message,
 * send a text and send a photo. Afterwards the server's data, the uploaded picture and the log are
 * read back.
 */
#include "Drive.h"
#include "platform/drawing/Drawing.h"
#include "samples/bakery/BakeryApp.h"
#include "support/ChatServer.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

const QStringList open{"wait", "press Ask the baker", "wait", "press Baker", "wait"};

// The words that start the app with that server for its chat.
QStringList bakeryOn(const ChatServer &server)
{
    // The package goes to a file because `driveWith` takes its path as the first word, so both
    // runs of the test start from the same package.
    const QString package = plat::Device::temporary() + "/bakery.apk";
    FileLib::makeFile(package, sample::bakery().package.file());
    QStringList words{package, "--device", plat::Device::folder()};
    const auto settings = server.settings();
    for (const auto &[key, value] : settings.asKeyValueRange())
        words << "--setting" << key + '=' + value;
    return words;
}

} // namespace

class tst_BakeryChat : public QObject
{
    Q_OBJECT

private slots:
    void guestWritesAndSendsAPhoto();
};

void tst_BakeryChat::guestWritesAndSendsAPhoto()
{
    const plat::Bench bench;
    ChatServer server;
    const QString log = FileLib::getDocumentsDirectory() + "/log.txt";
    QImage photo(300, 200, QImage::Format_RGB32);
    photo.fill(QColor(200, 140, 70));
    feedDevice("pictures/loaf.png", plat::png(photo));
    FileLib::makeFile(log, "\n");
    const QStringList words = bakeryOn(server);

    // This run has to come first: it opens the chat, after which the server knows the room whose
    // name the next line reads.
    QVERIFY(driveWith(words, open + QStringList{"texts"}).join('|').contains("전송"));
    const QString room = server.at("userRooms/guest/baker").toString();
    server.put("message/" + room + "/-A", QJsonObject{{"message", "Good morning! The rye bread is still warm."},
                                                      {"timeStamp", "2024-05-14 07:00:00.000"},
                                                      {"userName", "Baker"}});

    const QStringList write{"tap 190 655", "wait", "keys Two loaves, please", "press 전송", "wait", "press +", "wait"};
    const QString shown =
        driveWith(words, open + write + QStringList{"texts", "tap 30 140", "wait", "texts"}).join('|');
    for (const char *text : {"still warm", "Two loaves, please", "사진이 전송되었습니다."})
        QVERIFY2(shown.contains(QString::fromUtf8(text)), qPrintable(shown));
    const QJsonObject messages = server.at("message/" + room).toObject();
    QCOMPARE(messages.size(), 3);
    // `QJsonObject` keeps its keys sorted, so `last()` is the highest key and not simply the
    // newest entry. The check relies on the photo, which is sent last, getting a key that sorts
    // after "-A" and after the text's key.
    QCOMPARE(messages[messages.keys().last()]["image"].toString(), "TRUE");
    const TestServer::Request upload = server.requests("/v0/b/pictures/o").value(0);
    // The name is the room, a slash, ten characters of date, a space and twelve of time, in the
    // form of "2024-05-14 07:00:00.000", then ".jpg".
    QVERIFY(QRegularExpression('^' + room + R"(/[\d-]{10} [\d:.]{12}\.jpg$)").match(upload.value("name")).hasMatch());
    QCOMPARE(plat::decoded(upload.body).size(), photo.size());

    const QByteArray logged = contentsOf(log);
    QVERIFY(logged.contains("FireBase Auth login success"));
    QVERIFY(!logged.contains("secret-"));
}

static const TestCase s_case = testCase<tst_BakeryChat>();
#include "tst_BakeryChat.moc"
