/*
 * Feeds DatabaseStream with server events and checks the state it reports and the news it
 * collects. Each event is tried in both modes, for additions alone and for additions or changes,
 * on a stream that already knows a = "1".
 */
#include "support/TestCase.h"
#include "widgets/chat/service/DatabaseStream.h"

#include <QTest>

class tst_DatabaseStream : public QObject
{
    Q_OBJECT

private slots:
    void events_data();
    void events();
};

void tst_DatabaseStream::events_data()
{
    QTest::addColumn<QByteArray>("event");
    QTest::addColumn<QByteArray>("data");
    QTest::addColumn<QString>("added");
    QTest::addColumn<QString>("addedOrChanged");
    QTest::addColumn<int>("state");
    const auto row = [](const char *name, const char *event, const char *data, const char *added, const char *changed,
                        int state = DatabaseStream::Open) {
        QTest::newRow(name) << QByteArray(event) << QByteArray(data) << added << changed << state;
    };
    // Only B and c are new, as a has its known value. The keys come sorted, capitals first.
    row("what is known is no news", "put", R"({"path":"/","data":{"c":"3","a":"1","B":"2"}})", "Bc", "Bc");
    row("a change is no addition", "put", R"({"path":"/a","data":"한"})", "", "a");
    row("a patch names several", "patch", R"({"path":"/","data":{"a":"2","b":"2"}})", "b", "ab");
    row("a removal is no news", "put", R"({"path":"/b","data":null})", "", "");
    // The data breaks off in the middle; the stream must skip it and stay open.
    row("damaged data", "put", R"({"path":"/b","da)", "", "");
    row("a sign of life", "keep-alive", "null", "", "");
    row("the token has ended", "auth_revoked", "expired", "", "", DatabaseStream::TokenRevoked);
    row("the right has ended", "cancel", "null", "", "", DatabaseStream::Cancelled);
}

void tst_DatabaseStream::events()
{
    QFETCH(QByteArray, event);
    QFETCH(QByteArray, data);
    const QByteArray bytes = "event: " + event + "\r\ndata: " + data + "\r\n\r\n";
    for (const auto wanted : {DatabaseStream::Added, DatabaseStream::AddedOrChanged}) {
        DatabaseStream stream(wanted);
        stream.put({"a"}, "1");
        // Clears the news made by the line above, so that a counts as known.
        stream.takeNews();
        int state = -1;
        // Single bytes split line ends and the three bytes of "한", as a network may do. The last
        // byte completes the event, so its state counts.
        for (const char byte : bytes)
            state = stream.feed(QByteArray(1, byte));
        QTEST(state, "state");
        QTEST(stream.takeNews().keys().join(""), wanted == DatabaseStream::Added ? "added" : "addedOrChanged");
    }
}

static const TestCase s_case = testCase<tst_DatabaseStream>();
#include "tst_DatabaseStream.moc"
