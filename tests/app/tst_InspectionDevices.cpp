/*
 * Runs the inspection app against devices and services that the tests supply: pictures and a
 * bluetooth list are fed as files, and m_server answers for text recognition and the video player.
 * visit() adds the steps that open a form and the options that point the app at both. Files and
 * replies must be set up before visit(), because it drives the app through all its steps before it
 * returns.
 */
#include "../widgets/device/HeldCode.h"
#include "../widgets/device/VideoPlayerScript.h"
#include "Drive.h"
#include "platform/drawing/Codes.h"
#include "platform/drawing/Drawing.h"
#include "samples/inspection/InspectionApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDirIterator>
#include <QTest>

// A technician scans a machine, reads a thermometer and watches a training video.
class tst_InspectionDevices : public QObject
{
    Q_OBJECT

private slots:
    void machine();
    void sensor();
    void training();

private:
    QStringList visit(const QString &form, const QStringList &steps) const
    {
        return drive(sample::inspection().package,
                     QStringList{"wait", "press Inspection", "wait", "press " + form, "wait"} + steps,
                     {"--device", plat::Device::folder(), "--setting", "device.annotationService=" + m_server.url("/"),
                      "--setting", "device.videoPlayerScript=" + m_server.url("/player")});
    }

    TestServer m_server;
};

void tst_InspectionDevices::machine()
{
    const plat::Bench bench;
    feedDevice("pictures/1.png", plat::png(heldBeforeCamera(plat::codeImage("P-100", "QRCode", {100, 100}))));
    // The first annotation is empty and the second has the text, so PLATE shows 400V only if the
    // app reads past the first.
    m_server.on("/v1/images:annotate", R"({"responses": [{"textAnnotations": [{}, {"description": "400V"}]}]})");
    const QStringList printed =
        visit("Machine", {"tap QR", "advance 2000", "wait", "value NAME", "value BARS", "tap READ", "wait",
                          "value PLATE", "tap LABEL", "advance 500", "answer 0"});
    QCOMPARE(printed, QStringList({"Feed pump", "P-100", "400V"}));
    // The search goes down through all subfolders, so it doesn't depend on where the label lands.
    // The label read back must give the code that was scanned.
    QDirIterator labels(plat::Device::documents(), {"P-100.png"}, QDir::Files, QDirIterator::Subdirectories);
    QVERIFY(labels.hasNext());
    QCOMPARE(plat::readCode(QImage(labels.next())), "P-100");
}

void tst_InspectionDevices::sensor()
{
    const plat::Bench bench;
    feedDevice("bluetooth.json", R"([{"name": ""},
        {"name": "Thermometer", "service": "00001809-0000-1000-8000-00805F9B34FB", "values": [
            {"id": "00002A1C-0000-1000-8000-00805F9B34FB", "uses": ["notify"], "says": ["61.5", "62.0", "63.0"]}]}])");
    const QStringList printed = visit("Sensor", {"tap LINK", "advance 500", "tap LINK", "advance 1000", "texts",
                                                 "press Thermometer", "advance 500", "value STATE", "tap MEASURE",
                                                 "advance 1200", "tap STOP", "advance 3000", "value HEAT"});
    // Just the device with the empty name may be listed as N/A.
    QCOMPARE(printed.filter("N/A").size(), 1);
    // HEAT staying at 62.0 through the 3000 ms after STOP shows that the third value, 63.0, no
    // longer gets in. The number of texts may vary, so the last two entries are counted from the
    // end.
    QCOMPARE(printed.mid(printed.size() - 2), QStringList({"Connected", "62.0"}));
}

void tst_InspectionDevices::training()
{
    const plat::Bench bench;
    m_server.on("/player", TestServer::Reply(videoPlayerScript, "text/javascript"));
    const QStringList printed =
        visit("Training", {"tap PLAY", "advance 500", "tap SKIP", "advance 500", "tap SKIP", "advance 500", "tap PAUSE",
                           "advance 500", "value POSITION", "page calls.join()", "value NO_AD", "close"});
    // Two skips bring the position to 60 of 90 s, but aren't among the recorded calls, which
    // join() separates with commas.
    QCOMPARE(printed, QStringList({"60 of 90 s", "playVideo,pauseVideo", "표시할 광고가 없습니다."}));
}

static const TestCase s_case = testCase<tst_InspectionDevices>();
#include "tst_InspectionDevices.moc"
