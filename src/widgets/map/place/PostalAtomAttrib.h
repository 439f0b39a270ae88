/*
 * Adds to the Land settings the widgets that receive a chosen address; callers get them for
 * reading only, through targets().
 */
#pragma once

#include "engine/widget/action/ActionDetails.h"
#include "engine/widget/bases/LandAttrib.h"

// The record of the search for postal addresses.
class PostalAtomAttrib : public LandAttrib
{
    STORED_CLASS(PostalAtomAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    const PostalButtonInfo &targets() const { return m_targets; }

private:
    PostalButtonInfo m_targets;
};
