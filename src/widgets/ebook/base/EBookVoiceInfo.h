#pragma once

#include "foundation/archive/CObjectX.h"

#include <QByteArray>
#include <QString>

// One voice of a widget on a book page: a recording, or a text for the synthetic voice.
class EBookVoiceInfo : public CObjectX
{
    STORED_CLASS(EBookVoiceInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    bool isSpeech() const { return m_nVoiceMediaType != 0; }

    int m_nVoiceMediaType = 0;
    int m_nVoiceType = 0;             // 0 and 1 Korean, 2 and 3 English; others say nothing
    QString m_strVoiceMediaFile = ""; // name of the recording; "": there is none
    QString m_strVoiceText = "";      // "": the widget's own text
    double m_dVoiceDelay = 0;         // seconds before a recording starts
    int m_nVoiceRate = 0;
    int m_nVoicePitch = 0;
    int m_nVoiceVolume = 100; // of a recording, in percent
    bool m_bVisibleIcon = false;
    QByteArray m_WaveMemoryStream = ""; // WAV or MP3
};
