#pragma once

#include "engine/animation/AnimationBaseAttrib.h"
#include "engine/animation/motion/PathLook.h"

#include <QPoint>

// A widget's middle moves along a drawn line.
class CustomPathAnimationAttrib : public AnimationBaseAttrib, public PathLook
{
    STORED_CLASS(CustomPathAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QList<QPoint> pointCollection;
    int nRenderQuality = 0;
    bool bRotate = false;     // turns with the line
    bool bSmoothMove = false; // joins the points by curves
};
