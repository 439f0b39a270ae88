/*
 * Turns buffers of microphone samples into decibel readings and lets the gate decide whether the
 * samples follow. start() shuts the gate and opens a new microphone, whose buffers reach
 * measure(); stop() lets that microphone go. The gate keeps its state from one buffer to the next.
 */
#include "widgets/speech/TranslateAudio.h"

#include "platform/core/Handler.h"
#include "platform/services/Sounds.h"

#include <cmath>
#include <numeric>

namespace {

constexpr double quietLevel = -30;
constexpr int longestQuiet = 100; // readings
constexpr double silence = -120;

double averagePower(const QList<float> &samples)
{
    const double sum = std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0);
    // Samples of 0.1 have a mean power of 0.01, so -20. Zeros and an empty list never reach the
    // logarithm or the division.
    return sum > 0 ? std::max(silence, 10 * std::log10(sum / double(samples.size()))) : silence;
}

} // namespace

bool VoiceGate::passes(double level)
{
    if (gMin < level && level < gMax)
        detectedSpeech = true;
    if (!detectedSpeech)
        return false;
    // A level of -5 cannot open the gate with the default bounds, but it keeps an open one open.
    if (level >= quietLevel)
        emptyCount = 0;
    else if (emptyCount++ >= longestQuiet)
        detectedSpeech = false;
    return detectedSpeech;
}

TranslateAudio &TranslateAudio::sharedInstance()
{
    static TranslateAudio meter;
    return meter;
}

TranslateAudio::TranslateAudio() = default;

TranslateAudio::~TranslateAudio() = default;

bool TranslateAudio::start()
{
    stop();
    gate.emptyCount = 0;
    gate.detectedSpeech = false;
    m_pMicrophone = plat::Sounds::make();
    return m_pMicrophone->listen([this](const QList<float> &samples) { measure(samples); });
}

void TranslateAudio::stop()
{
    if (const auto microphone = std::exchange(m_pMicrophone, {}))
        microphone->stopListening();
}

void TranslateAudio::measure(const QList<float> &samples)
{
    const double level = averagePower(samples);
    plat::notify(sendDecibel, level);
    // The handler of the level may have called stop(), which empties m_pMicrophone.
    if (gate.passes(level) && m_pMicrophone)
        plat::notify(processSampleData, samples);
}
