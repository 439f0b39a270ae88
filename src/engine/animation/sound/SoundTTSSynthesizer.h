#pragma once

#include "platform/services/Speech.h"

#include <memory>
#include <optional>
#include <vector>

class SoundTTSAnimation;

// The one voice of all animations. It speaks one text at a time; of those that wait, the last one comes first.
class SoundTTSSynthesizer
{
public:
    static std::shared_ptr<SoundTTSSynthesizer> sharedTTS(); // the same one as long as anybody keeps it

    // A request within 0.3 seconds of the one before is lost. A request of the animation that speaks turns all speech off.
    void playTTSWithUtterance(const plat::Speech::Words &utterance, SoundTTSAnimation *delegate);
    void ttsStopWithdDlegate(const SoundTTSAnimation *delegate); // ends or drops its speech, without a call to it

private:
    struct Request
    {
        plat::Speech::Words utterance;
        SoundTTSAnimation *delegate; // takes its requests back before it goes
    };

    bool isSpeaking() const;
    void play();
    void didFinishSpeechUtterance();

    std::vector<Request> m_stack;
    SoundTTSAnimation *m_pCurrentDelegate = nullptr;
    std::optional<double> m_acceptedAt; // by the clock
};
