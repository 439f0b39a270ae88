#pragma once

#include <QImage>
#include <QList>

#include <optional>

// The frames of an animated GIF with their delays, for widgets that play them by a timer of their own.
struct VxGifInfo
{
    struct AnimatedImage
    {
        QList<QImage> images;
        double duration = 0; // seconds; 1 for every picture that was read, whatever its delays
    };

    static bool isGIFImageWithGIFData(const QByteArray &data);
    // A picture of another format has one frame. Nothing: the data is no picture.
    static std::optional<VxGifInfo> animatedImageInfoWithAnimatedGIFData(const QByteArray &data);

    AnimatedImage image;
    QList<int> delayTimes; // of each frame, in hundredths of a second; at least 1
};
