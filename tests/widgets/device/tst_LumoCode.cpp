/*
 * Checks that the code widget draws its value as a readable code and reads such a code back
 * through the camera. Property 203 holds the value, and shown() lets the form draw and then
 * decodes the whole screen, so the tests compare text and not pixels. A tap opens the scanner;
 * what it reads goes to OUT, and then event 1506 runs. Pictures can also come from a service,
 * which a local test server plays here.
 */
#include "DeviceForm.h"
#include "HeldCode.h"
#include "platform/drawing/Codes.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Screen.h"
#include "samples/widgets/Inputs.h"
#include "support/TestServer.h"
#include "widgets/device/code/LumoCode.h"
#include "widgets/input/InputClasses.h"

namespace {

// A QR code without a type, else a bar code.
sample::Form codeForm(const QString &type = {}, const std::function<void(sample::QRCodeAttrib &)> &design = {})
{
    // attrib points at the record inside the form, so design changes it in place before the form
    // is returned.
    sample::Form form;
    sample::QRCodeAttrib *attrib = nullptr;
    if (type.isEmpty()) {
        attrib = &form.add<sample::QRCode>("IT", {20, 100, 120, 80}).attrib;
    } else {
        auto &bars = form.add<sample::BarCode>("IT", {20, 100, 300, 80}).attrib;
        bars.barcodeType = type;
        attrib = &bars;
    }
    attrib->output = "OUT";
    if (design)
        design(*attrib);
    form.add<sample::Input>("OUT", {20, 300, 200, 60});
    // The handler reads OUT while it runs, so "text/text" in `scanned` proves that the output was
    // filled before the event.
    form.script.text = R"(var scanned = ""; on IT.1506(text) { scanned = text & "/" & OUT.value; })";
    return form;
}

// The result is empty when no code can be read, which is how the tests check for an empty picture.
QString shown(DeviceForm &form)
{
    form.bench.step();
    return plat::readCode(plat::Screen::picture());
}

QByteArray qrFile(const QString &text)
{
    // The picture is twice the 120x80 of the widget, with the same shape.
    return plat::png(plat::codeImage(text, "QRCode", {240, 160}));
}

} // namespace

class tst_LumoCode : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerDeviceClasses();
    }
    void scansWhatItMade_data();
    void scansWhatItMade();
    void startValueAndChanges();
    void handlerMayWriteAnotherValue();
    void followsTheRecord();
    void services();
    void saves_data();
    void saves();
    void disabled();
    void withoutCamera();
    void closingEndsTheScan();
};

void tst_LumoCode::scansWhatItMade_data()
{
    QTest::addColumn<QString>("type");
    QTest::addColumn<QString>("text");
    QTest::newRow("QR") << ""
                        << "펌프 7";
    QTest::newRow("code128") << "code128"
                             << "P-100";
    // The last digit is the check digit: the first twelve, weighted 1 and 3 in turn, add up to 89,
    // and 1 more makes 90.
    QTest::newRow("ean13") << "ean13"
                           << "4006381333931";
    QTest::newRow("a name that only the service has") << "interleaved2of5"
                                                      << "12345678";
}

void tst_LumoCode::scansWhatItMade()
{
    QFETCH(QString, type);
    QFETCH(QString, text);
    DeviceForm form(codeForm(type));
    form.set(203, text);
    QCOMPARE(shown(form), text);
    // The widget is photographed before its value is emptied, so the camera sees the code it has
    // just drawn. A picture 300 wide and 80 high lands at 150, 560 in a frame of 600x1200.
    feedDevice("pictures/1.png", plat::png(heldBeforeCamera(plat::Screen::picture(form.it().getAtomView()))));
    form.set(203, QString(""));
    form.tap();
    form.bench.step(3);
    QCOMPARE(form.value("scanned"), text + '/' + text);
    // The scan fills the output widget and leaves the code widget's own value empty.
    QCOMPARE(form.text("IT"), "");
}

void tst_LumoCode::startValueAndChanges()
{
    DeviceForm form(codeForm({}, [](auto &attrib) {
        attrib.functionKind = 1;
        // No widget has this name, so the name itself becomes the text of the code. It can be read
        // as 203 but is not the widget's content.
        attrib.input = "no widget";
    }));
    QCOMPARE(shown(form), "no widget");
    QCOMPARE(form.run(203).toStringX(), "no widget");
    QCOMPARE(form.text("IT"), "");
    form.set(203, QString("one"));
    form.set(203, QString("one"));
    // Neither the start value nor the repeated "one" raises 98; only the real change does.
    QCOMPARE(form.raisedCount(98), 1);
    QCOMPARE(form.text("IT"), "one");
}

