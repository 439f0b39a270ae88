#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a quick-link group. Its own fields are of use to the designer alone.
class WebQuickLinkAtrib : public LookAttrib
{
    STORED_CLASS(WebQuickLinkAtrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;
};
