/*
 * Hires out a car in the sample app: photos are taken, damage is drawn, two people sign, and the
 * paint's colour is read from a photo. `run()` gives the device a picture of a red car and plays
 * steps written as one string. Most tests save, close and open the form again, then look at pixels
 * of a shot, since drawings and photos have no value to compare.
 */
#include "Drive.h"
#include "samples/carhire/CarHireApp.h"
#include "samples/carhire/CarPhoto.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QImage>
#include <QTest>

class tst_CarHire : public QObject
{
    Q_OBJECT

private slots:
    void takePhotos();
    void sign();
    void saveUnconfirmed();
    void colourWithoutCamera();

private:
    static inline const QColor s_paint{200, 30, 30};

    static QString shot(const QString &name) { return plat::Device::temporary() + '/' + name + ".png"; }
    // Places are given in points, and the shot has two pixels to each: (130, 268) is read at (260,
    // 536).
    static QColor pixel(const QString &name, QPoint at) { return QImage(shot(name)).pixelColor(at * 2); }
    // The camera sees a red car. The steps are parted by ";", and the screen comes to rest after each.
    static QStringList run(const QString &steps)
    {
        // The steps are split without dropping empty parts, so the whole string must not end with
        // ";", or an empty step would follow. Parts meant to be joined, such as `photos` or
        // `marks`, do end with one.
        feedDevice("pictures/car.jpg", sample::carPhoto(s_paint));
        QStringList all{"wait"};
        for (const QString &step : steps.split(';'))
            all << step.trimmed() << "advance 1000";
        return drive(sample::carhire().package, all, {"--device", plat::Device::folder()});
    }
};

void tst_CarHire::takePhotos()
{
    const plat::Bench bench;
    const QString photos = "press Save; press 확인; tap TAKE; press 카메라; tap SIDE; press 사용;";
    const QString paint = "tap SPOT; press 카메라; tap 35 809; press 사진 사용; value PAINT;";
    const QStringList answers =
        run("press Return;" + photos + paint + "press Save; close; press Return; shot " + shot("loaded"));
    // PAINT is the one value asked for. Two separators mean three parts; their numbers are left
    // open.
    QCOMPARE(answers.size(), 1);
    QCOMPARE(answers[0].count(", "), 2);
    // The paint has 170 more red than green, so asking for more than 100 leaves room for what the
    // picture loses on its way to the screen.
    for (const QPoint door : {QPoint(130, 268), QPoint(195, 508)})
        QVERIFY(pixel("loaded", door).red() > pixel("loaded", door).green() + 100);
}

void tst_CarHire::sign()
{
    const plat::Bench bench;
    const QString marks = "hold 200 300; press 툴바; press 편집; press 선; swipe 60 230 330 230; press 완료;";
    const QString pad = "press 서명하기; swipe 50 600 230 600; tap 92 475;";
    const QString screen = "tap CLERK; swipe 60 300 300 400; press 저장;";
    const QString again = "press Save; close; press Damage; shot " + shot("signed");
    QCOMPARE(run("press Damage;" + marks + pad + screen + again), QStringList());
    // The points lie on the strokes: (100, 230) on the line drawn across the car from x 60 to 330,
    // and (140, 600) on the signature from x 50 to 230. The third shows the clerk's signature,
    // written on a screen of its own, back on the form.
    for (const QPoint ink : {QPoint(100, 230), QPoint(140, 600), QPoint(321, 545)})
        QVERIFY(pixel("signed", ink).lightness() < 140);
}

// Neither the drawing nor the signature has been ended with a button of its own.
void tst_CarHire::saveUnconfirmed()
{
    const plat::Bench bench;
    const QString marks = "hold 200 300; press 툴바; press 편집; press 선; swipe 60 230 330 230;";
    const QString pad = "press 서명하기; swipe 50 600 230 600;";
    // Save is pressed with both strokes still in progress, so it must take them in by itself. The
    // form is opened anew before the shot to show that they were stored.
    QCOMPARE(run("press Damage;" + marks + pad + "press Save; close; press Damage; shot " + shot("signed")),
             QStringList());
    for (const QPoint ink : {QPoint(100, 230), QPoint(140, 600)})
        QVERIFY(pixel("signed", ink).lightness() < 140);
}

// The device has no pictures.
void tst_CarHire::colourWithoutCamera()
{
    const plat::Bench bench;
    // `run()` cannot be used here because it gives the device a photo.
    const QStringList steps{"wait", "press Return", "wait", "tap SPOT", "wait", "press 파일", "advance 600", "texts"};
    const QStringList texts = drive(sample::carhire().package, steps, {"--device", plat::Device::folder()});
    QVERIFY(texts.contains("이 기기에는 카메라가 없습니다."));
}

static const TestCase s_case = testCase<tst_CarHire>();

#include "tst_CarHire.moc"
