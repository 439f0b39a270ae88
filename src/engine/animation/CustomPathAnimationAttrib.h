#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

#include <QPoint>

// A widget's middle moves along a drawn line.
class CustomPathAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(CustomPathAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QList<QPoint> pointCollection;
    int nRenderQuality = 0;
    bool bRotate = false;     // turns with the line
    bool bSmoothMove = false; // joins the points by curves
    int nPerception = 0;      // the size that it reaches on the way in percent; 0 and 100: its own
    int nStartOpacity = 100;  // percent
    int nEndOpacity = 100;
};
