#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

#include <QPointF>

// A widget's middle moves from one point of the page to another.
class StraightPathAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(StraightPathAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QPointF startPoint;
    QPointF endPoint;
    int nMoveDirection = 0;
    int nPerception = 0;     // the size that it reaches on the way in percent; 0 and 100: its own
    int nStartOpacity = 100; // percent
    int nEndOpacity = 100;
};
