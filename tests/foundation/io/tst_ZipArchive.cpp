/*
 * Builds small archives in memory, writes them into the documents folder of a test device and
 * unpacks them with ZipArchive, UnzipAPK and GZipArchive. The tests then compare the files that
 * are really on disk, not just the returned flag, because a refused entry must leave nothing
 * behind. A fresh Bench is made before each test row and destroyed after it, and the paths come
 * from plat::Device, so the helpers are of use only between init and cleanup. Some archives are
 * changed byte by byte after packing to get contents that a proper writer would not produce.
 */
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/UnzipAPK.h"
#include "foundation/io/ZipArchive.h"
#include "samples/writer/Package.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QDirIterator>
#include <QFile>
#include <QTest>
#include <QtEndian>

using Files = QMap<QString, QByteArray>;

// Archives become files, and files and data are packed and unpacked whole or not at all.
class tst_ZipArchive : public QObject
{
    Q_OBJECT

private slots:
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup() { m_pBench.reset(); }
    void names_data();
    void names();
    void replaces_data();
    void replaces();
    void damaged();
    void entriesLeaveEachOtherAlone();
    void filesKeepTheirDates();
    void bombs_data();
    void bombs();
    void withoutEntries();
    void packages_data();
    void packages();
    void gzip_data();
    void gzip();
    void gzipPacks();

private:
    static QString folder() { return plat::Device::documents() + "/unpacked"; }
    // Puts the bytes into a file in the documents folder and returns its full path, ready to hand
    // to an unpacker. The archive therefore lies beside the unpacked folder, not in it.
    static QString write(const QString &name, const QByteArray &bytes)
    {
        const QString path = plat::Device::documents() + '/' + name;
        FileLib::makeFile(path, bytes);
        return path;
    }
    static QStringList filesIn(const QString &folder);

    std::unique_ptr<plat::Bench> m_pBench;
};

