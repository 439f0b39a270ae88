/*
 * Drives the ad widget and checks what it asks for, what it shows and which events reach the
 * script. adForm builds the record together with a script that joins the events into one string,
 * and offerAds feeds the ad files and starts the widget again so that it loads from them. A load
 * is not finished when a call returns, so the tests move time on with bench.step before they show
 * an ad through property 286 or look at the screen.
 */
#include "DeviceForm.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Keys.h"

namespace {

using Record = sample::AdvertiseAttrib;

sample::Form adForm(int kind, const QString &unit, bool isHidden = false, int version = 100)
{
    sample::Form form;
    form.versions["__AdvertiseAttCore"] = version;
    Record &ad = form.add<sample::Advertise>("IT", {20, 100, 320, 50}).attrib;
    ad.kind = kind;
    ad.unit = unit;
    ad.flags = isHidden ? Record::Hidden : 0U;
    ad.keywords = "a,b";
    ad.gdpr = 1;
    ad.contentsFilter = 2;
    ad.coppa = 2;
    form.script.text = R"(var events = "";
        on IT.1528() { events = events & "shown;"; }
        on IT.1529(message) { events = events & message & ";"; })";
    return form;
}

// The ads come from files in the device folder, which exists only once the form does: so the widget starts again.
void offerAds(DeviceForm &form)
{
    // The picture has the shape of the widget, 32:5 = 320:50, so ten times its size fills the
    // banner exactly.
    QImage red(32, 5, QImage::Format_RGB32);
    red.fill(Qt::red);
    feedDevice("red.png", plat::png(red));
    feedDevice("ads.json", R"({"red": {"picture": "red.png", "reward": 5}, "empty": {"error": "No fill"}})");
    feedDevice("calls.txt", "");
    form.it().setRunmode();
}

} // namespace

class tst_AdvertiseAtom : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerDeviceClasses(); }
    void request_data();
    void request();
    void banner();
    void failure_data();
    void failure();
    void fullScreen_data();
    void fullScreen();
};

void tst_AdvertiseAtom::request_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<bool>("isHidden");
    QTest::addColumn<int>("version");
    QTest::addColumn<QString>("asked");
    // At version 100 the request carries rating=2 and both child tags. At 99 the same record gives
    // rating=0 and no such tags, although its fields are filled in alike.
    QTest::newRow("banner") << 0 << false << 100 << "ad red 320x50 keyword=a keyword=b rating=2 underAge=1 children=0";
    QTest::newRow("an old form has no tags") << 1 << false << 99 << "ad red keyword=a keyword=b rating=0";
    QTest::newRow("a hidden rewarded ad loads") << 2 << true << 99 << "ad red keyword=a keyword=b rating=0";
    QTest::newRow("a hidden banner does not") << 0 << true << 100 << "";
    QTest::newRow("unknown kind") << 3 << false << 100 << "";
}

void tst_AdvertiseAtom::request()
{
    QFETCH(int, kind);
    QFETCH(bool, isHidden);
    QFETCH(int, version);
    QFETCH(QString, asked);
    DeviceForm form(adForm(kind, "red", isHidden, version));
    form.bench.step(1);
    QCOMPARE(deviceCalls().trimmed(), asked);
}

void tst_AdvertiseAtom::banner()
{
    DeviceForm form(adForm(Record::Banner, "red"));
    offerAds(form);
    form.bench.step(1);
    // The point is given in the widget's own 320x50 area, so it is mapped first, because the pixel
    // is read from the whole screen.
    const QPointF middle = form.it().getAtomView()->map({160, 22}, nullptr);
    QCOMPARE(form.bench.pixel(middle.x(), middle.y()), QColor(Qt::red));
    form.set(286, true);
    QVERIFY(!form.presented());
    QVERIFY(form.run(286).toBool()); // as a script reads it that computes the widget's name
}

void tst_AdvertiseAtom::failure_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("unit");
    QTest::addColumn<QString>("events");
    QTest::newRow("banner") << 0 << "empty"
                            << "No fill;";
    // No entry in ads.json is called "other", so there is no error text to pass on and the general
    // one is expected.
    QTest::newRow("interstitial without a source") << 1 << "other"
                                                   << "*;";
    QTest::newRow("a rewarded ad only logs it") << 2 << "empty"
                                                << "";
}

void tst_AdvertiseAtom::failure()
{
    QFETCH(int, kind);
    QFETCH(QString, unit);
    QFETCH(QString, events);
    DeviceForm form(adForm(kind, unit));
    offerAds(form);
    form.bench.step(1);
    form.set(286, false);
    QVERIFY(!form.presented());
    // The asterisk stands for the app's own text, which is looked up here, when the test runs, and
    // not written into the row.
    QCOMPARE(form.value("events"), events.replace('*', plat::Bundle::text("No Ads")));
}

void tst_AdvertiseAtom::fullScreen_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("events");
    QTest::newRow("interstitial") << 1 << "shown;shown;";
    // The ad "red" has reward 5: watching for 6 passes it and gives "shown;", while 2 falls short
    // and gives the cancel message.
    QTest::newRow("a reward counts once") << 2 << "shown;광고취소;";
}

void tst_AdvertiseAtom::fullScreen()
{
    QFETCH(int, kind);
    QFETCH(QString, events);
    DeviceForm form(adForm(kind, "red"));
    offerAds(form);
    form.set(286, false);
    QVERIFY(!form.presented()); // the ad still loads
    for (const double watched : {6, 2}) {
        // Each pass needs a loaded ad, so this step lets the first load finish and, in the second
        // pass, the one that follows a closed ad.
        form.bench.step(1);
        form.set(286, false);
        form.bench.step(watched);
        auto *screen = dynamic_cast<plat::BackKeyTaker *>(form.presented());
        QVERIFY(screen);
        screen->backKeyPressed();
    }
    // A long wait at the end would bring out late events, such as one from the early request above
    // that found no ad.
    form.bench.step(9);
    QCOMPARE(form.value("events"), events);
}

static const TestCase s_case = testCase<tst_AdvertiseAtom>();
#include "tst_AdvertiseAtom.moc"
