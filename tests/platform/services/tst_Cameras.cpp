/*
 * Feeds the camera and the media library from files in the device's "pictures" folder and checks
 * what callers get back. A Bench comes first in each test, then the files, and then the calls to
 * the Cameras service. Picks are answered during a later bench.step(), in the order in which they
 * were made, and a null pointer means that nothing was chosen. The last test leaves the folder
 * aside and looks at the real file dialog.
 */
#include "platform/controls/Button.h"
#include "platform/drawing/Codes.h"
#include "platform/screen/Window.h"
#include "platform/services/CameraScreen.h"
#include "platform/services/Cameras.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QTest>

using plat::Cameras;

// The camera and the library that are fed from files, and the screen that takes a picture.
class tst_Cameras : public QObject
{
    Q_OBJECT

private slots:
    void nothingThere();
    void picturesInOrder();
    void cameraSeesAPicture();
    void userPhotographs();
    void libraryIsInOneLanguage();

private:
    static QString put(const QString &name, const QByteArray &bytes)
    {
        QDir(plat::Device::folder()).mkpath("pictures");
        QFile file(plat::Device::folder() + "/pictures/" + name);
        // A short write counts as a failure too, and ends the run at once, because a test with
        // half a file would fail for a misleading reason.
        if (!file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size())
            qFatal("%s cannot be written", qPrintable(name));
        return file.fileName();
    }
    // The other put() creates the folder and an empty file and returns its path; the image is then
    // saved over it in the format that its suffix names.
    static void put(const QString &name, const QImage &image) { QVERIFY(image.save(put(name, QByteArray()))); }
    static QImage filled(const QColor &colour)
    {
        QImage image(400, 300, QImage::Format_RGB32);
        image.fill(colour);
        return image;
    }
};

void tst_Cameras::nothingThere()
{
    plat::Bench bench;
    auto &cameras = plat::service<Cameras>();
    QVERIFY(!cameras.hasCamera());
    QVERIFY(!cameras.start([](const QImage &) {}));
    int answers = 0;
    // A null answer adds 1 and a real one 100, so the final 3 can only mean three null answers.
    for (const auto source : {Cameras::Camera, Cameras::Library, Cameras::Music})
        cameras.pick(source, true, [&](const Cameras::Taken *taken) { answers += taken ? 100 : 1; });
    QCOMPARE(answers, 0); // never inside the call
    bench.step();
    QCOMPARE(answers, 3);
}

void tst_Cameras::picturesInOrder()
{
    plat::Bench bench;
    put("1.png", filled(Qt::red));
    put("2.mp4", "a film");
    put("3.png", QByteArray());
    // This has the suffix of a picture but cannot be decoded, so like the empty 3.png it ends as
    // "none" and still takes up a turn.
    put("4.png", "no picture");
    put("5.mp3", "a song");
    QStringList taken;
    const auto note = [&](const Cameras::Taken *one) {
        taken << (one ? one->name + (one->video ? " film" : "") + (one->image.isNull() ? "" : " picture") : "none");
    };
    auto &cameras = plat::service<Cameras>();
    // Five picks for four usable places: 1.png, the film, two times "none", and then 1.png again,
    // as the song is no library item and the walk starts over.
    for (int i = 0; i < 5; ++i)
        cameras.pick(Cameras::Library, true, note);
    // From 1.png the walk passes the film and stops at the empty 3.png, which answers "none" to a
    // music pick too. The next music pick goes on from there and reaches 5.mp3.
    cameras.pick(Cameras::Music, false, note); // goes on behind the last one
    cameras.pick(Cameras::Music, false, note);
    cameras.pick(Cameras::Library, false, note);
    // A file that comes in between sorts right behind 1.png. The pick for films passes over it and
    // still finds 2.mp4.
    put("1b.png", filled(Qt::red));
    cameras.pick(Cameras::Films, false, note);
    bench.step();
    QCOMPARE(taken, (QStringList{"1.png picture", "2.mp4 film", "none", "none", "1.png picture", "none", "5.mp3",
                                 "1.png picture", "2.mp4 film"}));
}

void tst_Cameras::cameraSeesAPicture()
{
    plat::Bench bench;
    put("1.png", plat::codeImage("first", "QRCode", {200, 200}));
    put("2.png", plat::codeImage("second", "QRCode", {200, 200}));
    auto &cameras = plat::service<Cameras>();
    QStringList read;
    for (int i = 0; i < 2; ++i) {
        QVERIFY(cameras.start([&](const QImage &frame) {
            read << plat::readCode(frame);
            // Stopping from inside the frame callback limits each run to one frame. The next
            // start() then sees the next picture, so the codes are read in the order of the file
            // names.
            cameras.stop();
        }));
        bench.step(1);
    }
    QCOMPARE(read, (QStringList{"first", "second"}));
}

void tst_Cameras::userPhotographs()
{
    plat::Bench bench;
    put("1.png", filled(Qt::darkGreen));
    // The camera screen is presented on a root controller, so there has to be one.
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    QList<QImage> photos;
    const auto press = [&](double x) {
        plat::Controller::root()->present(
            std::make_shared<plat::CameraScreen>([&](const QImage &photo) { photos << photo; }), true);
        bench.step(1);
        // The middle of the screen shows the picture before anything is pressed, so the preview is
        // running.
        QCOMPARE(bench.pixel(195, 350), QColor(Qt::darkGreen));
        bench.tap(&bench.screen(), {x, 747});
        bench.step(1);
    };
    press(195); // the shutter
    press(30);  // "Cancel"
    QCOMPARE(photos.size(), 2);
    QCOMPARE(photos[0].size(), QSize(400, 300));
    // "Cancel" calls back as well, with a null image, which is why two photos are counted.
    QVERIFY(photos[1].isNull());
    QVERIFY(!plat::Controller::root()->presented());
    // The root is global and would otherwise outlive this test.
    plat::Controller::setRoot(nullptr);
}

void tst_Cameras::libraryIsInOneLanguage()
{
    plat::Device korean;
    korean.language = "ko";
    const plat::Bench bench(korean);
    // Has to follow the making of the bench. Without the variable, the pick opens a QFileDialog
    // under the current window.
    qunsetenv("PLAT_DEVICE"); // the user's own files
    plat::Screen::open();
    plat::service<Cameras>().pick(Cameras::Library, false, [](const Cameras::Taken *) {});
    const auto *dialog = plat::Window::current()->findChild<QFileDialog *>();
    QVERIFY(dialog);
    // The label may get its text only when events are handled, so the comparison is repeated for a
    // while.
    QTRY_COMPARE(dialog->labelText(QFileDialog::FileName), "파일 이름(&N):");
}

static const TestCase s_case = testCase<tst_Cameras>();

#include "tst_Cameras.moc"
