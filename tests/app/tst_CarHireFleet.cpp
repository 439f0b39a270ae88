/*
 * Looks through the car hire's fleet, changes a car's photo, and lets a script fetch a file from a
 * server and send it back. The first two tests judge pictures by the colour of a shot at the car's
 * door, using `shows()`. The third needs no sample app: it builds a form with one field whose
 * script does the work, and checks the result at the server.
 */
#include "Drive.h"
#include "samples/carhire/CarHireApp.h"
#include "samples/carhire/CarPhoto.h"
#include "samples/writer/Layout.h"
#include "support/DeviceFiles.h"
#include "support/FileServer.h"
#include "support/TestCase.h"

#include <QImage>
#include <QTest>

class tst_CarHireFleet : public QObject
{
    Q_OBJECT

private slots:
    void lookAtPhotos();
    void pickSaveAndLoad();
    void scriptsReachTheFileServer();

private:
    static QString shot(const QString &name) { return plat::Device::temporary() + '/' + name + ".png"; }
    // Whether the car whose door is at that place, in points, has about this colour.
    static bool shows(const QString &name, QPoint at, const QColor &paint)
    {
        // The differences of red, green and blue are added up, and the sum must stay below 30.
        // Against 245, 245, 245 a pixel of 240, 240, 240 is 15 off and passes; one that is 10 off
        // in each colour reaches 30 and fails. The place is in points, hence times 2.
        const QColor pixel = QImage(shot(name)).pixelColor(at * 2);
        return qAbs(pixel.red() - paint.red()) + qAbs(pixel.green() - paint.green()) +
                   qAbs(pixel.blue() - paint.blue()) <
               30;
    }
};

void tst_CarHireFleet::lookAtPhotos()
{
    const plat::Bench bench;
    // Each shot is taken after time has been given for the picture to settle; taken during the
    // swipe, it would show parts of two photos.
    const QStringList steps{"wait",
                            "press Fleet",
                            "wait",
                            "press 더보기",
                            "advance 1000",
                            "shot " + shot("fourth"),
                            "swipe 300 400 60 400",
                            "advance 2000",
                            "shot " + shot("fifth"),
                            "tap 367 40",
                            "wait",
                            "press Previous",
                            "wait",
                            "value CLIP"};
    QCOMPARE(drive(sample::carhire().package, steps), QStringList{"Waits for new tyres"});
    QVERIFY(shows("fourth", {195, 430}, {245, 245, 245}));
    QVERIFY(shows("fifth", {195, 430}, {40, 80, 170}));
}

void tst_CarHireFleet::pickSaveAndLoad()
{
    const plat::Bench bench;
    const QColor paint(150, 40, 160);
    feedDevice("pictures/van.jpg", sample::carPhoto(paint));
    // The way to the van is walked twice. The first time its photo is picked and saved, the second
    // time the form has been closed in between, so the shot shows the stored picture and not the
    // one just chosen.
    const QStringList toTheVan{"press Fleet", "wait", "press Previous", "wait"};
    QStringList steps{"wait"};
    steps << toTheVan << QStringList{"tap 118 260", "wait", "press Save", "wait", "close", "wait"};
    steps << toTheVan << "shot " + shot("van");
    QCOMPARE(drive(sample::carhire().package, steps, {"--device", plat::Device::folder()}), QStringList());
    QVERIFY(shows("van", {195, 362}, paint));
}

void tst_CarHireFleet::scriptsReachTheFileServer()
{
    const plat::Bench bench;
    TestServer server;
    FileServer files(server);
    // The space, "&" and "#" all have a meaning in an address. Sent as they are, "#" would cut off
    // the end of the name, so the file is found only if the name is escaped.
    files.put("rules/a&b #1.txt", "Return it full");

    sample::Form form("Files");
    sample::addField(form, "Sent", "SENT", {130, 90, 200, 50});
    // Opening the form starts the download into "got"; event 96 then sends the local copy back
    // under another name. `arg()` fills both places marked %1 with the server's address.
    form.script.text = QString("on open() { openServerFile(1009, \"%1\", \"rules/a&b #1.txt\", \"got\"); }"
                               "on 96() { SENT.value = UploadFile(1009, \"%1\", \"back/c.txt\", \"got/a&b #1.txt\"); }")
                           .arg(server.url());
    sample::Package package{.id = "files", .name = "Files", .startForm = "Files"};
    package.add("Files", form);
    // No step asks for a value, so an answer here would be unexpected. The proof is the text that
    // has made the round trip to "back/c.txt".
    QVERIFY(drive(package, {"wait", "wait"}).isEmpty());
    QCOMPARE(files.file("back/c.txt"), "Return it full");
}

static const TestCase s_case = testCase<tst_CarHireFleet>();

#include "tst_CarHireFleet.moc"
