/*
 * Changes chart types by touch and checks from screenshots that they are drawn and kept. Each test
 * first makes a Phone, whose folders then serve the program and the shots, and drives the sales
 * package through a list of steps put together from named parts. drive() saves the shots under the
 * paths of shotPath(), and greenIn() later reads them by the same name and turns each into a
 * number. Two shots of the same chart are expected to give the same number.
 */
#include "Drive.h"
#include "samples/sales/SalesApp.h"
#include "support/TestCase.h"

#include <QImage>
#include <QTest>

namespace {

// A phone that speaks English.
struct Phone : plat::Bench
{
    // The bench, as the base, is built first, so the folder is already that of this phone. The
    // steps press English captions and depend on this language.
    Phone() { FileLib::makeFile(plat::Device::folder() + "/device.ini", "language=en\n"); }
};

QString shotPath(const char *name)
{
    return plat::Device::temporary() + '/' + name + ".png";
}

// Counts the pixels of a shot, above its lowest two fifths, that have the palette's second colour in any shade.
int greenIn(const char *name)
{
    // Every shot is brought to 200 by 200, whatever its shape, so the counts can be compared. The
    // loop then covers rows 0 to 119. A shot that was not saved has no height and counts 0.
    const QImage picture = QImage(shotPath(name)).scaled(200, 200);
    int green = 0;
    for (int y = 0; y < picture.height() * 3 / 5; ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb pixel = picture.pixel(x, y);
            // Shades such as 60, 180, 90 count, since 180 is above 130 and above 60. Grey and
            // white do not, as their three parts are equal.
            green += qGreen(pixel) > qBlue(pixel) + 40 && qGreen(pixel) > qRed(pixel);
        }
    }
    return green;
}

} // namespace

// A salesperson looks at the charts of a year.
class tst_SalesCharts : public QObject
{
    Q_OBJECT

private slots:
    void chosenTypeIsThereAfterANewStart();
    void listOpensItsChartScreen();
    void savedTypeOfAChartScreen();
};

void tst_SalesCharts::chosenTypeIsThereAfterANewStart()
{
    const Phone phone;
    const QStringList open{"wait", "press Revenue", "wait"};
    const QStringList menu{"tap 200 200", "tap 200 200", "advance 300"};
    const QStringList toLines{"press Type", "advance 300", "tap 180 350", "press OK", "advance 300"};
    const QStringList save{"swipe 195 430 195 370", "wait", "press Save settings", "wait"};
    // The first shot is taken before the menu opens and shows the chart as it came. The type is
    // saved only in the second visit to the menu, after a swipe that brings the entry into reach.
    QCOMPARE(drive(sample::sales().package, open + QStringList("shot " + shotPath("bars")) + menu + toLines +
                                                QStringList("shot " + shotPath("lines")) + menu + save),
             QStringList());
    // Must come before the equality below, since two missing shots would count 0 each and agree.
    QCOMPARE_GT(greenIn("lines"), 0);
    // Filled bars cover far more than thin lines. This shows that the type really changed.
    QCOMPARE_GT(greenIn("bars"), 2 * greenIn("lines"));
    const QString samePackage = plat::Device::temporary() + "/sales.apk"; // a newer one would be installed anew
    QCOMPARE(driveWith({samePackage}, open + QStringList("shot " + shotPath("again"))), QStringList());
    QCOMPARE(greenIn("again"), greenIn("lines"));
}

void tst_SalesCharts::listOpensItsChartScreen()
{
    const Phone phone;
    const QStringList out = drive(
        sample::sales().package,
        {"wait",        "press Regions", "wait",        "press Large chart", "wait",     "shot " + shotPath("large"),
         "tap 400 200", "tap 400 200",   "advance 300", "press Axes",        "wait",     "press Edit",
         "wait",        "press Cost",    "press OK",    "advance 300",       "press OK", "wait",
         "press ✕",     "wait",          "texts"});
    const QImage large(shotPath("large"));
    // The chart screen lies on its side, and the tap coordinates in the steps count on that.
    QCOMPARE_GT(large.width(), large.height());
    QCOMPARE_GT(greenIn("large"), 0);
    // The entry belongs to the list, so finding it after ✕ shows that the way back works.
    QVERIFY2(out.contains("Large chart"), qPrintable(out.join('|')));
}

void tst_SalesCharts::savedTypeOfAChartScreen()
{
    const Phone phone;
    const QStringList open{"press Large chart", "wait"}, menu{"tap 400 200", "tap 400 200", "advance 300"};
    const QStringList toLines{"press Type", "wait", "tap 407 123", "press OK", "wait", "shot " + shotPath("lines")};
    const QStringList save{"swipe 422 203 422 143", "wait", "press Save settings", "wait", "press ✕", "wait"};
    // Opens the chart screen, changes and saves the type, closes it and opens it again, all in one
    // run. The type must outlast the screen, not the program.
    const QStringList steps = open + menu + toLines + menu + save + open;
    QCOMPARE(drive(sample::sales().package,
                   QStringList{"wait", "press Regions", "wait"} + steps + QStringList("shot " + shotPath("again"))),
             QStringList());
    QCOMPARE_GT(greenIn("lines"), 0);
    QCOMPARE(greenIn("again"), greenIn("lines"));
}

static const TestCase s_case = testCase<tst_SalesCharts>();
#include "tst_SalesCharts.moc"
