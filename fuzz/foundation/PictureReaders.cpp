/*
 * Registers two readers that take picture names out of a text and look them up: findSources for
 * pages with img tags, readMedia for multimedia values. Their results are dropped, so only crashes
 * and sanitizer reports count.
 */
#include "foundation/io/ServerPathHandler.h"
#include "support/Reader.h"
#include "widgets/picture/multimedia/MediaFiles.h"

// The texts that name pictures: pages, references to the file server, and values of multimedia widgets.
namespace {

void findSources(const QByteArray &bytes)
{
    for (const QString &source : ServerPathHandler::dumpImageSrcTag(QString::fromUtf8(bytes)))
        ServerPathHandler::getServerFileSize(source);
}

void readMedia(const QByteArray &bytes)
{
    for (const bool isDescriptionAdd : {false, true}) {
        const MediaFiles files("app", MediaValue::read(QString::fromUtf8(bytes), isDescriptionAdd), true);
        files.clip();
        files.webPictures();
        files.pictures({});
    }
}

const Reader s_sources(
    "picture sources", [] { return QByteArrayList{"<img SRC = \"a/1.jpg$b.jpg$4\" alt=''><img src='c.png'>"}; },
    findSources);
const Reader s_media(
    "multimedia value",
    [] {
        // The length of 20 keeps the two null bytes and the ".m" behind them (16 + 2 + 2); without
        // it the text would end at the first null.
        return QByteArrayList{R"(a.jpg,@path:\\cars\b c.PNG,d)", "file:///a/b.webm,c.mp4",
                              QByteArray("file:///a/b.we2m\0\0.m", 20),
                              R"({"type":1,"datas":[{"path":"C:\\pics\\a.jpg"},{"path":"b.gif"}]})"};
    },
    readMedia);

} // namespace
