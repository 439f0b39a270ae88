/*
 * Checks how picture and film addresses are translated between a stored record and the editor's
 * page, and when a further file is refused. forPage turns stored addresses into ones the page can
 * load; forRecord goes the other way and uploads, through a callback, the files that add() took
 * in. One EditorSources object carries those files from add() to forRecord and refusal, so the
 * order of calls matters.
 */
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/web/editor/EditorSources.h"

#include <QRegularExpression>
#include <QTest>

class tst_EditorSources : public QObject
{
    Q_OBJECT

private slots:
    void forPage_data();
    void forPage();
    void forRecord();
    void limits_data();
    void limits();

private:
    static QString html(const QStringList &sources)
    {
        QString text;
        for (const QString &source : sources)
            text += "<img src=\"" + source + "\">";
        return text;
    }
};

void tst_EditorSources::forPage_data()
{
    QTest::addColumn<QStringList>("stored");
    QTest::addColumn<QStringList>("shown");
    QTest::newRow("a picture") << QStringList{"../Download.do?a=b&amp;FileName=/1.jpg"}
                               << QStringList{"http://app/ups/Download.do?a=b&FileName=/1.jpg"};
    // A film goes to another service, with its ending in small letters as the mime value, though
    // the file name keeps its capitals.
    QTest::newRow("a film") << QStringList{"../Download.do?FileName=/1.MOV"}
                            << QStringList{"http://app/ups/DownloadSimple.do?mime=mov&filename=/1.MOV"};
    // Replacing the text "a.png" throughout would hit the first address twice and also spoil the
    // far one, which ends in the same letters.
    QTest::newRow("twice, and as a piece of another")
        << QStringList{"a.png", "a.png", "https://far/a.png"}
        << QStringList{"http://app/ups/a.png", "http://app/ups/a.png", "https://far/a.png"};
    const QStringList whole{"http://app/ups/a.png", "data:image/png;base64,AAAA", "file:///x/a.png", "ab"};
    QTest::newRow("what needs no server stays") << whole << whole;
}

void tst_EditorSources::forPage()
{
    QFETCH(QStringList, stored);
    QFETCH(QStringList, shown);
    QCOMPARE(EditorSources::forPage(html(stored), "http://app"), html(shown));
}

void tst_EditorSources::forRecord()
{
    const plat::Bench bench;
    EditorSources sources;
    const QString photo = sources.add("/x/it's.png", "photo");
    const QString film = sources.add("/x/b.mp4", "film");
    const QString failing = sources.add("/x/c.png", "failing");
    QMap<QByteArray, QString> names;
    int uploads = 0;
    // The callback reports failure for one file by its bytes, and the names are kept by bytes, so
    // that each generated name can be looked up below.
    const auto save = [&] {
        return sources.forRecord(html({failing, photo, film, photo, "file:///etc/passwd", "http://app/ups/d"}),
                                 "http://app", [&](const QString &name, const QByteArray &bytes) {
                                     names[bytes] = name;
                                     ++uploads;
                                     return bytes != "failing";
                                 });
    };
    const QString saved = save();
    // Three files make three uploads although the photo stands in the text twice.
    QCOMPARE(uploads, 3);
    QCOMPARE(save(), saved);
    QCOMPARE(uploads, 4); // only the one that had failed is tried again
    // The uploaded name is made of digits, not taken from "it's.png", and a picture ends in .jpg
    // whatever it was called before.
    QVERIFY(names["photo"].contains(QRegularExpression("^/\\d+\\.jpg$")));
    QVERIFY(names["film"].endsWith(".mp4"));
    const QString at = "../Download.do?ServiceName=WebDHtmlEditAtom&FileName=";
    // The failed file keeps its page address, so a later save can find it again. A local address
    // that didn't come from add() stays as it is and isn't uploaded, and the server's own address
    // becomes relative again.
    QCOMPARE(saved, html({failing, at + names["photo"], at + names["film"], at + names["photo"], "file:///etc/passwd",
                          "../d"}));
}

void tst_EditorSources::limits_data()
{
    QTest::addColumn<QList<int>>("limits");
    QTest::addColumn<int>("inserted"); // of 600 KB each
    QTest::addColumn<int>("bytes");
    QTest::addColumn<QString>("refusal");
    // The limits are KB for one file, number of files and MB for all together. 1023 bytes pass a
    // limit of 0 KB and 1024 don't, as if counted in whole KB.
    QTest::newRow("a stored 0 takes a first small file") << QList{0, 0, 0} << 0 << 1023 << "";
    QTest::newRow("too large") << QList{0, 0, 0} << 0 << 1024 << "0 KB";
    // A limit of -1 KB lets a file of 5000 bytes pass.
    QTest::newRow("the second of two") << QList{-1, 2, 9} << 1 << 5000 << "";
    QTest::newRow("the third of two") << QList{9, 2, 9} << 2 << 1 << "2 files";
    // 425 KB are within the 600 KB for one file, but 600 + 425 = 1025 KB exceed 1 MB by one.
    QTest::newRow("too large together") << QList{600, 9, 1} << 1 << 425 * 1024 << "1 MB";
}

void tst_EditorSources::limits()
{
    QFETCH(QList<int>, limits);
    QFETCH(int, inserted);
    QFETCH(int, bytes);
    QFETCH(QString, refusal);
    const plat::Bench bench({.language = "en"});
    EditorSources sources;
    // A picture from the server doesn't count as inserted: if it did, "the second of two" would
    // already be the third and be refused.
    QStringList inPage{"http://app/ups/stored.png"};
    for (int i = 0; i < inserted; ++i)
        inPage << sources.add(QString("/x/%1.png").arg(i), QByteArray(600 * 1024, 'x'));
    const QString said = sources.refusal(html(inPage), bytes, {limits[0], limits[1], limits[2]});
    // Every text contains an empty one, so the check below proves nothing where no refusal is
    // expected; this one does.
    QCOMPARE(said.isEmpty(), refusal.isEmpty());
    QVERIFY(said.contains(refusal));
}

static const TestCase s_case = testCase<tst_EditorSources>();
#include "tst_EditorSources.moc"
