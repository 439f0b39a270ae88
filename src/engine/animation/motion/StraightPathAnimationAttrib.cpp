/*
 * Unpacks a straight path, whose two ends share one 64-bit number, and then its look, of which
 * older records hold less.
 */
#include "engine/animation/motion/StraightPathAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

namespace {

// One of four coordinates in a number; the highest values stand for negative ones.
double coordinate(qint64 packed, int place)
{
    // Place 0 is the lowest 16 bits. There 65526 becomes -10, while 60000 stays as it is.
    const int value = int(quint64(packed) >> 16 * place & 0xffff);
    return value > 60000 ? value - 65536 : value;
}

} // namespace

void StraightPathAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nMoveDirection = logged("StraightPath#nMoveDirection", archive.toInt());
    const qint64 points = archive.toInt64();
    logged("StraightPath#lData", QString::number(points));
    startPoint = {coordinate(points, 3), coordinate(points, 2)};
    endPoint = {coordinate(points, 1), coordinate(points, 0)};
    // These six values are not kept, but they must be read so that the archive stands at the right
    // place for the next ones.
    for (const char *field : {"StraightPath#dWidth", "StraightPath#dMarginLeft", "StraightPath#dMarginTop",
                              "StraightPath#dCenterX", "StraightPath#dCenterY", "StraightPath#dAngle"})
        logged(field, archive.toDouble());
    const int version = logged("StraightPath#nVersion", archive.getVersion("_Animation"));
    if (version >= 102)
        nPerception = logged("StraightPath#nPerception", archive.toInt());
    if (version >= 108) {
        const int opacity = logged("StraightPath#opacity", archive.toInt());
        // The start is in the upper half, the end in the lower: 6553600 fades from 100 to 0.
        nStartOpacity = int(quint32(opacity) >> 16);
        nEndOpacity = opacity & 0xffff;
    }
}
