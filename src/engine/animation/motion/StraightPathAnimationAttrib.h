#pragma once

#include "engine/animation/AnimationBaseAttrib.h"
#include "engine/animation/motion/PathLook.h"

#include <QPointF>

// A widget's middle moves from one point of the page to another.
class StraightPathAnimationAttrib : public AnimationBaseAttrib, public PathLook
{
    STORED_CLASS(StraightPathAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QPointF startPoint;
    QPointF endPoint;
    int nMoveDirection = 0;
};
