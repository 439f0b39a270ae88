#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

class GlobalInfo;

// What the designer set for a text input.
class InputAttrib : public InputScndAttrib
{
    STORED_CLASS(InputAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    QString getDefaultString() const override { return m_strDefault; }
    QString getPrefix(const GlobalInfo *globalInfo) const; // stands in front of the value, and in an empty input
    QString getHelp() const override { return m_strHelp; }
    QString getFillChar() const override { return m_strFillChar; }
    const QString &getRule() const { return m_strRule; }
    bool passesRule(const QString &text) const; // true without a rule
    int getLinkType() const override { return m_nLinkType; }
    QString reCalcProcessPeriod(const QString &number) const override;
    bool hasPeriod() const { return m_nPeriod >= 0; } // a number has as many decimals as the designer says
    bool isNumber() const;                            // of the types that take numbers only

    bool isTextInput() const override { return true; }
    bool isReadOnly() const override { return m_bReadOnly; }
    bool isMultiline() const override { return m_bMultiline; }
    bool isAutoSize() const { return m_bAutoSize; } // as high as its text
    bool isComma() const { return m_bComma; }       // with thousands separators
    const CStringArray &getMenuList() const { return m_saMenuList; }
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

private:
    QString m_strDefault = "";
    QString m_strHelp = "";
    QString m_strFillChar = "";
    QString m_strRule = "";
    int m_nLinkType = 0;
    int m_nPeriod = -1; // decimals; -1: as typed
    int m_nRoundMode = 0;
    bool m_bReadOnly = false;
    bool m_bMultiline = false;
    bool m_bAutoSize = false;
    bool m_bComma = false;
    CStringArray m_saMenuList;
    CObArray m_oaBoundsStatus;
};
