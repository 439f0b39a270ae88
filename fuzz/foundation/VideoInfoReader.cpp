/*
 * Registers one reader that looks for a stream address in a reply. The seed's JSON is
 * percent-encoded because it is one value among the reply's key=value pairs.
 */
#include "foundation/text/YoutubeDownloader.h"
#include "support/Reader.h"

// Reads damaged replies of the video service.
namespace {

QByteArrayList seeds()
{
    const QByteArray info = R"({"streamingData":{"formats":[{"mimeType":"video/mp4","url":"http://host/a"}]}})";
    return {"status=ok&player_response=" + info.toPercentEncoding()};
}

void readInfo(const QByteArray &bytes)
{
    YoutubeDownloader::getStreamURL(QString::fromUtf8(bytes));
}

const Reader s_videoInfo("video info", seeds, readInfo);

} // namespace
