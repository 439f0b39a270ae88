#pragma once

#include "engine/widget/bases/LookAttrib.h"

class TableCore;

// The record of an office table.
class TableOfficeAttrib : public LookAttrib
{
    STORED_CLASS(TableOfficeAttrib, LookAttrib)
public:
    TableOfficeAttrib();
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int getFontKey() const { return m_nFontKey; }
    const std::shared_ptr<TableCore> &getTableCore() const { return m_pTableCore; }

private:
    int m_nFontKey = 0;
    std::shared_ptr<TableCore> m_pTableCore; // copies share it, since it never changes
};
