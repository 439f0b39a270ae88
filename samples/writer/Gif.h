#pragma once

#include <QByteArray>
#include <QList>
#include <QSize>

#include <functional>

namespace sample {

// The colour of a pixel as 0xAARRGGBB; with an alpha of 0 it is clear. At most 255 colours in all frames together.
using GifColours = std::function<quint32(int frame, int x, int y)>;

// An animated picture with a frame for each delay, given in hundredths of a second. Without `colours` the frames are
// red, green and blue in turn.
QByteArray gif(const QList<int> &delays, QSize size = {4, 4}, const GifColours &colours = {});

} // namespace sample
