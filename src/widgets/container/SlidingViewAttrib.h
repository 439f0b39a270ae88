#pragma once

#include "foundation/containers/CObArray.h"
#include "widgets/container/TabViewAttrib.h"

// The record of a drawer.
class SlidingViewAttrib : public TabViewAttrib
{
    STORED_CLASS(SlidingViewAttrib, TabViewAttrib)
public:
    enum Direction { FromBottom, FromLeft, FromRight, FromTop };
    enum State { Closed, Anchored, Open };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    int SlidingDirection() const { return m_nSlidingDirection; }
    int AnchorState() const { return m_nAnchorState; }        // in which the drawer starts
    int AnchorSize() const { return m_nAnchorSize; }          // what shows of an anchored drawer, in units of the form
    int ShadowSize() const { return m_nShadowSize; }          // what shows of a closed drawer, in units of the form
    bool VertScroll() const { return m_bVertScroll; }         // the content may reach below the widget
    bool HorzScroll() const { return m_bHorzScroll; }         // the content may reach beyond the right edge
    bool CoverTouchable() const { return m_bCoverTouchable; } // a cover dims the form unless it is closed

private:
    int m_nSlidingDirection = FromBottom;
    int m_nAnchorState = Closed;
    int m_nAnchorSize = 0;
    int m_nShadowSize = 0;
    bool m_bVertScroll = true;
    bool m_bHorzScroll = true;
    bool m_bCoverTouchable = false;
    CObArray m_oaBoundsStatus;
};
