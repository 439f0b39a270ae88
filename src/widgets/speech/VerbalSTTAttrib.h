#pragma once

#include "engine/widget/bases/LookAttrib.h"
#include "widgets/speech/VoiceCommandTable.h"

// The record of a widget that listens.
class VerbalSTTAttrib : public LookAttrib
{
    STORED_CLASS(VerbalSTTAttrib, LookAttrib)
public:
    enum InputMethod { FromFile = 2 }; // all others: the microphone
    enum OutputMethod { ToInput = 0, ToCommand = 1, ToInputAndTranslation = 2 };

    void serialize(CArchiveX &archive) override;

    const QString &strLanguageCode() const { return m_strLanguageCode; }
    bool isRepeatRecognize() const { return m_bRepeatRecognize; } // listens again after a command
    int outputMethod() const { return m_nOutputMethod; }
    int inputMethod() const { return m_nInputMethod; }
    const QString &strInputValue() const { return m_strInputValue; }   // the sound file
    const QString &strOutputValue() const { return m_strOutputValue; } // an input's name
    const QString &strOutputTrans() const { return m_strOutputTrans; } // the name of the widget that translates
    const VoiceCommandTable &voiceCommandTable() const { return m_VoiceCommandTable; }

private:
    QString m_strLanguageCode = "ko";
    bool m_bRepeatRecognize = false;
    int m_nOutputMethod = ToInput;
    int m_nInputMethod = 0;
    QString m_strInputValue;
    QString m_strOutputValue;
    QString m_strOutputTrans;
    VoiceCommandTable m_VoiceCommandTable;
};