// Lists files at any depth, hidden ones included, as paths relative to the folder. The iterator
// promises no order, so the names are sorted to make lists comparable.
QStringList tst_ZipArchive::filesIn(const QString &folder)
{
    QStringList names;
    QDirIterator files(folder, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    // The extra 1 drops the slash behind the folder.
    while (files.hasNext())
        names << files.next().mid(folder.size() + 1);
    names.sort();
    return names;
}

void tst_ZipArchive::names_data()
{
    QTest::addColumn<QString>("entry");
    QTest::addColumn<QStringList>("files");
    QTest::newRow("in folders") << "a/b/c.txt" << QStringList{"a/b/c.txt"};
    QTest::newRow("backslashes part folders") << "a\\b.txt" << QStringList{"a/b.txt"};
    // Each UTF-8 byte becomes three characters, so one syllable takes nine.
    QTest::newRow("Korean letters are escaped") << "주문.txt" << QStringList{"%EC%A3%BC%EB%AC%B8.txt"};
    QTest::newRow("blanks too") << "a b.txt" << QStringList{"a%20b.txt"};
    // 30 syllables would escape to 270 characters plus 4 for the ending, beyond the usual limit of
    // 255 for a file name. Unescaped they take 94 bytes in UTF-8, so the plain name is expected
    // instead.
    const QString longName = QString("주문").repeated(15) + ".txt";
    QTest::newRow("too long for a file when escaped") << "a/" + longName << QStringList{"a/" + longName};
    const QString longestName(255, 'a');
    QTest::newRow("as long as a name can be") << longestName << QStringList{longestName};
    // One folder down and two up ends beside the target folder. The entry is skipped, yet
    // unpacking as a whole still succeeds, as names() demands for each row.
    QTest::newRow("out of the folder") << "a/../../b.txt" << QStringList{};
    QTest::newRow("out of it with backslashes") << "..\\b.txt" << QStringList{};
    QTest::newRow("absolute") << "/b.txt" << QStringList{};
}

void tst_ZipArchive::names()
{
    QFETCH(QString, entry);
    ZipArchive archive;
    QVERIFY(archive.UnzipOpenFile(write("a.zip", sample::zip({{entry, "text"}}))));
    QVERIFY(archive.UnzipFileTo(folder(), true));
    QTEST(filesIn(folder()), "files");
    // The documents folder holds a.zip and, below it, the unpacked folder. One file more than the
    // unpacked ones means that no entry landed beside the target, which filesIn(folder()) alone
    // would not notice.
    QCOMPARE(filesIn(plat::Device::documents()).size(), 1 + filesIn(folder()).size());
}

void tst_ZipArchive::replaces_data()
{
    QTest::addColumn<bool>("overWrite");
    QTest::addColumn<int>("agrees"); // -1: nobody is asked
    QTest::addColumn<QByteArray>("content");
    // Here the handler is set and would decline, so the new content shows that overWrite goes
    // before its answer.
    QTest::newRow("always") << true << 0 << QByteArray("new");
    QTest::newRow("nobody to ask") << false << -1 << QByteArray("new");
    QTest::newRow("agreed") << false << 1 << QByteArray("new");
    // Declining keeps the old file but is no error: UnzipFileTo must still return true.
    QTest::newRow("declined") << false << 0 << QByteArray("old");
}

void tst_ZipArchive::replaces()
{
    QFETCH(bool, overWrite);
    QFETCH(int, agrees);
    const QString path = write("a.txt", "old");
    ZipArchive archive;
    // With -1 the handler stays unset. Otherwise it agrees only when asked about the full path of
    // the existing file, so a wrong path would count as a refusal and leave the old content.
    if (agrees >= 0)
        archive.onOverWrite = [&](const QString &asked) { return asked == path && agrees == 1; };
    QVERIFY(archive.UnzipOpenFile(write("a.zip", sample::zip({{"a.txt", "new"}}))));
    QVERIFY(archive.UnzipFileTo(plat::Device::documents(), overWrite));
    QFile file(path);
    QVERIFY(file.open(QIODevice::ReadOnly));
    QTEST(file.readAll(), "content");
}

// An entry that does not match its check sum leaves no file, and the others are there.
void tst_ZipArchive::damaged()
{
    const QByteArray text = "a text that does not get shorter";
    QByteArray bytes = sample::zip({{"a.txt", text}, {"b.txt", "whole"}});
    // The first place where the name occurs is the entry's own header, and the content starts
    // right behind its 5 letters.
    const qsizetype content = bytes.indexOf("a.txt") + 5;
    // Inverting one byte of the content leaves headers and sizes intact, so just the check sum can
    // tell.
    bytes[content + 3] = char(~bytes[content + 3]);
    QStringList messages;
    ZipArchive archive;
    archive.onErrorMessage = [&](const QString &message) { messages << message; };
    QVERIFY(archive.UnzipOpenFile(write("a.zip", bytes)));
    QVERIFY(!archive.UnzipFileTo(folder(), true));
    QCOMPARE(filesIn(folder()), QStringList{"b.txt"});
    // One damaged entry gives one message, and the whole entry adds none.
    QCOMPARE(messages, QStringList{"Failed to reading zip file"});
}

void tst_ZipArchive::entriesLeaveEachOtherAlone()
{
    QByteArray bytes = sample::zip({{"a.part", "first"}, {"b", "second"}});
    // Both names have six letters, so the offsets stored in the archive stay right. With b.part
    // unpacked before b, a temporary file called b.part for the entry b would destroy it.
    bytes.replace("a.part", "b.part"); // so that the longer name comes first
    ZipArchive archive;
    QVERIFY(archive.UnzipOpenFile(write("a.zip", bytes)));
    QVERIFY(archive.UnzipFileTo(folder(), true));
    QCOMPARE(filesIn(folder()), (QStringList{"b", "b.part"}));
}

void tst_ZipArchive::filesKeepTheirDates()
{
    ZipArchive archive;
    QVERIFY(archive.UnzipOpenFile(write("a.zip", sample::zip({{"a.txt", "text"}}))));
    QVERIFY(archive.UnzipFileTo(folder(), true));
    // The test sets no date itself; 1 January 2024 is the one that sample::zip writes into the
    // archive. Without restoring it, the file would carry the day of the test run.
    QCOMPARE(QFileInfo(folder() + "/a.txt").lastModified().date(), QDate(2024, 1, 1));
}

void tst_ZipArchive::bombs_data()
{
    QTest::addColumn<quint32>("toldSize"); // of each of two entries
    // Two entries of 0xF0000000 bytes come to about 7.5 GiB, a sum that no longer fits into 32
    // bits.
    QTest::newRow("tells of more than any app has") << 0xF0000000U;
    // Each entry tells of 10 bytes but unpacks to 1048576, so the told size cannot be relied on as
    // a limit.
    QTest::newRow("holds more than it tells") << 10U;
}

void tst_ZipArchive::bombs()
{
    QFETCH(quint32, toldSize);
    const QByteArray zeros(1 << 20, '\0');
    QByteArray bytes = sample::zip({{"a", zeros}, {"b", zeros}});
    // ZIP stores its numbers in little-endian order, so the bytes to search for must not depend on
    // the machine.
    const auto asBytes = [](quint32 number) {
        const quint32_le stored(number);
        return QByteArray(reinterpret_cast<const char *>(&stored), sizeof stored);
    };
    // Replaces the size wherever it is stored, so that the entry's header and the directory at the
    // end tell the same.
    bytes.replace(asBytes(quint32(zeros.size())), asBytes(toldSize));
    ZipArchive archive;
    QVERIFY(archive.UnzipOpenFile(write("a.zip", bytes)));
    QVERIFY(!archive.UnzipFileTo(folder(), true));
    QCOMPARE(filesIn(folder()), QStringList());
}

void tst_ZipArchive::withoutEntries()
{
    // A ZIP file without entries consists of just this end record: a signature and zeros, 22 bytes
    // in all. It is well formed, yet as a package it is refused.
    const QByteArray endRecord = QByteArray("PK\5\6").leftJustified(22, '\0');
    QVERIFY(!UnzipAPK::unzip(write("a.apk", endRecord), folder()));
}

void tst_ZipArchive::packages_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<Files>("entries");
    QTest::addColumn<QString>("unpacked"); // a file that is there afterwards, "": refused
    const QByteArray models = sample::zip({{"Main.QPM", "form"}});
    // The inner archive is unpacked too, into a folder named after it without the ending.
    QTest::newRow("forms in assets") << "a.apk" << Files{{"assets/model_archive.zip", models}}
                                     << "assets/model_archive/Main.QPM";
    QTest::newRow("older package") << "a.apk" << Files{{"res/raw/model_archive.zip", models}}
                                   << "res/raw/model_archive/Main.QPM";
    QTest::newRow("without forms") << "a.apk" << Files{{"Payload/app", "x"}} << "Payload/app";
    // The same unreadable inner archive is fine here and refused under a.apk below, so the ending
    // of the package's name decides whether it is opened.
    QTest::newRow("a book is complete at once")
        << "a.QEB" << Files{{"assets/model_archive.zip", "no zip"}} << "assets/model_archive.zip";
    QTest::newRow("damaged forms") << "a.apk" << Files{{"assets/model_archive.zip", "no zip"}} << "";
}

