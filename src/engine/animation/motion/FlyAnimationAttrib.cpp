/*
 * Reads a flight's settings and turns the place codes of old records into the present ones.
 */
#include "engine/animation/motion/FlyAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void FlyAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    const int version = logged("Fly#nVersion", archive.getVersion("_Animation"));
    nFlyDirection = logged("Fly#nFlyDirection", archive.toInt());
    nFlyPosition = logged("Fly#nFlyPosition", archive.toInt());
    bFadeInOut = logged("Fly#bFadeInOut", archive.toBoolean());
    if (version <= 107) { // older builders counted the two places from 0
        // With version 107 a stored 1 becomes HalfWay; from 108 on it stays a distance of one
        // point.
        if (nFlyPosition == 0)
            nFlyPosition = Outside;
        else if (nFlyPosition == 1)
            nFlyPosition = HalfWay;
    }
}
