/*
 * Tests a video widget whose player is a web page, by running scripts in that page and comparing
 * what they return. The page loads its player from an address in a Bundle property, which has to
 * be set before the form is built. plays() drives the widget by numbered methods and properties
 * and reads the calls that arrived at the player; the second test gives an address without a
 * registered answer and expects a message in the page.
 */
#include "DeviceForm.h"
#include "VideoPlayerScript.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"
#include "support/TestServer.h"

namespace {

sample::Form videoForm()
{
    sample::Form form;
    auto &video = form.add<sample::YouTube>("IT", {0, 100, 400, 220}).attrib;
    // The middle entry has quotes and brackets that could end an array in a script; plays()
    // expects it to be dropped, which leaves "a1" and "b-_2".
    video.videos = QStringList{"a1", "\"];alert(1);[\"", "b-_2"};
    video.options = sample::YouTubeAttrib::AutoPlay | sample::YouTubeAttrib::ControlBar;
    return form;
}

QString page(DeviceForm &form, const QString &script)
{
    form.bench.settle();
    // The web view is expected as the last view within the widget's last view. Anything else gives
    // "no page", which then shows in the failed comparison.
    auto *web = dynamic_cast<plat::WebView *>(form.it().getAtomView()->views().back()->views().back());
    return web ? web->read(script).toString() : "no page";
}

} // namespace

class tst_YouTubeAtom : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerDeviceClasses();
        m_server.on("/player", TestServer::Reply(videoPlayerScript, "text/javascript"));
    }
    void plays();
    void saysThatThePlayerIsMissing();

private:
    TestServer m_server;
};

void tst_YouTubeAtom::plays()
{
    plat::Bundle::setProperty("device.videoPlayerScript", m_server.url("/player"));
    DeviceForm form(videoForm());
    QCOMPARE(page(form, "JSON.stringify([videos, YT.options])"),
             R"([["a1","b-_2"],{"playlist":"a1,b-_2","autoplay":1,"loop":0,"controls":1,"playsinline":1}])");
    QCOMPARE(page(form, "origin"), m_server.url());
    form.run(231);
    // With the runs before and after the loop these make five commands, but four calls are
    // expected in the player.
    for (const int direction : {1155, 1153, 1154})
        form.run(306, {direction});
    form.run(195);
    QCOMPARE(page(form, "calls.join()"), "playVideo,nextVideo,previousVideo,pauseVideo");
    form.set(485, 12.5);
    QCOMPARE(form.run(485).toDouble(), 12.5);
    QCOMPARE(form.run(722).toDouble(), 90);
    form.set(300, 250);
    QCOMPARE(form.run(485).toDouble(), 12.5); // it plays on in its new size
    QCOMPARE(page(form, "window.innerWidth"), "250");

    // Stopping the sounds takes the player out of the page: play is undefined and 722 reads 0
    // until the next run of 306 starts it with the new list.
    form.it().stopSounds();
    form.set(203, QString("c3"));
    QCOMPARE(form.run(203).toArray(), QStringList{"c3"});
    QCOMPARE(page(form, "typeof play"), "undefined");
    QCOMPARE(form.run(722).toDouble(), 0);
    form.run(306);
    QCOMPARE(page(form, "YT.options.playlist"), "c3");
}

void tst_YouTubeAtom::saysThatThePlayerIsMissing()
{
    plat::Bundle::setProperty("device.videoPlayerScript", m_server.url("/gone"));
    DeviceForm form(videoForm());
    QCOMPARE(page(form, "document.body.innerText"), plat::Bundle::text("No video player"));
}

static const TestCase s_case = testCase<tst_YouTubeAtom>();
#include "tst_YouTubeAtom.moc"
