#pragma once

#include "foundation/containers/CObArray.h"
#include "widgets/container/TabViewAttrib.h"

// The record of an accordion, whose tabs are the headers.
class AccordionViewAttrib : public TabViewAttrib
{
    STORED_CLASS(AccordionViewAttrib, TabViewAttrib)
public:
    void serialize(CArchiveX &archive) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    int tabMargin() const { return m_nTabMargin; } // around it, and below each page
    bool arrowVisiility() const { return m_bArrowVisiility; }

private:
    int m_nTabMargin = 5;
    bool m_bArrowVisiility = false;
    CObArray m_oaBoundsStatus;
};
