/*
 * Checks how file references and new file names are built, how picture addresses are picked out of
 * HTML, and how files travel to and from two kinds of file server. The network tests make a
 * plat::Bench first, then a TestServer, and in part a FileServer on top of it that answers uploads
 * and downloads. They compare what the client returned with the request that the server recorded.
 * Where no FileServer stands in front, a test sets the replies itself, or leaves them unset to get
 * a failure.
 */
#include "foundation/io/HttpLib.h"
#include "foundation/io/JsonServerImage.h"
#include "foundation/io/ServerImage.h"
#include "foundation/io/ServerPathHandler.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "support/FileServer.h"
#include "support/TestCase.h"

#include <QTest>

using Reply = TestServer::Reply;

class tst_FileServers : public QObject
{
    Q_OBJECT

private slots:
    void references();
    void newFileNames();
    void pictureSources_data();
    void pictureSources();
    void classicThereAndBack();
    void classicFailures();
    void jsonRequest();
    void jsonVerdict();
    void jsonFetch();

private:
    static QByteArray picture()
    {
        QImage image(3, 2, QImage::Format_RGB32);
        image.fill(Qt::red);
        return plat::png(image);
    }
    // Holds characters with a meaning in addresses (blank, &, =, #, ?, +) and a letter outside
    // ASCII, so that a forgotten escape changes the recorded request.
    const QString m_strOddName = "cars/a b&c=d#e?+차.png";
};

void tst_FileServers::references()
{
    const auto fields = [](const QString &reference) {
        return QStringList{ServerPathHandler::getServerFilePath(reference),
                           ServerPathHandler::getServerFileName(reference),
                           ServerPathHandler::getServerFileSize(reference)};
    };
    QCOMPARE(fields("p/1.jpg$car.jpg$43"), (QStringList{"p/1.jpg", "car.jpg", "43"}));
    // The parts are counted from the front: a $ inside the name moves "b.jpg" to the place of the
    // size, and 43 is dropped.
    QCOMPARE(fields("p/1.jpg$a$b.jpg$43"), (QStringList{"p/1.jpg", "a", "b.jpg"}));
    QCOMPARE(fields("p/1.jpg$car.jpg"), (QStringList{"p/1.jpg", "car.jpg", ""}));
    // Without any $ the path is empty too; the text is not taken as a bare path.
    QCOMPARE(fields("p/1.jpg"), (QStringList{"", "", ""}));
}

void tst_FileServers::newFileNames()
{
    plat::Device device;
    // The name starts with the milliseconds since the beginning of 2001 in UTC, here 756123456789,
    // followed by a count of six digits.
    device.today = QDateTime(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC).addMSecs(756123456789);
    const plat::Bench bench(device);
    QCOMPARE(ServerPathHandler::newFileName(), "756123456789000000");
    // Both names carry the same time, so only the count keeps them apart.
    QCOMPARE(ServerPathHandler::newFileName(), "756123456789000001");
}

void tst_FileServers::pictureSources_data()
{
    QTest::addColumn<QString>("html");
    QTest::addColumn<QStringList>("sources");
    QTest::newRow("both quotes, blanks and capitals")
        << "<img SRC = \"a.png\" alt=\"x\"><img src='b c.png'>" << QStringList{"a.png", "b c.png"};
    QTest::newRow("a line break may follow") << "<img src='a.png'\n>" << QStringList{"a.png"};
    // The closing quote alone does not end a match: at least one more character has to come after
    // it.
    QTest::newRow("something must follow") << "<img src='a.png'" << QStringList();
    QTest::newRow("no quotes") << "<img src=a.png>" << QStringList();
    // The text starts a source 200000 times and never closes its quote. A search that runs to the
    // end from each start would take quadratic time; nothing is measured here, so it would show
    // only as a very long run.
    QTest::newRow("a long text without an end takes no time")
        << QString("src= ").repeated(200000) + "src='" + QString("src=").repeated(200000) << QStringList();
}

void tst_FileServers::pictureSources()
{
    QFETCH(QString, html);
    QTEST(ServerPathHandler::dumpImageSrcTag(html), "sources");
}

