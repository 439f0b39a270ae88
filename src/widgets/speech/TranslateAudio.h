#pragma once

#include <QList>

#include <functional>
#include <memory>

namespace plat {
struct Sounds;
}

// Tells speech from silence: it opens at a level between its bounds, and closes at the 101st quiet one in a row.
struct VoiceGate
{
    [[nodiscard]] bool passes(double level); // decibels

    double gMin = -30;
    double gMax = -10;
    int emptyCount = 0;
    bool detectedSpeech = false;
};

// Measures the level of the microphone, and hands on its samples while somebody speaks. Scripts set its bounds; nothing
// in the program starts it.
class TranslateAudio
{
public:
    static TranslateAudio &sharedInstance();
    TranslateAudio();
    ~TranslateAudio();

    [[nodiscard]] bool start(); // false: there is no microphone
    void stop();

    VoiceGate gate;
    std::function<void(double level)> sendDecibel; // the mean power; 0 is the loudest
    std::function<void(const QList<float> &samples)> processSampleData;

private:
    void measure(const QList<float> &samples);

    std::unique_ptr<plat::Sounds> m_pMicrophone; // while it is on
};
