/*
 * Reads the last two pages of the bees book and keeps inspections in the diary, driving each
 * sample as a user would. The diary tests are about what lasts: they write a record, leave the
 * form or the whole program, and read it again. The photo test compares pixels of a screen shot
 * because a picture has no value to ask for.
 */
#include "Drive.h"
#include "platform/drawing/Drawing.h"
#include "samples/bees/Harvest.h"
#include "samples/bees/Hive.h"
#include "samples/diary/DiaryApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QTest>

// The last pages of the book about bees, and the diary of their keeper.
class tst_BeesAndDiary : public QObject
{
    Q_OBJECT

private slots:
    void hiveAndHarvest();
    void newInspectionsAreNumbered();
    void photoAndThumbnailAreKept();
};

void tst_BeesAndDiary::hiveAndHarvest()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addHive(book);
    sample::beebook::addHarvest(book);
    // The swipe from right to left turns from the hive's page to the harvest's, which is why the
    // hive has to be added to the book first.
    const QStringList steps{"wait", "tap HELLO", "swipe 330 150 60 150", "wait", "tap LISTEN", "wait", "value SAID"};
    QCOMPARE(drive(book.app().package, steps), QStringList{"The bees are content."});
}

void tst_BeesAndDiary::newInspectionsAreNumbered()
{
    const plat::Bench bench;
    const QStringList open{"wait", "press Inspections", "wait"};
    // The form opens on the record that is there already, "Apple tree". After saving, it is closed
    // and opened again, so "2" and "Meadow" come from the stored record and not from fields left
    // filled.
    QStringList steps = open + QStringList{"value HIVE", "press New", "wait", "type HIVE Meadow", "press Save", "wait"};
    steps += QStringList{"close"} + open + QStringList{"value NO", "value HIVE"};
    QCOMPARE(drive(sample::diary().package, steps), QStringList({"Apple tree", "2", "Meadow"}));
}

void tst_BeesAndDiary::photoAndThumbnailAreKept()
{
    const plat::Bench bench;
    const QString shot = plat::Device::temporary() + "/shot.png";
    QImage photo(300, 100, QImage::Format_RGB32);
    photo.fill(Qt::blue);
    feedDevice("pictures/hive.png", plat::png(photo));
    // Both runs start from this one package file, so the second can find what the first has
    // stored.
    const QString package = plat::Device::temporary() + "/diary.apk";
    FileLib::makeFile(package, sample::diary().package.file());

    const QStringList open{"wait", "press Inspections", "wait"};
    QStringList steps = open + QStringList{"tap 83 445", "wait", "tap 357 437", "wait", "answer 1", "wait"};
    steps += {"press hive.png", "wait", "tap SAVE", "wait"};
    QCOMPARE(driveWith({package, "--device", plat::Device::folder()}, steps), QStringList());
    // This run gets no device folder, so the picture cannot come from the device again; it has to
    // be the copy kept by the diary.
    QCOMPARE(driveWith({package}, open + QStringList{"shot " + shot}), QStringList());
    const QImage screen(shot); // the thumbnail is square, unlike the photo
    // The shot has two pixels to a point, so the point (195, 430) is read at pixel (390, 860).
    QCOMPARE(screen.pixelColor(QPoint(195, 430) * 2), Qt::blue);
    QCOMPARE(screen.pixelColor(QPoint(40, 520) * 2), Qt::white);
}

static const TestCase s_case = testCase<tst_BeesAndDiary>();
#include "tst_BeesAndDiary.moc"
