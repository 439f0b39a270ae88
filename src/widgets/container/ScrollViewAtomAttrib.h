#pragma once

#include "widgets/container/TabViewAttrib.h"

// The record of a page that scrolls.
class ScrollViewAtomAttrib : public TabViewAttrib
{
    STORED_CLASS(ScrollViewAtomAttrib, TabViewAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool VertScroll() const { return m_bVertScroll; } // the content may reach below the widget
    bool HorzScroll() const { return m_bHorzScroll; } // the content may reach beyond the right edge

private:
    bool m_bVertScroll = true;
    bool m_bHorzScroll = true;
};
