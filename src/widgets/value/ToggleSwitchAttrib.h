#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of a switch: the texts that stand for on and off.
class ToggleSwitchAttrib : public InputScndAttrib
{
    STORED_CLASS(ToggleSwitchAttrib, InputScndAttrib)
public:
    ToggleSwitchAttrib();
    void serialize(CArchiveX &archive) override;

    const QString &onValue() const { return m_strOnValue; }
    const QString &offValue() const { return m_strOffValue; }

private:
    QString m_strOnValue = "Y";
    QString m_strOffValue = "N";
};
