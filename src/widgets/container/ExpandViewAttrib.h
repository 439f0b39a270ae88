#pragma once

#include "foundation/containers/CObArray.h"
#include "widgets/container/TabViewAttrib.h"

// The record of a container with a head and a body.
class ExpandViewAttrib : public TabViewAttrib
{
    STORED_CLASS(ExpandViewAttrib, TabViewAttrib)
public:
    enum Type { HeadBelow, HeadAbove }; // also the number of the page that is the body

    void serialize(CArchiveX &archive) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    int expandType() const { return m_nExpandType; }
    int fixedViewHeight() const { return m_nFixedViewHeight; } // of the head

private:
    int m_nExpandType = HeadBelow;
    int m_nFixedViewHeight = 50;
    CObArray m_oaBoundsStatus;
};
