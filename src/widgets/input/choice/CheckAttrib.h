#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a check box.
class CheckAttrib : public InputScndAttrib
{
    STORED_CLASS(CheckAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const QString &getDispType() const { return m_strDispType; } // unchecked and checked value, such as "N$Y"
    bool hasValues() const { return m_strDispType.contains(u'$'); }
    QString getValue(bool checked) const; // "" without values

private:
    QString m_strDispType = "";
};
