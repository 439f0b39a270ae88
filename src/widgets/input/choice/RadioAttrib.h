#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a radio button.
class RadioAttrib : public InputScndAttrib
{
    STORED_CLASS(RadioAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const QString &getDispType() const { return m_strDispType; }    // the value that the button stands for
    bool isGroup() const { return m_bIsGroup; }                     // the first of a group
    bool isNotDefaultValue() const { return m_bIsNotDefaultValue; } // the first button of a group starts without a mark

private:
    QString m_strDispType = "";
    bool m_bIsGroup = false;
    bool m_bIsNotDefaultValue = false;
};
