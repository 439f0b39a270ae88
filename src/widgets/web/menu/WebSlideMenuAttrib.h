#pragma once

#include "widgets/web/menu/WebMenuAttrib.h"

// The record of the menu that folds open.
class WebSlideMenuAttrib : public WebMenuAttrib
{
    STORED_CLASS(WebSlideMenuAttrib, WebMenuAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int itemHeight() const { return m_nItemHeight; } // of every row

private:
    int m_nItemHeight = 0;
    int m_nSubItemHeight = 0;
};
