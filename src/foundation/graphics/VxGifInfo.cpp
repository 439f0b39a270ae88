/*
 * Recognises GIF data by its first three bytes and turns the decoded frames into images with
 * delays; data without frames gives nullopt.
 */
#include "foundation/graphics/VxGifInfo.h"

#include "platform/drawing/Drawing.h"

bool VxGifInfo::isGIFImageWithGIFData(const QByteArray &data)
{
    return data.startsWith("GIF");
}

std::optional<VxGifInfo> VxGifInfo::animatedImageInfoWithAnimatedGIFData(const QByteArray &data)
{
    const plat::Frames frames = plat::frames(data);
    if (frames.images.isEmpty())
        return std::nullopt;
    VxGifInfo info;
    info.image = {frames.images, 1.0};
    // 0.25 seconds become 25, and a delay of 0 becomes 1.
    for (const double seconds : frames.seconds) // a file holds whole hundredths
        info.delayTimes.append(seconds > 0 ? qRound(seconds * 100) : 1);
    return info;
}
