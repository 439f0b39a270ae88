#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a date.
class DateAttrib : public InputScndAttrib
{
    STORED_CLASS(DateAttrib, InputScndAttrib)
public:
    enum Kind { DateKind, TimeKind, DateTimeKind };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    bool isReadOnly() const override { return m_bReadOnly; }
    int nIsDateAtom() const { return m_nIsDateAtom; } // one of Kind
    QString getFormat() const;                        // as DateFormatterLib takes it

private:
    int m_nIsDateAtom = DateKind;
    QString m_strFormat = "";
    bool m_bReadOnly = false;
};
