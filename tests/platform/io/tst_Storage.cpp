/*
 * Checks that settings, secrets and pasteboards outlast a restart, and that their files are
 * shared, repaired and protected as they should be. init() gives each test a new folder and points
 * Device at it, so the tests do not see each other's files. restart() stands in for a second run
 * of the program. Some tests also read or write the files directly, to play another window or a
 * damaged disk.
 */
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Defaults.h"
#include "platform/io/Keychain.h"
#include "platform/io/MapFile.h"
#include "platform/io/Pasteboard.h"
#include "support/TestCase.h"

#include <QClipboard>
#include <QDir>
#include <QFile>
#include <QGuiApplication>
#include <QTemporaryDir>
#include <QTest>

using plat::Defaults;
using plat::Device;
using plat::Keychain;
using plat::Pasteboard;

// What the app keeps between two runs: settings, secrets and pasteboards.
class tst_Storage : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void defaultsAreWrittenAtOnce();
    void twoWindowsShareTheDefaults();
    void damagedDefaultsAreSetAside();
    void secretsAreForTheirUserAlone();
    void namedPasteboardsStay();
    void generalPasteboardIsTheClipboard();

private:
    void restart(); // reads the files anew
    std::unique_ptr<QTemporaryDir> m_pFolder;
};

void tst_Storage::init()
{
    // The folder of the test before is deleted here with all its files.
    m_pFolder = std::make_unique<QTemporaryDir>();
    Device::setFolders(m_pFolder->filePath("Documents"), m_pFolder->filePath("Library"));
}

void tst_Storage::restart()
{
    // Turns to another library in between, so that values held in memory cannot pass for values
    // read from the files. The check below shows that the switch took effect.
    Device::setFolders({}, m_pFolder->filePath("Other"));
    QVERIFY(!Defaults::value("count").isValid());
    Device::setFolders(m_pFolder->filePath("Documents"), m_pFolder->filePath("Library"));
}

void tst_Storage::defaultsAreWrittenAtOnce()
{
    // A number and a text stand side by side in a list inside a map, to see that nested values
    // survive the file.
    const QVariantMap nested{{"APPID", "sales"}, {"ports", QVariantList{80, "443"}}};
    Defaults::set("count", 5);
    Defaults::set("app", nested);
    Defaults::set("gone", true);
    Defaults::remove("gone");
    const QVariant before = Defaults::value("count");
    restart();
    QCOMPARE(Defaults::value("count"), before); // the same type, too
    QCOMPARE(Defaults::value("count").toInt(), 5);
    QCOMPARE(Defaults::value("app").toMap().value("ports").toList().last().toString(), "443");
    QVERIFY(!Defaults::value("gone").isValid());
}

void tst_Storage::twoWindowsShareTheDefaults()
{
    Defaults::set("mine", 1);
    Defaults::set("old", 1);
    // Plays the second window, which changes the same file without Defaults taking part.
    const plat::MapFile file(Device::library() + "/defaults");
    QVariantMap values = file.read();
    values["theirs"] = 2;
    QVERIFY(file.write(values));
    QCOMPARE(Defaults::value("theirs").toInt(), 2);
    Defaults::set("mine", 3);
    Defaults::remove("old");
    // Defaults changed its own two keys and kept the foreign one. Writing out an older copy of the
    // values would have lost it.
    QCOMPARE(file.read(), QVariantMap({{"mine", 3}, {"theirs", 2}}));
}

void tst_Storage::damagedDefaultsAreSetAside()
{
    QFile file(Device::library() + "/defaults");
    QVERIFY(file.open(QFile::WriteOnly));
    file.write("not a map");
    file.close();
    QVERIFY(!Defaults::value("count").isValid());
    Defaults::set("count", 6);
    restart();
    QCOMPARE(Defaults::value("count").toInt(), 6);
    // The unreadable file is kept under another name, while a new one takes its place.
    QVERIFY(QFile::exists(Device::library() + "/defaults.damaged"));
}

void tst_Storage::secretsAreForTheirUserAlone()
{
    // The length is given because the text would otherwise end at the zero byte.
    const QByteArray secret("a\0b", 3);
    QVERIFY(Keychain::set(secret, "store", "login"));
    QVERIFY(Keychain::set("other", "store"));
    QCOMPARE(Keychain::value("store", "login"), secret);
    QCOMPARE(Keychain::value("store"), "other");
    // The two names must not simply be joined into one key, or this would find the first secret.
    QCOMPARE(Keychain::value("storelogin"), "");
    const auto others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
    const auto files = QDir(Device::library()).entryInfoList(QDir::Files);
    // Without any files the loop below would check nothing.
    QVERIFY(!files.isEmpty());
    for (const QFileInfo &file : files)
        QVERIFY2(!(file.permissions() & others), qPrintable(file.fileName()));
    QVERIFY(Keychain::remove("store", "login"));
    QCOMPARE(Keychain::value("store", "login"), "");
    QCOMPARE(Keychain::value("store"), "other");
}

void tst_Storage::namedPasteboardsStay()
{
    const QList<Pasteboard::Item> items{{{"public.utf8-plain-text", "text"}}, {{"data", QByteArray("\0\1", 2)}}};
    // Taken as a path from the library folder, this name would lead into m_pFolder itself, where
    // the last check looks for files.
    Pasteboard::setItems(items, "../hand over");
    restart();
    QCOMPARE(Pasteboard::items("../hand over"), items);
    QVERIFY(Pasteboard::items("another").isEmpty());
    QVERIFY(QDir(m_pFolder->path()).entryList(QDir::Files).isEmpty()); // a name cannot leave the folder
}

void tst_Storage::generalPasteboardIsTheClipboard()
{
    QImage image(2, 1, QImage::Format_ARGB32);
    image.fill(Qt::red);
    const QList<Pasteboard::Item> items{{{"public.utf8-plain-text", "합계"}, {"own.type", "1"}},
                                        {{"public.png", plat::png(image)}}};
    Pasteboard::setItems(items);
    QCOMPARE(QGuiApplication::clipboard()->text(), QStringLiteral("합계"));
    QCOMPARE(QGuiApplication::clipboard()->image().pixelColor(1, 0), QColor(Qt::red));
    // own.type is neither text nor image to the clipboard, yet it has to come back with the rest.
    QCOMPARE(Pasteboard::items(), items);

    QGuiApplication::clipboard()->setText("from another program");
    // Text copied elsewhere replaces both items, so nothing of the earlier list may show.
    QCOMPARE(Pasteboard::items(), QList<Pasteboard::Item>({{{"public.utf8-plain-text", "from another program"}}}));
}

static const TestCase s_case = testCase<tst_Storage>();

#include "tst_Storage.moc"
