/*
 * Checks how a stream address is read out of the script in a video page. Each table row is a
 * script; pages() serves it within a small HTML page from a local server and compares the address
 * found, then makes sure that the page was requested with a mobile User-Agent.
 */
#include "foundation/text/YoutubeUtils.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

class tst_YoutubeUtils : public QObject
{
    Q_OBJECT

private slots:
    void pages_data();
    void pages();
};

void tst_YoutubeUtils::pages_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("url"); // null: none
    const QString page = R"(ls.setItem('PIGGYBACK_DATA', ")]}'%1");)";
    const QString data = R"({\"content\": {\"video\": {\"fmt_stream_map\": [%1]}}})";
    const QString stream = page.arg(data.arg(R"({\"url\": \"http:\\/\\/v\\u002Ecom\\/a?b=\\\"c\\\"\"})"));
    QTest::newRow("escapes of the script and of the data") << stream << "http://v.com/a?b=\"c\"";
    QTest::newRow("without the blank") << QString(stream).replace(", \")", ",\")") << "http://v.com/a?b=\"c\"";
    QTest::newRow("only the first entry counts") << page.arg(data.arg(R"({}, {\"url\": \"x\"})")) << QString();
    QTest::newRow("damaged data") << page.arg(R"({\"content\": )") << QString();
    // Chopping three characters removes the closing quote, bracket and semicolon, so the script
    // ends right behind a backslash.
    QTest::newRow("ends within an escape") << page.arg("").chopped(3) + '\\' << QString();
    QTest::newRow("another page") << "" << QString();
}

void tst_YoutubeUtils::pages()
{
    QFETCH(QString, script);
    const plat::Bench bench;
    TestServer server;
    server.on("/watch", TestServer::Reply("<html><script>" + script + "</script></html>"));
    const QString url = YoutubeUtils::getVideoUrlFromPageUrl(server.url("/watch"));
    QTEST(url, "url");
    QVERIFY(server.last().header("User-Agent").contains("Mobile"));
}

static const TestCase s_case = testCase<tst_YoutubeUtils>();

#include "tst_YoutubeUtils.moc"