void tst_FileServers::classicThereAndBack()
{
    const plat::Bench bench;
    TestServer server;
    FileServer files(server);
    QCOMPARE(ServerImage::uploadServerImage(server.url(), m_strOddName, picture()), "OK");
    // The slash and the question mark stay as they are, the other special characters are escaped,
    // and the Korean letter becomes its three UTF-8 bytes.
    const QByteArray name = "cars/a%20b%26c%3Dd%23e?%2B%EC%B0%A8.png";
    QCOMPARE(server.last().address, "/ups/UploadSimple.do?fileName=" + name + "&Kind=1");
    QCOMPARE(server.last().part("__FILE_PICTURE"), picture());

    const QString address = ServerImage::downloadServerImageUrl(server.url(), m_strOddName);
    QCOMPARE(HttpLib().get(address, "", HttpLib::Bytes).toByteArray(), picture());
    QCOMPARE(server.last().address, "/ups/Download.do?ServiceName=WebPictureAtom&FileName=" + name);
}

void tst_FileServers::classicFailures()
{
    const plat::Bench bench;
    TestServer server;
    // No reply is set for the upload address yet, so this upload has to fail.
    QVERIFY(!ServerImage::uploadServerImage(server.url(), "a.png", picture()));
    server.on("/ups/UploadSimple.do", Reply(""));
    QVERIFY(ServerImage::uploadServerImage(server.url(), "a.png", picture())); // an empty reply is no failure
}

void tst_FileServers::jsonRequest()
{
    const plat::Bench bench;
    TestServer server;
    FileServer files(server);
    QVERIFY(JsonServerImage::fileUpload(server.url(), "cars/2024", "photos/a.jpg", "IMG 1.JPG", "bytes"));
    const QByteArray boundary = "---------------------------14737809831466499882746641449";
    const TestServer::Request request = server.last();
    QCOMPARE(request.header("Content-Type"), "multipart/form-data; boundary=" + boundary);
    // Compared byte for byte. The key "0" in the JSON ties the entry to the part of that name,
    // FileName is "photos/a.jpg" without its folder, and the file name in the part header is the
    // separate fourth argument.
    QCOMPARE(request.body, "--" + boundary + "\r\nContent-Disposition: form-data; name= \"fileInfo\"\r\n\r\n" +
                               "{\"FileKey\":[\"0\"],\"FileName\":[\"a.jpg\"],\"Paths\":[\"cars/2024\"]}\r\n--" +
                               boundary + "\r\nContent-Disposition: form-data; name=\"0\"; filename=\"IMG 1.JPG\"\r\n" +
                               "Content-Type: image/jpeg\r\n\r\nbytes\r\n--" + boundary + "--\r\n");

    // This overload reads the content from a path. The path does not exist, so the call fails and
    // the file of the first upload keeps its bytes.
    QVERIFY(!JsonServerImage::fileUpload(server.url(), "cars/2024", "a.jpg", plat::Device::temporary() + "/missing"));
    QCOMPARE(files.file("cars/2024/a.jpg"), "bytes");
}

void tst_FileServers::jsonVerdict()
{
    const plat::Bench bench;
    TestServer server;
    const QByteArray success = "{\"RESULT_MSG\":\"SUCCESS\"}";
    // Each reply comes close to a success but misses it: another status, lower-case key or value,
    // an array around the object, bare text, a dropped connection.
    for (const Reply &reply : {Reply::failure(201, success), Reply(success.toLower()), Reply('[' + success + ']'),
                               Reply("{\"RESULT_MSG\":\"success\"}"), Reply("SUCCESS"), Reply::fault(Reply::Dropped)}) {
        server.on("/Upload.do", reply);
        QVERIFY2(!JsonServerImage::fileUpload(server.url(), "", "a.jpg", "a.jpg", "bytes"), reply.body);
    }
    QVERIFY(!JsonServerImage::fileUpload("no address", "", "a.jpg", "a.jpg", "bytes"));
}

void tst_FileServers::jsonFetch()
{
    plat::Bench bench;
    TestServer server;
    FileServer files(server);
    files.put(m_strOddName, "odd");
    files.put("older.png", "older");
    QStringList heard;
    JsonServerImage client;
    client.setPictureData = [&](const QByteArray &bytes, const QString &name) { heard << bytes + ' ' + name; };

    client.imageDownloadToUri(server.url(), "missing.png");
    bench.settle();
    // Two downloads without a pause between them: the second takes the place of the first, so
    // "older" is never heard. The missing file before them led to no call either.
    client.imageDownloadToUri(server.url(), "older.png");
    client.imageDownloadToUri(server.url(), m_strOddName);
    QVERIFY(heard.isEmpty());
    bench.settle();
    QCOMPARE(heard, QStringList{"odd " + m_strOddName});
}

static const TestCase s_case = testCase<tst_FileServers>();

#include "tst_FileServers.moc"
