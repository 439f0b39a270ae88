#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a page widget. The page that it names and its frame are only read and kept.
class EBookPageAttrib : public LookAttrib
{
    STORED_CLASS(EBookPageAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    bool bScrollBars = false;
    bool bAutoSizeable = false;
    bool bShowBorders = false;
    int pageNumber = 0;
    QString strFilePath = "";

private:
    CObArray m_oaBoundsStatus;
};
