/*
 * Reads a path record in its stored order. The point count comes before the version check and the
 * perception value, but the points themselves come after them, so the count is held until then.
 */
#include "engine/animation/motion/CustomPathAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void CustomPathAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nRenderQuality = logged("CustomPath#nRenderQuality", archive.toInt());
    bRotate = logged("CustomPath#bRotate", archive.toBoolean());
    bSmoothMove = logged("CustomPath#bSmoothMove", archive.toBoolean());
    int left = logged("CustomPath#nPointCount", archive.toCount());
    const int version = logged("CustomPath#nVersion", archive.getVersion("_Animation"));
    if (version >= 102)
        nPerception = logged("CustomPath#nPerception", archive.toInt());
    for (; left > 0 && !archive.atEnd(); --left) {
        // Separate statements fix the order, x before y; as arguments of one function call they
        // could be read either way round.
        const int x = archive.toInt();
        const int y = archive.toInt();
        logged("CustomPath#X", QStringLiteral("%1#Y#%2").arg(x).arg(y));
        pointCollection.append({x, y});
    }
    if (version >= 108) {
        const int opacity = logged("CustomPath#opacity", archive.toInt());
        // The upper 16 bits are the start and the lower 16 the end: 0x00640032 gives 100 and 50.
        // The unsigned cast keeps a set top bit from making the start negative.
        nStartOpacity = int(quint32(opacity) >> 16);
        nEndOpacity = opacity & 0xffff;
    }
}
