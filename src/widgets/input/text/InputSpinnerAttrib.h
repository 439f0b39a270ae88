#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a spinner.
class InputSpinnerAttrib : public InputScndAttrib
{
    STORED_CLASS(InputSpinnerAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    bool isReadOnly() const override { return m_bReadOnly; }
    int getStep() const { return m_nStep; }
    int limited(qint64 value) const; // the nearest value within the limits

private:
    int m_nMin = 0;
    int m_nMax = -1; // a maximum below the minimum: no limits
    int m_nStep = 1;
    bool m_bReadOnly = false;
};
