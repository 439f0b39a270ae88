#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a widget that speaks.
class VerbalTTSAttrib : public LookAttrib
{
    STORED_CLASS(VerbalTTSAttrib, LookAttrib)
public:
    enum InputMethod { FromText = 0, FromFile = 1 };

    void serialize(CArchiveX &archive) override;

    const QString &strLanguageCode() const { return m_strLanguageCode; }
    int voiceRate() const { return m_nVoiceRate; }
    int inputMethod() const { return m_nInputMethod; }
    const QString &strInputValue() const { return m_strInputValue; } // a widget's name, the text, or its file

private:
    QString m_strLanguageCode;
    int m_nVoiceRate = 0;
    int m_nInputMethod = FromText;
    QString m_strInputValue;
};
