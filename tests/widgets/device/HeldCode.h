#pragma once

#include <QImage>

// What a camera sees of a code that is held in the middle of the scanner's frame.
inline QImage heldBeforeCamera(const QImage &code)
{
    const int width = code.width();
    return code.copy(-width / 2, (code.height() - 4 * width) / 2, 2 * width, 4 * width);
}
