#pragma once

#include "widgets/input/text/InputAttrib.h"

// What the designer set for an input that offers matching texts.
class AutoCompleteAttrib : public InputAttrib
{
    STORED_CLASS(AutoCompleteAttrib, InputAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    int listSqlIndex() const { return m_nListSqlIndex; }

private:
    int m_nListSqlIndex = -1;
};