void tst_ZipArchive::packages()
{
    QFETCH(QString, name);
    QFETCH(Files, entries);
    QFETCH(QString, unpacked);
    QVERIFY(!UnzipAPK::unzip(plat::Device::documents() + "/missing.apk", folder()));
    // The word "assets" stands in the path of the folder too.
    const QString target = folder() + "/assets";
    // The flag must agree with the row: an empty name in the last column means that unzip returns
    // false.
    QCOMPARE(UnzipAPK::unzip(write(name, sample::zip(entries)), target), !unpacked.isEmpty());
    QVERIFY(unpacked.isEmpty() || QFile::exists(target + '/' + unpacked));
}

void tst_ZipArchive::gzip_data()
{
    QTest::addColumn<QByteArray>("packed");
    QTest::addColumn<QByteArray>("text");
    const QByteArray text = QByteArray("veltra ").repeated(5000);
    const QByteArray packed = GZipArchive::gzipDeflateWithData(text);
    QTest::newRow("gzip") << packed << text;
    QTest::newRow("zlib") << qCompress(text).mid(4) << text; // Qt puts the length in front
    // A gzip stream ends with 8 bytes of check sum and length. Cutting 10 also damages the packed
    // data, and the result must be empty rather than the part that could be read.
    QTest::newRow("cut") << packed.chopped(10) << QByteArray();
    QTest::newRow("neither") << QByteArray("plain text") << QByteArray();
    QTest::newRow("nothing") << QByteArray() << QByteArray();
}

void tst_ZipArchive::gzip()
{
    QFETCH(QByteArray, packed);
    QFETCH(QByteArray, text);
    QCOMPARE(GZipArchive::gzipInflateWithData(packed), text);
    // Reading from a file must give the same as reading from memory, failures included.
    QCOMPARE(GZipArchive::gzipInflate(write("a.gz", packed)), text);
}

void tst_ZipArchive::gzipPacks()
{
    QVERIFY(GZipArchive::gzipDeflateWithData("text").startsWith("\x1f\x8b"));
    // Nothing packs to a null array, not to a gzip stream with empty content.
    QVERIFY(GZipArchive::gzipDeflateWithData({}).isNull());
    QVERIFY(GZipArchive::gzipInflate(plat::Device::documents() + "/missing.gz").isNull());
}

static const TestCase s_case = testCase<tst_ZipArchive>();
#include "tst_ZipArchive.moc"
