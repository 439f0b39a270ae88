#pragma once

#include <QString>

#include <memory>

namespace plat {
struct Speech;
}

class TTSManagerDelegate
{
public:
    virtual void startOfTTS() = 0;
    virtual void endOfTTS() = 0; // not for a text that was stopped; the manager may be destroyed in this call

protected:
    ~TTSManagerDelegate() = default;
};

// Speaks the texts of one widget, one after the other. It has a voice of its own, so that it stops no other speaker.
class TTSManager
{
public:
    TTSManager();
    ~TTSManager();

    void playTTS(const QString &text);
    double getVoiceRate() const; // as the platform counts
    void stopTTS();
    void pauseTTS();
    void resumeTTS();

    TTSManagerDelegate *delegate = nullptr;
    QString targetLanguage = "ko-KR";
    int voiceRate = 0;     // -10, -5, 0, 5 or 10; any other number is a percentage
    bool bStopTTS = false; // a text was stopped; the delegate clears it

private:
    std::unique_ptr<plat::Speech> m_pSynthesizer;
};
