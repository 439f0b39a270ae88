/*
 * Checks that the scanner screen holds the camera exactly as long as it is shown. The test puts
 * its own camera and sound services into the platform's slots, presents the screen over a plain
 * root controller, sends one picture through the callback that the screen handed over, and leaves
 * by the Cancel button.
 */
#include "foundation/ZXingViewController.h"
#include "platform/Cameras.h"
#include "platform/Sounds.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_ZXingViewController : public QObject
{
    Q_OBJECT

private slots:
    void cameraRunsWhileTheScreenShows();
};

namespace {

// Remembers the callback given to start() and forgets it in stop(), so show tells whether the
// camera runs and also lets the test deliver a frame.
struct Camera : plat::Cameras
{
    bool hasCamera() override { return true; }
    void pick(Source, bool, std::function<void(const Taken *)>) override {}
    bool start(std::function<void(const QImage &)> frame, bool) override
    {
        show = frame;
        return true;
    }
    void stop() override { show = nullptr; }
    void setTorch(bool) override {}
    bool keep(const QImage &) override { return true; }
    std::function<void(const QImage &)> show;
};

// Refuses recording and listening and opens no sound, so the test needs no audio device.
struct Speaker : plat::Sounds
{
    std::unique_ptr<plat::Sound> open(const QByteArray &) override { return {}; }
    bool record(const QString &, int) override { return false; }
    void stopRecording() override {}
    bool listen(std::function<void(const QList<float> &)>) override { return false; }
    void stopListening() override {}
    void signal(int) override {}
};

} // namespace

void tst_ZXingViewController::cameraRunsWhileTheScreenShows()
{
    plat::Bench bench;
    // Both services must be in their slots before the screen is presented, since it starts the
    // camera when it appears.
    plat::slot<plat::Sounds>() = std::make_unique<Speaker>();
    plat::slot<plat::Cameras>() = std::make_unique<Camera>();
    const auto &camera = static_cast<Camera &>(plat::service<plat::Cameras>());
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    plat::Controller::root()->present(std::make_shared<ZXingViewController>(), true);
    bench.step(1);
    QVERIFY(camera.show);
    QImage picture(1280, 720, QImage::Format_RGB32);
    picture.fill(Qt::darkGreen);
    camera.show(picture);
    // The point lies close to the corner, so the preview has to reach the edge of the screen.
    QCOMPARE(bench.pixel(5, 5), QColor(Qt::darkGreen));

    bench.tap(&bench.screen(), {195, 814}); // "Cancel"
    bench.step(1);
    QVERIFY(!camera.show);
    QVERIFY(!plat::Controller::root()->presented());
    plat::Controller::setRoot(nullptr);
}

static const TestCase s_case = testCase<tst_ZXingViewController>();

#include "tst_ZXingViewController.moc"
