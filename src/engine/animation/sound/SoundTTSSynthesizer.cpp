#include "engine/animation/sound/SoundTTSSynthesizer.h"

#include "engine/animation/sound/SoundTTSAnimation.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Clock.h"

#include <algorithm>

namespace {

constexpr double RequestGap = 0.3 - 1e-6; // seconds, less what rounding takes

} // namespace

std::shared_ptr<SoundTTSSynthesizer> SoundTTSSynthesizer::sharedTTS()
{
    static std::weak_ptr<SoundTTSSynthesizer> shared;
    auto synthesizer = shared.lock();
    if (!synthesizer)
        shared = synthesizer = std::make_shared<SoundTTSSynthesizer>();
    return synthesizer;
}

void SoundTTSSynthesizer::playTTSWithUtterance(const plat::Speech::Words &utterance, SoundTTSAnimation *delegate)
{
    const double now = plat::Clock::now();
    if (m_acceptedAt && now - *m_acceptedAt < RequestGap)
        return;
    m_acceptedAt = now;
    if (delegate == m_pCurrentDelegate && isSpeaking()) {
        m_stack.clear();
        ttsStopWithdDlegate(delegate);
        return;
    }
    if (std::ranges::find(m_stack, delegate, &Request::delegate) == m_stack.end())
        m_stack.push_back({utterance, delegate});
    play();
}

void SoundTTSSynthesizer::ttsStopWithdDlegate(const SoundTTSAnimation *delegate)
{
    std::erase_if(m_stack, [delegate](const Request &request) { return request.delegate == delegate; });
    if (delegate != m_pCurrentDelegate)
        return;
    m_pCurrentDelegate = nullptr;
    plat::service<plat::Speech>().stop();
    VxLog::info("SoundTTSSynthesizer : stop");
    play();
}

// Widgets use the device's voice too. When they stop it, a text that has not begun is forgotten without a word.
bool SoundTTSSynthesizer::isSpeaking() const
{
    return m_pCurrentDelegate && plat::service<plat::Speech>().isSpeaking();
}

void SoundTTSSynthesizer::play()
{
    VxLog::info("SoundTTSSynthesizer : play");
    if (m_stack.empty() || isSpeaking())
        return;
    Request request = std::move(m_stack.back());
    m_stack.pop_back();
    m_pCurrentDelegate = request.delegate;
    request.utterance.onEnd = [](bool) {
        sharedTTS()->didFinishSpeechUtterance();
    }; // a text that a widget has cut off counts as spoken
    plat::service<plat::Speech>().speak(request.utterance);
}

void SoundTTSSynthesizer::didFinishSpeechUtterance()
{
    SoundTTSAnimation *delegate = std::exchange(m_pCurrentDelegate, nullptr);
    if (!delegate)
        return;
    delegate->didFinishSpeechUtterance();
    play();
}
