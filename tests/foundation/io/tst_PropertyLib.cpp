/*
 * Checks a set of "key=value" lines: how text is split into entries, how values are turned into
 * numbers and booleans, and what a saved file looks like. The file tests write into a temporary
 * folder and read the bytes back directly, so that the format itself is fixed.
 */
#include "foundation/io/FileLib.h"
#include "foundation/io/PropertyLib.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>

class tst_PropertyLib : public QObject
{
    Q_OBJECT

private slots:
    void lines();
    void values();
    void savedAndReadAgain();
    void unreadableFileIsKept();
};

void tst_PropertyLib::lines()
{
    PropertyLib set;
    // Only the first = divides a line, and blanks belong to key and value. Lines without a key or
    // without = are skipped, U+2028 ends a line too, and the later of two equal keys wins.
    set.initWithString(QStringLiteral("a=1=2\r\n b = c \r\n=x\r\nno entry\r\n\r\nk=old\u2028k=new"));
    QCOMPARE(set.getString("a"), "1=2");
    QCOMPARE(set.getString(" b "), " c ");
    QCOMPARE(set.getString("b"), "");
    QCOMPARE(set.getString(""), "");
    QCOMPARE(set.getString("k"), "new");
}

void tst_PropertyLib::values()
{
    PropertyLib set;
    set.initWithString("n=12abc\nd=-1.5\nt=abc\nyes=yes\none= -001\nzero=0\nno=no");
    // Leading digits count, so "12abc" is 12, while a text without any gives 0.
    QCOMPARE(set.getInt("n"), 12);
    QCOMPARE(set.getInt("t"), 0);
    QCOMPARE(set.getDouble("d"), -1.5);
    QCOMPARE(set.getFloat("missing"), 0.0F);
    QVERIFY(set.getBoolean("yes") && set.getBoolean("one"));
    QVERIFY(!set.getBoolean("zero") && !set.getBoolean("no") && !set.getBoolean("missing"));
}

void tst_PropertyLib::savedAndReadAgain()
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("set");
    PropertyLib set;
    // The file does not exist yet; that gives an empty set which may be saved.
    set.initWithFile(path);
    QVERIFY(set.setString("two\nlines", "z"));
    QVERIFY(set.setString({}, "a"));
    // A = or a line break in a key would be read back as a different entry, so such keys are
    // refused.
    QVERIFY(!set.setString("x", "k=ey"));
    QVERIFY(!set.setString("x", "k\ney"));
    QVERIFY(set.saveFile(path));

    QFile file(path);
    QVERIFY(file.open(QIODevice::ReadOnly));
    // Entries keep the order in which they were set, and the line break in a value is stored as
    // \x1F.
    QCOMPARE(file.readAll(), QByteArray("z=two\x1Flines\na=\n"));
    PropertyLib again;
    again.initWithFile(path);
    QCOMPARE(again.getString("z"), "two\nlines");
    QVERIFY(!again.saveFile(""));
    QVERIFY(!again.saveFile(folder.filePath("no/folder")));
}

void tst_PropertyLib::unreadableFileIsKept()
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("set");
    const QByteArray korean("name=\xB0\xA1\n"); // not UTF-8
    QVERIFY(FileLib::makeFile(path, korean));
    PropertyLib set;
    set.initWithFile(path);
    set.setString("1", "a");
    // The set refuses to save over a file it could not decode, since its entries would be lost.
    QVERIFY(!set.saveFile(path));
    QFile file(path);
    QVERIFY(file.open(QIODevice::ReadOnly));
    QCOMPARE(file.readAll(), korean);
}

static const TestCase s_case = testCase<tst_PropertyLib>();

#include "tst_PropertyLib.moc"
