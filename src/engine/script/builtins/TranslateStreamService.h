#pragma once

#include <QDateTime>
#include <QString>

// What scripts have set for speech and its translation, for all forms, and what was heard last.
struct TranslateStreamService
{
    static TranslateStreamService &sharedInstance();

    // For the recogniser: "en" gives "en-US". A null code stands for the source language, an unknown one is Korean.
    QString getLocaleForSpeech(const QString &code) const;

    QString SourceLang = "ko";
    QString TargetLang = "en";
    int MinDecibel = 20; // how loud speech has to be, from 2 to 4
    int MaxDecibel = 40;
    int AutoRecog = 3000; // milliseconds of silence
    QString Gender = "남";
    int Speed = 100;
    int Volume = 100;
    int Mode = 0;

    QString STT_Text; // heard
    QString TTS_Text; // spoken
    bool IsSpeeched = false;
    QDateTime StartTime; // of the first text that was heard
};
