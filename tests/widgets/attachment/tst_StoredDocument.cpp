/*
 * Checks the form in which a document is kept as one value: four bytes of length, a head that
 * describes the document, then the bytes of the file. stored() builds that form by hand, so
 * writing() and reading() are both measured against one layout and not against each other.
 */
#include "samples/writer/Archive.h"
#include "support/TestCase.h"
#include "widgets/attachment/StoredDocument.h"

#include <QTest>

namespace {

const QByteArray jpeg("\xff\xd8\xff\xe0 picture");

// The length of the head goes into the first of four bytes, low byte first, so the head built here
// must stay below 256 bytes. Without versions the head ends before the format, and reading then
// gives an empty format.
QByteArray stored(const sample::Versions &versions, int marker)
{
    sample::Archive head(versions);
    head.int32(marker).text("").text("17").text("DELIVERY").text("NO").text("");
    head.int32(0).int32(0).int32(0).int32(0).text("").text("").text("").text("");
    if (!versions.isEmpty())
        head.text("pdf");
    const QByteArray bytes = head.file();
    return QByteArray(1, char(bytes.size())) + QByteArray(3, '\0') + bytes + "file";
}

} // namespace

class tst_StoredDocument : public QObject
{
    Q_OBJECT

private slots:
    void writing();
    void reading_data();
    void reading();
};

void tst_StoredDocument::writing()
{
    CDocInfo2 info;
    info.setDocNum("17");
    info.setTable("DELIVERY");
    info.setField("NO");
    info.setFileFormat("pdf");
    QCOMPARE(StoredDocument::serializeFormat("file", info), stored({{"__DocInfo2", 100}}, 2));
    // An empty file gives an empty value, without any head.
    QCOMPARE(StoredDocument::serializeFormat("", info), "");
}

void tst_StoredDocument::reading_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<QByteArray>("found"); // code, format and file
    QTest::newRow("with a head") << stored({{"__DocInfo2", 100}}, 2) << QByteArray("17|pdf|file");
    QTest::newRow("a head without format") << stored({}, 2) << QByteArray("17||file");
    QTest::newRow("an older head") << stored({{"__DocInfo2", 100}}, 1) << QByteArray("nothing");
    QTest::newRow("a plain picture") << jpeg << "|jpg|" + jpeg;
    // Two bytes cannot hold the four of a length, so they count as the file itself and get the
    // format jpg.
    QTest::newRow("too short for a head") << QByteArray("ab") << QByteArray("|jpg|ab");
    QTest::newRow("only a length") << QByteArray("abcd") << QByteArray("nothing");
}

void tst_StoredDocument::reading()
{
    QFETCH(QByteArray, bytes);
    const std::optional<CDocInfo2> info = StoredDocument::read(bytes);
    const QByteArray found =
        info ? (info->docNum() + '|' + info->fileFormat() + '|').toUtf8() + info->londData() : "nothing";
    QTEST(found, "found");
}

static const TestCase s_case = testCase<tst_StoredDocument>();
#include "tst_StoredDocument.moc"
