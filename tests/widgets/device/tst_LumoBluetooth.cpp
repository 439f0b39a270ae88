/*
 * Links the Bluetooth widget to a second widget, to a bare plat::Bluetooth and to a simulated
 * device, and checks the messages, values and events that follow. linkForm puts "IT" and "PEER" on
 * one form, and connectIt scans and picks from the list of what was found. Action 2027 sends the
 * text of SAID, between widgets as chunks followed by the marker "EOM", and 2028 asks for a
 * device's notifications. The script gathers the link states in `ends` and the traffic in `news`,
 * so the tests can compare order as well as content.
 */
#include "DeviceForm.h"
#include "platform/core/Turn.h"
#include "samples/widgets/Inputs.h"
#include "widgets/device/link/BTPeripheralViewController.h"
#include "widgets/device/link/LumoBluetooth.h"
#include "widgets/input/InputClasses.h"

namespace {

const QString service = "0000AB00-0000-1000-8000-00805F9B34FB";
// Each 0 becomes a 1, which gives 1111AB11-1111-1111-8111-11815F9B34FB. A peer writes to this id
// to reach the widget.
const QString receiver = QString(service).replace('0', '1');
const QString command = "6E400002-B5A3-F393-E0A9-E50E24DCCA9E";

// "PEER" sends what stands in "SAID"; "IT" puts messages into "HEARD", and a device's values into "VALUE".
sample::Form linkForm(int protocol, const QString &uuid = service, const QString &script = {})
{
    sample::Form form;
    if (protocol == sample::LumoBluetoothAttrib::AnyDevice)
        form.versions["__BluetoothAttrib"] = 100;
    int top = 0;
    // The running top puts IT at 100, PEER at 200 and the three inputs at 300, 400 and 500, so no
    // two widgets overlap. hiddenIconTakesNoTap relies on the place of IT.
    for (const char *name : {"IT", "PEER"}) {
        auto &link = form.add<sample::LumoBluetooth>(name, {0, top += 100, 80, 80}).attrib;
        link.protocol = protocol;
        // PEER keeps the full service id, so a test can give IT another spelling, or a wrong one,
        // alone.
        link.uuid = link.name == "IT" ? uuid : service;
        link.input = "SAID";
        link.output = "HEARD";
        link.notified = "VALUE";
    }
    for (const char *name : {"SAID", "HEARD", "VALUE"})
        form.add<sample::Input>(name, {0, top += 100, 200, 60});
    // The extra script runs inside the handler of 1515, after the state has been noted, so it acts
    // while the widget is still reporting the change.
    form.script.text = "var ends = \"\"; on IT.1515(isOn) { ends = ends & isOn; " + script +
                       " }"
                       "var news = \"\"; on IT.1511() { news = news & HEARD.value & VALUE.value; }"
                       "on PEER.1513() { news = news & \"sent \"; } on IT.1513() { news = news & \"sent \"; }";
    return form;
}

// Scans, and picks the first device.
void connectIt(DeviceForm &form, const std::function<void()> &beforeChoice = {})
{
    // The first tap starts the scan and the second shows the list, with a step between them in
    // which devices can be found. A failed QVERIFY here returns from this helper only, and the
    // calling test goes on.
    form.tap();
    form.bench.step(1);
    form.tap();
    form.bench.step(1);
    auto *list = dynamic_cast<BTPeripheralViewController *>(form.presented());
    QVERIFY(list);
    if (beforeChoice)
        beforeChoice();
    list->selectTableViewRow(0);
    list->backKeyPressed();
    form.bench.step(1);
}

bool isConnected(const DeviceForm &form, const QString &name = "IT")
{
    return form.find<LumoBluetooth>(name)->connection();
}

void feedDevice()
{
    feedDevice("bluetooth.json", QString(R"([{"service": "%1", "values": [{"id": "%2", "uses": ["read", "write"]},
        {"id": "00002A1C-0000-1000-8000-00805F9B34FB", "uses": ["notify"], "says": ["20", "21", "22"]}]}])")
                                     .arg(service, command)
                                     .toUtf8());
}

} // namespace

class tst_LumoBluetooth : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerDeviceClasses();
    }
    void message_data();
    void message();
    void waitingTextFollowsTheMarker();
    void device();
    void failedConnection();
    void scriptEndsTheConnection();
    void hiddenIconTakesNoTap();
    void noScan_data();
    void noScan();
};

void tst_LumoBluetooth::message_data()
{
    QTest::addColumn<QString>("said");
    QTest::addColumn<QString>("heard");
    const QString korean = QString("펌프 점검 ").repeated(12).trimmed();
    QTest::newRow("one whole chunk") << QString(20, 'a') << QString(20, 'a');
    // A chunk takes 20 bytes, so this text makes three, and the marker may leave only after the
    // last of them.
    QTest::newRow("the marker waits for the queue") << QString(60, 'a') << QString(60, 'a');
    // In UTF-8 the text has 167 bytes, 14 for each repeat less the trimmed space. The second chunk
    // ends after byte 40, two bytes into a three-byte letter, so the receiver must join the chunks
    // before it decodes them.
    QTest::newRow("chunks wait, and cut letters") << korean << korean;
    // The text is cut after 20 letters, so "EOM" travels as a chunk of its own and ends the
    // message early.
    QTest::newRow("a last chunk is taken for the marker") << QString(20, 'a') + "EOM" << QString(20, 'a');
    QTest::newRow("an empty text is no message") << ""
                                                 << "before";
}

