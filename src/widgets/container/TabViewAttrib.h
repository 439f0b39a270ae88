#pragma once

#include "engine/widget/bases/LandAttrib.h"
#include "foundation/archive/CTabPageItem.h"

#include <vector>

// The record of a tab view, and the base of the records of all widgets that show pages.
class TabViewAttrib : public LandAttrib
{
    STORED_CLASS(TabViewAttrib, LandAttrib)
public:
    enum Alignment { Top, Bottom, Left, Right }; // the edge of the bar; any other number counts as Bottom
    enum PageStyle { Tabs, Dots, Numbers, NoBar };
    enum SlidingStyle { NoSwipe, Slide, Box, AtOnce, Fade, Covers, Ring, RingDown };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    std::vector<CTabPageItem> &tabPageItem() { return m_poaTabPageItem; } // one for each page
    const std::vector<CTabPageItem> &tabPageItem() const { return m_poaTabPageItem; }
    int tabAlignment() const { return m_tabAlignment; }
    void setTabAlignment(int alignment) { m_tabAlignment = alignment; }
    bool isBarUpright() const { return m_tabAlignment == Left || m_tabAlignment == Right; }
    int tabWidth() const { return m_nTabWidth; } // of one tab, along the bar
    void setTabWidth(int width) { m_nTabWidth = width; }
    int tabHeight() const { return m_nTabHeight; } // the thickness of one row of tabs
    void setTabHeight(int height) { m_nTabHeight = height; }
    int tabStart() const { return m_nTabStart; } // from the widget's edge to the first tab
    int pageStyle() const { return m_nPageStyle; }
    int slidingStyle() const { return m_nSlidingStyle; }
    bool useCarousel() const { return m_nSlidingStyle >= Covers && m_nSlidingStyle <= RingDown; }
    int tabGroupIndex() const // the first page in the form's list, once the form has started
    {
        return m_nTabGroupIndex;
    }
    void setTabGroupIndex(int index) { m_nTabGroupIndex = index; }

private:
    std::vector<CTabPageItem> m_poaTabPageItem;
    int m_tabAlignment = Bottom;
    int m_nTabWidth = 100;
    int m_nTabHeight = 25;
    int m_nTabStart = 10;
    int m_nPageStyle = Tabs;
    int m_nSlidingStyle = NoSwipe;
    int m_nTabGroupIndex = 0;
};
