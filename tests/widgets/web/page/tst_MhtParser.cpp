/*
 * Feeds web archives to the parser and checks the page and pictures it writes beside them. The
 * rows cover which page is chosen, how picture addresses are turned into paths, and archives that
 * are broken or slow to search. A last test opens an archive in a folder with an app's file and
 * sees that the file stays as it is.
 */
#include "foundation/io/FileLib.h"
#include "samples/writer/Mht.h"
#include "support/TestCase.h"
#include "widgets/web/page/MhtParser.h"

#include <QDirIterator>
#include <QTemporaryDir>
#include <QTest>

class tst_MhtParser : public QObject
{
    Q_OBJECT

private slots:
    void archives_data();
    void archives();
    void archivesReplaceNoFilesOfTheApp();
};

void tst_MhtParser::archives_data()
{
    using sample::mht;
    QTest::addColumn<QByteArray>("archive");
    QTest::addColumn<QString>("page"); // "~" is the archive's folder
    QTest::addColumn<QStringList>("pictures");
    const sample::MhtPart hello{"Text/HTML; charset=utf-8", "a.htm", "안녕"};
    // The style sheet comes after the page but isn't one, so it doesn't replace it. The type in
    // mixed case is recognised too.
    QTest::newRow("the last page counts")
        << mht({{"text/html", "", "old"}, hello, {"text/css", "a.css", "p"}}) << "안녕" << QStringList();
    // All three are called x.png, so they are kept apart by folders made from their addresses,
    // without the scheme or the drive.
    QTest::newRow("one name in two folders")
        << mht({{"text/html", "", "file:///C:/a/x.png http://host/b/x.png x.png"},
                {"image/png", "file:///C:/a/x.png", "1"},
                {"image/png", "http://host/b/x.png", "2"},
                {"image/png", "x.png", "3"}})
        << "~/a/x.png ~/host/b/x.png ~/x.png" << QStringList{"a/x.png", "host/b/x.png", "x.png"};
    // The file's name really contains "%20", so the page has to write its percent sign as "%25"; a
    // plain "%20" would make it look for a space.
    QTest::newRow("a name with an escape is found by the page")
        << mht({{"text/html", "", "a%20b.png"}, {"image/png", "a%20b.png", "1"}}) << "~/a%2520b.png"
        << QStringList{"a%20b.png"};
    // The address in the page stays as it was, since no file was written that it could point to.
    QTest::newRow("a picture that leaves the folder is skipped")
        << mht({{"text/html", "", "../x.png"}, {"image/png", "../x.png", "1"}}) << "../x.png" << QStringList();
    QTest::newRow("markers in any case") << mht({hello}).replace("------=_NextPart", "------=_NEXTPART") << "안녕"
                                         << QStringList();
    // An archive that can't be read gives an empty page, and the page written earlier doesn't
    // remain.
    QTest::newRow("a boundary without quotes") << mht({hello}).replace("\"", "") << "" << QStringList();
    QTest::newRow("not ASCII") << mht({hello}) + "é"
                               << "" << QStringList();
    // "bmV3" is "new" in Base64. With "<p>new" in its place the last page can't be decoded, and
    // the one before it counts.
    QTest::newRow("a page that is not Base64")
        << mht({hello, {"text/html", "", "new"}}).replace("bmV3", "<p>new") << "안녕" << QStringList();
    QByteArray boundaries;
    // Searching the whole archive again for each of these would take far too long.
    for (int i = 0; i < 100'000; ++i)
        boundaries += "boundary=\"" + QByteArray::number(i) + "\"";
    QTest::newRow("countless boundaries end in time") << mht({hello}) + boundaries << "안녕" << QStringList();
    // With about a million equal characters in the boundary and twice as many after it, a plain
    // search would compare almost the whole boundary at each position.
    const QByteArray dashes(1 << 20, '-');
    QTest::newRow("an endless boundary ends in time")
        << mht({hello}) + "boundary=\"" + dashes + "\"" + dashes + dashes << "안녕" << QStringList();
}

void tst_MhtParser::archives()
{
    QFETCH(QByteArray, archive);
    QFETCH(QString, page);
    QFETCH(QStringList, pictures);
    const QTemporaryDir outer;
    // The archive lies one folder further in, so a picture that got out to "../" would still be
    // inside the outer folder and be found by the search below.
    const QDir folder(outer.filePath("inner"));
    folder.mkpath(".");
    FileLib::makeFile(folder.filePath("a.MHT"), archive);
    // A page of this name is already there and has to be replaced.
    FileLib::makeFile(folder.filePath("a.html"), "earlier");

    MhtParser parser;
    parser.parsingMhtFile(folder.filePath("a.MHT"));
    QCOMPARE(parser.htmlPath(), folder.filePath("a.html"));
    QFile written(parser.htmlPath());
    QVERIFY(written.open(QFile::ReadOnly));
    QCOMPARE(QString::fromUtf8(written.readAll()), page.replace('~', folder.path()));
    QStringList found;
    for (QDirIterator files(outer.path(), {"*.png"}, QDir::Files, QDirIterator::Subdirectories); files.hasNext();)
        found << folder.relativeFilePath(files.next());
    // The iterator promises no order.
    found.sort();
    QCOMPARE(found, pictures);
}

void tst_MhtParser::archivesReplaceNoFilesOfTheApp()
{
    const QTemporaryDir folder;
    const auto contentOf = [&](const char *name) {
        QFile file(folder.filePath(name));
        return file.open(QFile::ReadOnly) ? file.readAll() : "none";
    };
    FileLib::makeFile(folder.filePath("shop.db"), "records");
    const sample::MhtPart page{"text/html", "", "http://host/photo"};
    // The first two are called pictures by their type, but their names are those of other files,
    // and a beginning like that of a GIF doesn't help shop.db. The last has no ending at all and
    // is still written, since the page needs it.
    FileLib::makeFile(folder.filePath("a.mht"), sample::mht({page,
                                                             {"image/png", "shop.db", "GIF89a"},
                                                             {"image/png", "MAIN.QPM", "form"},
                                                             {"image/gif", "http://host/photo", "GIF89a"}}));
    // The second time, the page and the picture from the first time already exist, and the result
    // must be the same.
    for (int opened = 0; opened < 2; ++opened) {
        MhtParser().parsingMhtFile(folder.filePath("a.mht"));
        QCOMPARE(contentOf("shop.db"), "records");
        QCOMPARE(contentOf("MAIN.QPM"), "none");
        QCOMPARE(contentOf("host/photo"), "GIF89a");
        QCOMPARE(contentOf("a.html"), folder.filePath("host/photo").toUtf8());
    }
}

static const TestCase s_case = testCase<tst_MhtParser>();
#include "tst_MhtParser.moc"
