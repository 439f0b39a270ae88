/*
 * Feeds an event stream to a DatabaseStream in two pieces, takes the collected news, and passes
 * the time stamp of each message to the date functions. Nothing is compared; the input only has to
 * get through.
 */
#include "support/Reader.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/service/DatabaseStream.h"

// Takes damaged streams of the chat database.
namespace {

QByteArrayList seeds()
{
    return {"event: put\ndata: {\"path\":\"/\",\"data\":{\"a\":{\"timeStamp\":\"2024-05-15 10:00:00.000\"}}}\n\n"
            "event: keep-alive\ndata: null\n\nevent: patch\ndata: {\"path\":\"/\",\"data\":{\"b/c\":\"d\"}}\n\n"};
}

void take(const QByteArray &bytes)
{
    DatabaseStream stream(DatabaseStream::AddedOrChanged);
    // The cut at half falls anywhere, even inside a line or a UTF-8 letter, so the stream has to
    // cope with unfinished events.
    stream.feed(bytes.left(bytes.size() / 2));
    stream.feed(bytes.mid(bytes.size() / 2));
    const QJsonObject news = stream.takeNews();
    for (const QJsonValue message : news) {
        // A message that is no object, or has no time stamp, gives an empty string here.
        MessengerDateLib::getTimeStampFormatter(message["timeStamp"].toString());
        MessengerDateLib::getTimeStampMiliis(message["timeStamp"].toString());
    }
}

const Reader s_reader("chat stream", seeds, take);

} // namespace
