#pragma once

#include "widgets/web/WebAttrib.h"

// A web record with flags for size and border. Files hold them, and no widget goes by them.
class WebResizableAttrib : public WebAttrib
{
    STORED_CLASS(WebResizableAttrib, WebAttrib)
public:
    void serialize(CArchiveX &archive) override;

private:
    bool m_bScrollBars = false;
    bool m_bAutoSizable = false;
    bool m_bShowBorders = false;
    CObArray m_oaBoundStatus;
};
