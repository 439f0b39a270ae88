#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a group of widgets.
class EBookAnimationGroupAttrib : public LookAttrib
{
    STORED_CLASS(EBookAnimationGroupAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    bool ToggleButton() const { return m_bToggleButton; } // one of its buttons is selected at a time

private:
    bool m_bToggleButton = false;
};
