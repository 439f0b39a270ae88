#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of a row of stars.
class RatingBarAttrib : public InputScndAttrib
{
    STORED_CLASS(RatingBarAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int numStars() const { return m_nNumStars; }
    int checkImageKey() const { return m_nCheckImageKey; } // of a filled star; -1: none
    int uncheckImageKey() const { return m_nUncheckImageKey; }

private:
    int m_nNumStars = 0;
    int m_nCheckImageKey = -1;
    int m_nUncheckImageKey = -1;
};
