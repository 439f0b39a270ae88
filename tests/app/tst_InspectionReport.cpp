/*
 * Runs the inspection app through scripted steps and compares the lines it prints with what
 * timing, recording, exporting and downloading should leave in the form. visit() prefixes each
 * script with the way from the menu to the report and hands every run the same device folder, so
 * what one visit saves can be looked up by the next. One server serves all the tests, and its
 * address is built into the package.
 */
#include "Drive.h"
#include "samples/inspection/InspectionApp.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "support/Tone.h"

#include <QTest>

// A technician times the work and writes a report with a voice note and an attachment.
class tst_InspectionReport : public QObject
{
    Q_OBJECT

private slots:
    void clocks();
    void filesComeBack();
    void manual();

private:
    QStringList visit(const QStringList &steps) const
    {
        const QString package = plat::Device::temporary() + "/inspection.apk";
        // The first visit writes the package and a later one in the same folder finds it, so the
        // app does not change between two runs that share data.
        if (!FileLib::exists(package))
            FileLib::makeFile(package, sample::inspection(m_server.url()).package.file());
        return driveWith({package, "--device", plat::Device::folder()},
                         QStringList{"wait", "press Inspection", "wait", "press Report", "wait"} + steps);
    }

    TestServer m_server;
};

void tst_InspectionReport::clocks()
{
    const plat::Bench bench;
    // No alert is up after 9000 ms, but one is after 10500. PAUSE without START leaves the 12 in
    // MINUTES alone, while 61000 ms between the two count as 61 / 60 = 1 whole minute.
    const QStringList printed = visit({"tap COOL", "advance 9000", "alert", "advance 1500", "alert", "answer 0", "wait",
                                       "tap PAUSE", "wait", "value MINUTES", // nothing was measured
                                       "tap START", "advance 61000", "tap PAUSE", "wait", "value MINUTES"});
    QCOMPARE(printed.size(), 4);
    QCOMPARE(printed[0], "none");
    QVERIFY(printed[1].contains("The machine has cooled down."));
    QCOMPARE(printed[2], "12");
    QCOMPARE(printed[3].toInt(), 1);
}

void tst_InspectionReport::filesComeBack()
{
    const plat::Bench bench;
    // The recorder takes its sound from this file, so it must be there before the visit starts.
    writeTone(plat::Device::folder() + "/microphone.wav", 3);
    QCOMPARE(visit({"tap VOICE", "answer 1", "advance 2000", "tap VOICE", "advance 2500", "tap FILE", "wait",
                    "press checklist.txt", "wait", "value FILENAME", "tap SAVE", "wait"}),
             QStringList{"checklist.txt"});
    // This is a new run, so the attachment and the clip can only come from what SAVE stored.
    const QStringList printed =
        visit({"tap EXPORT", "wait", "tap FILE", "wait", "answer 0", "wait", "tap VOICE", "wait", "texts"});
    QCOMPARE(contentsOf(FileLib::getDocumentsDirectory() + "/download/checklist.txt"),
             sample::inspection().package.files["checklist.txt"]);
    QVERIFY(deviceCalls().contains("preview "));
    QVERIFY2(printed.contains("0:02"), qPrintable(printed.join(u' '))); // the length of the clip
}

void tst_InspectionReport::manual()
{
    const plat::Bench bench;
    m_server.on("/manual.txt", TestServer::Reply::failure(404));
    // 취소 is "Cancel": giving up after the failed download must leave no file name behind.
    QCOMPARE(visit({"tap MANUAL", "wait", "press 취소", "wait", "value FILENAME"}), QStringList{""});
    m_server.on("/manual.txt", "Oil it.");
    QCOMPARE(visit({"tap MANUAL", "wait", "value FILENAME"}), QStringList{"manual.txt"});
}

static const TestCase s_case = testCase<tst_InspectionReport>();
#include "tst_InspectionReport.moc"
