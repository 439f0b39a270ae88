#pragma once

#include "widgets/scroll/ScrollAttrib.h"

// The record of an extension scroll.
class ExtensionScrollAttrib : public ScrollAttrib
{
    STORED_CLASS(ExtensionScrollAttrib, ScrollAttrib)
public:
    void serialize(CArchiveX &archive) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    int orgAllRow() const { return m_nOrgAllRow; }         // as designed
    int checkImageKey() const { return m_nCheckImageKey; } // behind the selected item; -1: none
    int uncheckImageKey() const { return m_nUncheckImageKey; }

private:
    int m_nUncheckImageKey = -1;
    int m_nCheckImageKey = -1;
    int m_nOrgAllRow = 0;
    CObArray m_oaBoundsStatus;
};
