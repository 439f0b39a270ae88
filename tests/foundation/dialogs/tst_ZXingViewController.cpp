#include "foundation/dialogs/ZXingViewController.h"
#include "platform/drawing/Codes.h"
#include "platform/services/Cameras.h"
#include "platform/services/Sounds.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QPainter>
#include <QTest>

class tst_ZXingViewController : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void cameraRunsWhileTheScreenShows();
    void readsUnderTheFrameThenPauses();

private:
    std::unique_ptr<plat::Bench> m_pBench;
};

namespace {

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
    // Holds a function exactly while the camera runs: start() sets it and stop() empties it, so
    // the tests read it as the running state.
    std::function<void(const QImage &)> show;
};

struct Speaker : plat::Sounds
{
    std::unique_ptr<plat::Sound> open(const QByteArray &) override { return {}; }
    bool record(const QString &, int) override { return false; }
    void stopRecording() override {}
    bool listen(std::function<void(const QList<float> &)>) override { return false; }
    void stopListening() override {}
    void signal(int) override {}
};

struct Reader : ZXingViewDelegate
{
    void zxingViewController(ZXingViewController &, const QString &result) override { codes << result; }
    QStringList codes;
};

Camera &camera()
{
    // The cast holds only after init() has put a Camera into the slot.
    return static_cast<Camera &>(plat::service<plat::Cameras>());
}

QImage pictureWithCode(int top)
{
    QImage picture(720, 1280, QImage::Format_RGB32);
    picture.fill(Qt::darkGreen);
    // The code spans 240 to 480 across, the middle of 720. A top of 520 centres it in the height
    // too, as 520 + 120 = 640, while 20 leaves it near the upper edge.
    QPainter(&picture).drawImage(240, top, plat::codeImage("A-17", "QRCode", {240, 240}));
    return picture;
}

} // namespace

void tst_ZXingViewController::init()
{
    m_pBench = std::make_unique<plat::Bench>();
    plat::slot<plat::Sounds>() = std::make_unique<Speaker>();
    plat::slot<plat::Cameras>() = std::make_unique<Camera>();
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
}

void tst_ZXingViewController::cleanup()
{
    // The root goes first, while the bench is still there for the controllers that are let go.
    plat::Controller::setRoot(nullptr);
    m_pBench.reset();
}

void tst_ZXingViewController::cameraRunsWhileTheScreenShows()
{
    plat::Controller::root()->present(std::make_shared<ZXingViewController>(), true);
    m_pBench->step(1);
    QVERIFY(camera().show);
    QImage picture(1280, 720, QImage::Format_RGB32);
    picture.fill(Qt::darkGreen);
    camera().show(picture);
    QCOMPARE(m_pBench->pixel(5, 5), QColor(Qt::darkGreen));

    m_pBench->tap(&m_pBench->screen(), {195, 814}); // "Cancel"
    m_pBench->step(1);
    QVERIFY(!camera().show);
    QVERIFY(!plat::Controller::root()->presented());
}

void tst_ZXingViewController::readsUnderTheFrameThenPauses()
{
    Reader reader;
    const auto scanner = std::make_shared<ZXingViewController>();
    scanner->setZxingViewDelegate(&reader);
    plat::Controller::root()->present(scanner, true);
    m_pBench->step(1);
    const auto show = camera().show; // the camera drops it when it stops
    show(pictureWithCode(20));
    QCOMPARE(reader.codes, QStringList());
    show(pictureWithCode(520));
    // The first of these pictures already stopped the camera, so this one must not report the code
    // again.
    show(pictureWithCode(520));
    QCOMPARE(reader.codes, QStringList{"A-17"});

    // The pause ends between 1.9 and 2.1 seconds after the code was read.
    m_pBench->step(1.9);
    QVERIFY(!camera().show);
    m_pBench->step(0.2);
    QVERIFY(camera().show);
}

static const TestCase s_case = testCase<tst_ZXingViewController>();

#include "tst_ZXingViewController.moc"
