/*
 * Checks how Bundle finds and reads texts, settings and pictures below one folder. The tests put
 * files into m_folder with write(), and init() makes that the current folder; the last test turns
 * to the app's own folder instead. Folder and language are state of the whole program, so
 * cleanup() sets both back. m_folder lives as long as the test object, so files written by one
 * test are still there in the next.
 */
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QTest>

using plat::Bundle;
using plat::Device;

// Texts, settings and pictures of the app's folder.
class tst_Bundle : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void textsFollowTheLanguage();
    void settingsOfEachRoom();
    void picturesAreSharp();
    void namesStayInTheirFolder();
    void ownFolderHasBothLanguages();

private:
    void write(const QString &name, const QByteArray &bytes);
    QTemporaryDir m_folder;
};

void tst_Bundle::init()
{
    Bundle::setFolder(m_folder.path());
}

void tst_Bundle::cleanup()
{
    Bundle::setFolder({});
    Device::current().language = "ko";
}

void tst_Bundle::write(const QString &name, const QByteArray &bytes)
{
    QFile file(m_folder.filePath(name));
    // The subfolder has to exist before open() can create the file. An earlier file of the same
    // name is emptied.
    QVERIFY(QDir().mkpath(QFileInfo(file).path()) && file.open(QFile::WriteOnly));
    file.write(bytes);
}

void tst_Bundle::textsFollowTheLanguage()
{
    // The remark is skipped, and the first = parts key and value, so the second one stays in the
    // text. The backslash and n in the file become a line break, while the real \r\n ends the
    // entry.
    write("texts/one.ko.properties", "# remark = no\nWrong Address = 잘못된 주소\\n다시 = 입력\r\nEmpty =\n");
    write("texts/two.ko.properties", "OK=확인");
    write("texts/one.en.properties", "Wrong Address = Wrong address");
    QCOMPARE(Bundle::text("Wrong Address"), QStringLiteral("잘못된 주소\n다시 = 입력"));
    QCOMPARE(Bundle::text("OK"), QStringLiteral("확인"));
    // A key with an empty value counts as found, so the fallback is not used.
    QCOMPARE(Bundle::text("Empty", "missing"), "");
    QCOMPARE(Bundle::text("Unknown key"), "Unknown key");
    QCOMPARE(Bundle::text("Unknown key", ""), "");
    Device::current().language = "fr"; // no texts in that language
    QCOMPARE(Bundle::text("Wrong Address"), "Wrong address");
}

void tst_Bundle::settingsOfEachRoom()
{
    // The part of the key before the dot picks the file, so both files can have a timeout of their
    // own.
    write("settings/server.properties", "timeout = 30\naddress = http://127.0.0.1/?a=b");
    write("settings/store.properties", "timeout = 5");
    QCOMPARE(Bundle::property("server.timeout").toInt(), 30);
    QCOMPARE(Bundle::property("store.timeout").toInt(), 5);
    QCOMPARE(Bundle::property("server.address").toString(), "http://127.0.0.1/?a=b");
    QVERIFY(!Bundle::property("server.missing").isValid());

    // An empty value set here still hides the one in the file until resetProperties(), and the
    // other keys keep theirs.
    Bundle::setProperty("server.address", "");
    QCOMPARE(Bundle::property("server.address"), QVariant(""));
    QCOMPARE(Bundle::property("server.timeout").toInt(), 30);
    Bundle::resetProperties();
    QCOMPARE(Bundle::property("server.address").toString(), "http://127.0.0.1/?a=b");
}

void tst_Bundle::picturesAreSharp()
{
    write("res/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='10' height='4'>"
                         "<rect width='10' height='4' fill='#ff0000'/></svg>");
    const QImage image = Bundle::image("dot");
    // At a scale of 2 the image has 20 by 8 pixels but still measures 10 by 4 in layout units.
    QCOMPARE(image.size(), QSize(10, 4) * Device::current().scale);
    QCOMPARE(image.deviceIndependentSize(), QSizeF(10, 4));
    QCOMPARE(image.pixelColor(9, 3), QColor(Qt::red));
    QVERIFY(Bundle::image("missing").isNull());
}

void tst_Bundle::namesStayInTheirFolder()
{
    write("res/books/page.html", "page");
    // This file does exist, so the empty path expected below comes from the refusal to leave res,
    // not from a missing file.
    write("settings/secret.properties", "key = 1");
    QVERIFY(Bundle::path("page", "html", "res/books").endsWith("/res/books/page.html"));
    QVERIFY(Bundle::path("books/page", "html").endsWith("/res/books/page.html"));
    QCOMPARE(Bundle::path("../settings/secret", "properties"), "");
    QCOMPARE(Bundle::path("", ""), "");
}

void tst_Bundle::ownFolderHasBothLanguages()
{
    Bundle::setFolder({});
    QCOMPARE(Bundle::text("Cancel"), QStringLiteral("취소"));
    Device::current().language = "en";
    QCOMPARE(Bundle::text("Cancel"), "Cancel");
    const QDir texts(Bundle::folder() + "/texts");
    // Each Korean file needs an English twin: one.ko.properties asks for one.en.properties.
    for (const QString &name : texts.entryList({"*.ko.properties"}))
        QVERIFY2(texts.exists(QString(name).replace(".ko.", ".en.")), qPrintable(name));
}

static const TestCase s_case = testCase<tst_Bundle>();

#include "tst_Bundle.moc"
