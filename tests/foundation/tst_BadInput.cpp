/*
 * Feeds damaged bytes, files and replies to the readers and checks that each gives its empty
 * answer and that the log then contains the expected words. A case is a lambda stored in the test
 * table, so no reader runs while the table is built; logTellsWhy() calls it once the bench and the
 * log file are there.
 */
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/ZipArchive.h"
#include "foundation/text/VxCSVParser.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QFile>
#include <QTest>

using Reading = std::function<bool()>; // true when the reader gave its empty answer

// Readers answer damaged input with nothing. Whoever wonders why finds the reason in the log.
class tst_BadInput : public QObject
{
    Q_OBJECT

private slots:
    void logTellsWhy_data();
    void logTellsWhy();
};

namespace {

// The byte FF never occurs in UTF-8, so decoding has to fail, although the rest looks like a
// property or a CSV line.
const QByteArray s_noText = "a=\xFF\xFF,b";

QString fileWith(const QByteArray &bytes)
{
    // The cases share this one path, so a file lasts just until the next call.
    const QString path = plat::Device::documents() + "/input";
    FileLib::makeFile(path, bytes);
    return path;
}

bool getFails(const TestServer::Reply &reply)
{
    // The server lives for this one request; the reply has to be complete before the function
    // returns.
    TestServer server;
    server.on("/", reply);
    return !HttpLib().get(server.url("/"), "", HttpLib::Text).isValid();
}

void addCase(const char *name, const QByteArray &words, const Reading &reading)
{
    QTest::newRow(name) << words << reading;
}

} // namespace

void tst_BadInput::logTellsWhy_data()
{
    QTest::addColumn<QByteArray>("words");
    QTest::addColumn<Reading>("reading");
    // These four bytes are 2147483647 in little-endian order, and not a single element follows
    // them.
    addCase("a count larger than the file", "a count of 2147483647",
            [] { return CArchiveX(QByteArray::fromHex("ffffff7f")).toCount() == 0; });
    addCase("a stored text that does not decode", "no text",
            [] { return CArchiveX(QByteArray::fromHex("0200ffff")).toStringX().isNull(); });
    addCase("properties that do not decode", "could not be read", [] {
        PropertyLib properties;
        properties.initWithFile(fileWith(s_noText));
        return properties.keys().isEmpty();
    });
    addCase("CSV that does not decode", "no text",
            [] { return VxCSVParser::arrayWithCSVFile(fileWith(s_noText)).isEmpty(); });
    addCase("no zip archive", "Not a zip archive", [] { return !ZipArchive().UnzipOpenFile(fileWith(s_noText)); });
    addCase("packed data that is cut", "damaged", [] {
        // A gzip stream ends with eight bytes of checksum and length. Cutting nine also takes the
        // last byte of the packed data.
        return GZipArchive::gzipInflateWithData(GZipArchive::gzipDeflateWithData("text").chopped(9)).isNull();
    });
    addCase("a reply that does not decode", "no text", [] { return getFails(s_noText); });
    addCase("a reply cut in the middle", "didFailWithError",
            [] { return getFails(TestServer::Reply::fault(TestServer::Reply::Cut)); });
}

void tst_BadInput::logTellsWhy()
{
    QFETCH(QByteArray, words);
    QFETCH(Reading, reading);
    const plat::Bench bench;
    QFile log(plat::Device::documents() + "/log.txt");
    QVERIFY(log.open(QIODevice::ReadWrite)); // from now on the log is kept
    QVERIFY(reading());
    const QByteArray lines = log.readAll();
    // On failure the whole log is printed, which shows what was written instead.
    QVERIFY2(lines.contains(words), lines);
}

static const TestCase s_case = testCase<tst_BadInput>();

#include "tst_BadInput.moc"