void tst_LumoBluetooth::message()
{
    QFETCH(QString, said);
    QFETCH(QString, heard);
    // The short lower-case form must match the full service id that PEER offers.
    DeviceForm form(linkForm(0, "ab00"));
    form.it("HEARD").setContentString("before", false);
    form.it("SAID").setContentString(said, false);
    // The text is sent before there is a link, so it has to wait until connectIt has made one.
    form.run(2027, {0}, "PEER");
    connectIt(form);
    QCOMPARE(form.value("ends"), "1");
    QCOMPARE(form.text("HEARD"), heard);
    QCOMPARE(form.value("news"), said.isEmpty() ? "" : "sent " + heard);

    form.it("SAID").setContentString("again", false);
    form.run(2027, {0}, "PEER");
    form.bench.step(1);
    // An empty text did not use up the connection's one message, so in that row "again" still
    // arrives.
    QCOMPARE(form.text("HEARD"), said.isEmpty() ? "again" : heard); // one for each connection
    form.tap();
    QVERIFY(!isConnected(form));
}

void tst_LumoBluetooth::waitingTextFollowsTheMarker()
{
    DeviceForm form(linkForm(0));
    form.run(2027, {0});
    const auto other = plat::Bluetooth::make();
    QString peer;
    QByteArrayList values;
    // The found device is linked at once and its id kept, since the write further down needs it.
    other->onFound = [&](const QString &id, const QString &, int) { other->link(peer = id, true); };
    other->onLink = [&](const QString &id, bool) { other->watch(id, service, true); };
    other->onValue = [&](const QString &, const QString &, const QByteArray &bytes) { values << bytes.left(4); };
    other->scan(true, {service});
    form.bench.step(1);
    // There is no step between the two sends, so "next" is queued while the first text is still on
    // its way.
    for (const QString &text : {QString(41, 'a'), QString("next")}) {
        form.it("SAID").setContentString(text, false);
        form.run(2027, {0});
    }
    form.bench.step(1);
    // The 41 letters travel as 20, 20 and 1, and the handler keeps four bytes of each: "aaaa",
    // "aaaa", "a". The first marker must come before "next", or the receiver would join the two
    // texts.
    QCOMPARE(values, QByteArrayList({"aaaa", "aaaa", "a", "EOM", "next", "EOM"}));

    other->write(peer, receiver, "written", true);
    form.bench.step(1);
    QCOMPARE(form.text("HEARD"), "written");
    QVERIFY(isConnected(form));
}

void tst_LumoBluetooth::device()
{
    DeviceForm form(linkForm(3));
    feedDevice();
    form.run(2028, {QString("2A1C"), true}); // before there is a service
    connectIt(form);
    form.it("SAID").setContentString("reset", false);
    form.run(2027, {command.toLower()});
    // The two spellings of the id lead to one write, as the single "sent " in `news` shows as
    // well.
    form.run(2027, {command});
    form.bench.step(1);
    QCOMPARE(deviceCalls().count("bluetooth " + command + " reset"), 1);
    QCOMPARE(form.text("VALUE"), ""); // what is read back is no value
    QCOMPARE(form.value("news"), "sent ");

    form.run(2028, {QString("2A1C"), true});
    // In this time the device says 20 and 21. The 22 would fall into the two seconds after
    // close(), which must not let it through.
    form.bench.step(1.5);
    QCOMPARE(form.text("VALUE"), "21");
    QCOMPARE(form.value("news"), "sent 2021");
    form.it().close();
    form.bench.step(2);
    QCOMPARE(form.text("VALUE"), "21");
}

void tst_LumoBluetooth::failedConnection()
{
    DeviceForm form(linkForm(0));
    form.run(2027, {0}, "PEER");
    // PEER is already listed when it closes, so the choice is still possible but the connection
    // fails and 1515 reports 0.
    connectIt(form, [&] {
        const plat::Turn turn;
        form.it("PEER").close();
    });
    QCOMPARE(form.value("ends"), "0");
    QVERIFY(!isConnected(form));
}

void tst_LumoBluetooth::scriptEndsTheConnection()
{
    DeviceForm form(linkForm(3, service, "IT.2026(); IT.2025();"));
    feedDevice();
    connectIt(form);
    // Ending the link from inside the handler raises no second 1515, or `ends` would read "10".
    QCOMPARE(form.value("ends"), "1");
    QVERIFY(!isConnected(form));
    // One tap is enough for the list here, because the script has already started the scan.
    form.tap(); // the new scan goes on
    QVERIFY(form.presented());
    form.document->closeModel();
    QVERIFY(!form.presented());
}

void tst_LumoBluetooth::hiddenIconTakesNoTap()
{
    DeviceForm form(linkForm(3));
    feedDevice();
    form.it().refreshControlHidden(true);
    for (int tap = 0; tap < 2; ++tap) {                               // the second would list the devices
        // IT covers 0 to 80 across and 100 to 180 down, so the finger at 40, 140 lands inside it.
        form.document->hitTestEnded({plat::Finger{.at = {40, 140}}}); // the page asks all of its widgets
        form.bench.step(1);
    }
    QVERIFY(!form.presented());
}

void tst_LumoBluetooth::noScan_data()
{
    QTest::addColumn<int>("protocol");
    QTest::addColumn<QString>("uuid");
    QTest::newRow("no UUID") << 0 << "pump";
    // The same short form is accepted between widgets, as message() shows with "ab00".
    QTest::newRow("a device needs the long form") << 3 << "AB00";
}

void tst_LumoBluetooth::noScan()
{
    QFETCH(int, protocol);
    QFETCH(QString, uuid);
    DeviceForm form(linkForm(protocol, uuid));
    form.run(2025);
    form.bench.step(1);
    form.tap();
    form.run(2026);
    QVERIFY(!form.presented());
}

static const TestCase s_case = testCase<tst_LumoBluetooth>();
#include "tst_LumoBluetooth.moc"
