#include "foundation/graphics/VxGifInfo.h"
#include "samples/writer/Gif.h"
#include "support/Reader.h"

#include <QImageReader>

#include <cstdlib>

// Reads damaged animated pictures.
namespace {

QByteArrayList seeds()
{
    return {sample::gif({0, 7, 300}), sample::gif({5, 5}, {20, 15})};
}

void readGif(const QByteArray &bytes)
{
    const int usual = QImageReader::allocationLimit();
    QImageReader::setAllocationLimit(4); // MB; a damaged size would spend the time on filling memory
    const auto info = VxGifInfo::animatedImageInfoWithAnimatedGIFData(bytes);
    QImageReader::setAllocationLimit(usual);
    if (info && (info->delayTimes.size() != info->image.images.size() || info->delayTimes.contains(0)))
        std::abort();
}

const Reader s_gif("GIF", seeds, readGif);

} // namespace
