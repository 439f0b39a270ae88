#include "platform/core/Clock.h"
#include "platform/services/OtherApps.h"
#include "support/TestCase.h"

#include <QFile>
#include <QImage>
#include <QTemporaryDir>
#include <QTest>

using plat::OtherApps;

// What the device folder says and keeps about other programs.
class tst_OtherApps : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void addressesAreOpenedAsWritten();
    void lettersAndShares();
    void desktopOpensNoPrograms_data();
    void desktopOpensNoPrograms();

private:
    QStringList calls() const;
    QTemporaryDir m_folder;
};

void tst_OtherApps::initTestCase()
{
    plat::Clock::stop();
    qputenv("PLAT_DEVICE", m_folder.path().toUtf8());
}

QStringList tst_OtherApps::calls() const
{
    QFile file(m_folder.filePath("calls.txt"));
    return file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()).split('\n') : QStringList();
}

void tst_OtherApps::addressesAreOpenedAsWritten()
{
    auto &apps = plat::service<OtherApps>();
    QVERIFY(apps.open("HTTP://Example.COM/A?b=%41"));
    QVERIFY(!apps.canOpen("cardapp://Pay"));
    QVERIFY(!apps.open("cardapp://Pay"));
    QVERIFY(!apps.canOpen("mailto"));
    QCOMPARE(calls(), QStringList({"open HTTP://Example.COM/A?b=%41", ""}));

    QFile schemes(m_folder.filePath("opens.txt"));
    QVERIFY(schemes.open(QFile::WriteOnly));
    schemes.write("tel\ncardApp\n");
    schemes.close();
    QVERIFY(apps.open("cardapp://Pay"));
    QVERIFY(!apps.canOpen("http://example.com"));
}

void tst_OtherApps::lettersAndShares()
{
    QFile::remove(m_folder.filePath("calls.txt"));
    auto &apps = plat::service<OtherApps>();
    QStringList answers;
    apps.compose({.to = {"kim@example.com"}, .subject = "합계", .text = "one\ntwo"},
                 [&](OtherApps::Sent sent) { answers << QString::number(sent); });
    apps.share({"title", QImage(4, 3, QImage::Format_RGB32)}, nullptr,
               [&](bool done) { answers << (done ? "y" : "n"); });
    QVERIFY(answers.isEmpty()); // never inside the call
    plat::Clock::step(0.1);
    QCOMPARE(answers, QStringList({"1", "y"}));
    QCOMPARE(calls(), QStringList({R"(mail {"subject":"합계","text":"one\ntwo","to":"kim@example.com"})",
                                   R"(share ["title","picture 4 x 3"])", ""}));
}

void tst_OtherApps::desktopOpensNoPrograms_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<bool>("isOpened");
    const QByteArray entry = "[Desktop Entry]\nType=Application\nExec=true\n";
    QTest::newRow("report.pdf") << QByteArray("%PDF-1.4") << true;
    QTest::newRow("list.json") << QByteArray("{}") << true;
    QTest::newRow("notes.txt") << QByteArray("notes") << true;
    QTest::newRow("report.pdf.desktop") << entry << false;
    QTest::newRow("entry") << entry << false;
    QTest::newRow("SETUP.SH") << QByteArray("true") << false;
    QTest::newRow("script") << QByteArray("#!/bin/sh\ntrue") << false;
    QTest::newRow("game.jar") << QByteArray("PK\3\4") << false;
}

void tst_OtherApps::desktopOpensNoPrograms()
{
    QFETCH(QByteArray, bytes);
    const QTemporaryDir folder;
    QVERIFY(QFile::link("/bin/true", folder.filePath("xdg-open")));
    QFile file(folder.filePath(QTest::currentDataTag()));
    QVERIFY(file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size());
    file.close();
    const QByteArray path = qgetenv("PATH"), device = qgetenv("PLAT_DEVICE");
    qputenv("PATH", folder.path().toUtf8());
    qunsetenv("PLAT_DEVICE");
    const bool isOpened = OtherApps::make()->preview(file.fileName());
    qputenv("PATH", path);
    qputenv("PLAT_DEVICE", device);
    QTEST(isOpened, "isOpened");
}

static const TestCase s_case = testCase<tst_OtherApps>();

#include "tst_OtherApps.moc"