void tst_LumoCode::handlerMayWriteAnotherValue()
{
    sample::Form described = codeForm();
    // The inner write raises 98 again, and the comparison with "old" stops it there. When the
    // outer write resumes, it must not put "old" back into the content or the picture.
    described.script.text += "on IT.98() { if (IT.203 == \"old\") { IT.203 = \"new\"; } }";
    DeviceForm form(std::move(described));
    form.set(203, QString("old"));
    QCOMPARE(form.text("IT"), "new");
    QCOMPARE(shown(form), "new");
}

void tst_LumoCode::followsTheRecord()
{
    sample::Form described;
    described.data.tie(described.add<sample::QRCode>("IT", {20, 100, 120, 120}), {"MACHINE", "CODE"});
    DeviceForm form(std::move(described));
    auto *code = form.find<LumoCode>("IT");
    // The qualified call runs the version of Touch itself, without virtual dispatch, and refresh()
    // then brings the picture up to date.
    code->Touch::setContentString("loaded", false); // as a load fills the field
    code->refresh();
    QCOMPARE(shown(form), "loaded");
    code->clearContent(true, false);
    QCOMPARE(shown(form), "");
    // Loading and clearing are not changes made by the user or a script, so neither raises 98.
    QCOMPARE(form.raisedCount(98), 0);
}

void tst_LumoCode::services()
{
    TestServer server;
    server.on("/*", [](const TestServer::Request &request) {
        const QString text = request.value("chl");
        // The failure carries a readable picture too, so only the status 500 tells the widget to
        // show nothing.
        return text == "bad" ? TestServer::Reply::failure(500, qrFile(text))
                             : TestServer::Reply(qrFile(text)).late(text == "slow" ? 0.2 : 0);
    });
    plat::Bundle::setProperty("device.chartService", server.url("/"));
    {
        DeviceForm form(codeForm());
        // This reply comes 0.2 seconds late, after the one for the next value, and must not
        // replace the newer picture.
        form.set(203, QString("slow"));
        form.set(203, QString("a b&c"));
        form.bench.settle();
        QCOMPARE(shown(form), "a b&c");
        form.set(203, QString("bad"));
        form.bench.settle();
        QCOMPARE(shown(form), "");
        // The size asked for is the widget's own, 120x80.
        QCOMPARE(server.last().address, "/chart?cht=qr&chs=120x80&chl=bad");
    }
    DeviceForm form(codeForm("code39"));
    // The address is set after the form has opened and is still used, so it is looked up when a
    // picture is needed.
    plat::Bundle::setProperty("device.barCodeService", server.url("/bars"));
    form.set(203, QString("1+1"));
    form.bench.settle();
    // A plain + in a query can be read as a space, so it has to travel as %2B.
    QCOMPARE(server.last().address, "/bars?bcid=code39&text=1%2B1");
}

void tst_LumoCode::saves_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("path");
    QTest::addColumn<QByteArray>("start");
    // The ending counts in any case, and the two bytes are the start of a PNG file.
    QTest::newRow("PNG") << "a"
                         << "photos/code.Png" << QByteArray("\x89P");
    QTest::newRow("JPEG for all else") << "a"
                                       << "photos/code.gif" << QByteArray("\xff\xd8");
    QTest::newRow("no ending") << "a"
                               << "photos/code" << QByteArray();
    QTest::newRow("no picture") << ""
                                << "code.png" << QByteArray();
    // Three steps up from app/assets/model_archive lead to the apps folder itself, outside this
    // app.
    QTest::newRow("out of the app") << "a"
                                    << "../../../code.png" << QByteArray();
}

void tst_LumoCode::saves()
{
    QFETCH(QString, text);
    QFETCH(QString, path);
    QFETCH(QByteArray, start);
    DeviceForm form(codeForm());
    form.set(203, text);
    // An empty start means that the action must answer 0 and that no file content is found at the
    // path.
    QCOMPARE(form.run(245, {1134, path}).toInt(), int(!start.isEmpty()));
    QCOMPARE(contentsOf(form.folder() + '/' + path).left(2), start);
}

void tst_LumoCode::disabled()
{
    DeviceForm form(codeForm({}, [](auto &attrib) { attrib.flags = sample::Attrib::Disabled; }));
    form.tap();
    QVERIFY(!form.presented());
}

void tst_LumoCode::withoutCamera()
{
    DeviceForm form(codeForm());
    form.tap();
    QVERIFY(!form.presented());
}

void tst_LumoCode::closingEndsTheScan()
{
    DeviceForm form(codeForm());
    feedDevice("pictures/1.png", ""); // the device has a camera
    form.tap();
    QVERIFY(form.presented());
    form.document->closeModel();
    QVERIFY(!form.presented());
}

static const TestCase s_case = testCase<tst_LumoCode>();
#include "tst_LumoCode.moc"
