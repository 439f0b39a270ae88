/*
 * Checks how a link to a video becomes the address of its stream. Each table row holds a link and
 * a piece of JSON; resolves() serves that JSON from a local server, names the test hosts and the
 * info service in the bundle properties, and only then asks for the address. It compares the
 * address as well as the video id that reached the server.
 */
#include "foundation/text/YoutubeDownloader.h"
#include "platform/io/Bundle.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

class tst_YoutubeDownloader : public QObject
{
    Q_OBJECT

private slots:
    void resolves_data();
    void resolves();
};

void tst_YoutubeDownloader::resolves_data()
{
    QTest::addColumn<QString>("link");
    QTest::addColumn<QString>("formats");
    QTest::addColumn<QString>("asked");
    QTest::addColumn<QString>("stream");
    const QString watch = "https://video.test/watch?t=1&v=abc";
    // The JSON is written with single quotes, which resolves() turns into double ones, so no value
    // here may contain an apostrophe.
    const QString one = "[{'mimeType':'video/mp4; codecs=x','url':'a?b=1&c=2+3'}]";
    QTest::newRow("a watch link") << watch << one << "abc"
                                  << "a?b=1&c=2+3";
    QTest::newRow("without a query nobody is asked") << "https://video.test/watch" << one << ""
                                                     << "";
    QTest::newRow("nor for another host") << "https://other.test/watch?v=abc" << one << ""
                                          << "";
    // This link also contains the short host, but the id comes from v=abc and not from the x
    // behind it.
    QTest::newRow("a watch link comes first") << watch + "&from=vid.eo/x"
                                              << "[]"
                                              << "abc"
                                              << "";
    // All that follows the slash of the short host is the id. Its & and = have to be escaped in
    // the request, or the server would see a shorter video_id.
    QTest::newRow("a query stays in the id") << "https://vid.eo/abc?t=3&el=x"
                                             << "[]"
                                             << "abc?t=3&el=x"
                                             << "";
    // Address 2 wins over 1 because it comes later; the bare 7 and the WebM entry are passed over.
    QTest::newRow("the last MP4 counts") << "https://video.test/embed/abc"
                                         << "[{'mimeType':'video/mp4','url':'1'},{'mimeType':'video/"
                                            "mp4','url':'2'},7,{'mimeType':'video/webm','url':'3'}]"
                                         << "abc"
                                         << "2";
    // The last MP4 decides even when it has no address, so the answer is empty and not 1.
    QTest::newRow("also without address") << watch << "[{'mimeType':'video/mp4','url':'1'},{'mimeType':'video/mp4'}]"
                                          << "abc"
                                          << "";
    // The text closes formats as an empty object and adds a sibling key, whose MP4 must not be
    // used.
    QTest::newRow("no adaptive formats") << watch << "{},'adaptiveFormats':" + one << "abc"
                                         << "";
    QTest::newRow("no JSON") << watch << "["
                             << "abc"
                             << "";
}

void tst_YoutubeDownloader::resolves()
{
    QFETCH(QString, link);
    QFETCH(QString, formats);
    const plat::Bench bench;
    TestServer server;
    const QString info = "{'streamingData':{'formats':" + formats + "}}";
    // The reply is form data, so the JSON inside needs percent encoding: the & in a?b=1&c=2+3
    // would otherwise end the value.
    server.on("/get_video_info", "status=ok&player_response=" + info.toUtf8().replace('\'', '"').toPercentEncoding());
    plat::Bundle::setProperty("foundation.videoPageHost", "video.test");
    plat::Bundle::setProperty("foundation.videoShortHost", "vid.eo");
    plat::Bundle::setProperty("foundation.videoInfoService", server.url());
    QTEST(YoutubeDownloader::getVideoURL(link), "stream");
    // When no request arrived, an empty text stands for the id, and last() is not called.
    QTEST(server.requests().isEmpty() ? "" : server.last().value("video_id"), "asked");
}

static const TestCase s_case = testCase<tst_YoutubeDownloader>();
#include "tst_YoutubeDownloader.moc"
