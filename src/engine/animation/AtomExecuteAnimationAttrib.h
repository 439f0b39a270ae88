#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// Widgets that do their own job one after another.
class AtomExecuteAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(AtomExecuteAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    QString m_strAtomPropervar = ""; // the widgets' variable names, with commas between
};
