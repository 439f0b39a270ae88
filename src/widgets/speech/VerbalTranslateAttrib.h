#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a widget that translates.
class VerbalTranslateAttrib : public LookAttrib
{
    STORED_CLASS(VerbalTranslateAttrib, LookAttrib)
public:
    enum InputMethod { FromText = 0, FromFile = 1 };
    enum OutputMethod { ToInput = 0, ToInputAndSpeech = 2 };

    void serialize(CArchiveX &archive) override;

    const QString &strSourceLanguage() const { return m_strSourceLanguage; }
    const QString &strTargetLanguage() const { return m_strTargetLanguage; }
    int inputMethod() const { return m_nInputMethod; }
    int outputMethod() const { return m_nOutputMethod; }
    const QString &strInputValue() const { return m_strInputValue; }   // an input's name, the text, or its file
    const QString &strOutputValue() const { return m_strOutputValue; } // an input's name
    const QString &strOutputTTS() const { return m_strOutputTTS; }     // the name of the widget that speaks

private:
    QString m_strSourceLanguage = "ko";
    QString m_strTargetLanguage = "en";
    int m_nInputMethod = FromText;
    int m_nOutputMethod = ToInput;
    QString m_strInputValue;
    QString m_strOutputValue;
    QString m_strOutputTTS;
};
