/*
 * Speaks queued texts one after another and turns speech into text. next() moves a text from
 * m_waiting to m_current and hands it to the voice or, failing that, to the clock; ended() reports
 * it and calls next() again. m_since is set just for a silent text, so pause(), resume() and
 * stop() see by it whether the voice is concerned. Hearing is separate: it plays a script or
 * leaves the work to SpeechService.
 */
#include "platform/services/Speech.h"

#include "platform/core/CallLog.h"
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/devices/SpeechService.h"
#include "platform/devices/Voice.h"
#include "platform/media/SoundDevices.h"

#include <QFile>

#include <algorithm>
#include <deque>

namespace plat {

namespace {

constexpr double kLetter = 0.1;   // seconds that a letter takes at the usual rate
constexpr double kPatience = 5;   // seconds that the engine may take to begin
constexpr double kSentence = 0.5; // of silence end a sentence

// In tests, or without a voice, speaking is silent and takes its time by the clock. Speech becomes text on a
// server, unless the device folder has heard.txt with lines "seconds, text so far".
class PhoneSpeech : public Speech
{
public:
    void speak(const Words &words) override;
    void pause() override;
    void resume() override;
    void stop() override;
    bool isSpeaking() const override { return m_current || !m_waiting.empty(); }
    bool hear(const QString &language, const QString &file,
              std::function<void(const QString &text, bool last)> heard) override;
    void finishHearing() override;
    void stopHearing() override;

private:
    void next();
    void keepTime();
    void limitTime();
    void ended();

    std::deque<Words> m_waiting;
    std::optional<Words> m_current;
    bool m_bPaused = false;
    std::unique_ptr<Voice> m_pVoice;
    double m_dLeft = 0;            // seconds of a silent text
    std::optional<double> m_since; // Clock::now() when these seconds began to count
    Calls m_calls, m_hearing;
    std::function<void()> m_tellLast; // what finishHearing() has told
    std::shared_ptr<SpeechService> m_pService;
};

void PhoneSpeech::speak(const Words &words)
{
    m_waiting.push_back(words);
    if (!m_current)
        m_calls.after(0, [this] { next(); });
}

void PhoneSpeech::next()
{
    // The voice opens on first use. Until it is open next() returns below, and the callback calls
    // it again afterwards, even if there turned out to be no voice.
    if (!m_pVoice && !DeviceFolder::feedsAll() && hasSpeaker()) {
        m_pVoice = std::make_unique<Voice>([this] { next(); });
        m_pVoice->ended = [this] { ended(); };
    }
    if (m_current || m_waiting.empty() || m_bPaused || (m_pVoice && m_pVoice->isOpening()))
        return;
    m_current = std::move(m_waiting.front());
    m_waiting.pop_front();
    CallLog::add("speak", m_current->language + ' ' + m_current->text);
    // The usual rate is 0.5: 40 letters take 4 seconds, at rate 1 they take 2. The lower bound
    // keeps a rate of 0 from dividing by zero.
    m_dLeft = kLetter * double(m_current->text.size()) * 0.5 / std::clamp(m_current->rate, 0.05, 1.0);
    if (m_pVoice && m_pVoice->say(*m_current))
        limitTime();
    else
        keepTime();
    // Runs after the timer is set, so that a stop() from within cancels it too. The copy outlives
    // m_current, which stop() empties.
    if (const auto start = m_current->onStart)
        start();
}

void PhoneSpeech::keepTime()
{
    m_since = Clock::now();
    m_calls.after(
        m_dLeft, [this] { ended(); }, "voice");
}

void PhoneSpeech::limitTime()
{
    // Ends the text if the voice does not report its end: 4 seconds of text get 5 + 40 = 45. After
    // a pause the whole span begins anew.
    m_calls.after(
        kPatience + 10 * m_dLeft, [this] { ended(); }, "voice");
}

void PhoneSpeech::ended()
{
    // m_current is empty and next() is due before onEnd runs, so the handler may call speak() or
    // stop().
    const Words words = *std::exchange(m_current, {});
    m_since.reset();
    m_calls.cancel("voice");
    m_calls.after(0, [this] { next(); });
    if (words.onEnd)
        words.onEnd(true);
}

void PhoneSpeech::pause()
{
    if (!isSpeaking() || m_bPaused)
        return;
    m_bPaused = true;
    m_calls.cancel("voice");
    // A silent text of 4 seconds, paused after 1.5, keeps 2.5. m_since stays set and makes
    // resume() count on.
    if (m_since)
        m_dLeft -= Clock::now() - *m_since;
    else if (m_current)
        m_pVoice->pause();
}

void PhoneSpeech::resume()
{
    if (!m_bPaused)
        return;
    m_bPaused = false;
    if (!m_current) {
        m_calls.after(0, [this] { next(); });
    } else if (m_since) {
        keepTime();
    } else {
        m_pVoice->resume();
        limitTime();
    }
}

void PhoneSpeech::stop()
{
    // Texts that still waited go without onEnd; the current one gets onEnd(false).
    m_waiting.clear();
    m_calls.cancelAll();
    m_bPaused = false;
    if (!m_current)
        return;
    if (!m_since)
        m_pVoice->stop();
    const Words words = *std::exchange(m_current, {});
    m_since.reset();
    if (words.onEnd)
        words.onEnd(false);
}

bool PhoneSpeech::hear(const QString &language, const QString &file,
                       std::function<void(const QString &text, bool last)> heard)
{
    stopHearing();
    QFile script(Device::folder() + "/heard.txt");
    if (!file.isEmpty() && !QFile::exists(file))
        return false;
    const auto tellNothing = [heard] { heard("", true); };
    m_tellLast = tellNothing;
    if (Device::folder().isEmpty() || !script.open(QFile::ReadOnly)) {
        m_pService = SpeechService::start(language, file, std::move(heard));
        return bool(m_pService);
    }
    double seconds = 0;
    QString text;
    while (!script.atEnd()) {
        const QString line = QString::fromUtf8(script.readLine()).trimmed();
        if (!line.contains(','))
            continue;
        // Seconds count from hear(), not from the line before. "1, good" and "2.5, good day" come
        // at 1 and 2.5, and "good day" again as the last at 3.
        seconds = line.section(',', 0, 0).toDouble();
        text = line.section(',', 1).trimmed();
        m_hearing.after(seconds, [this, heard, text] {
            m_tellLast = [heard, text] { heard(text, true); };
            heard(text, false);
        });
    }
    m_hearing.after(seconds + kSentence, [this, heard, text, tellNothing] {
        // Set before heard runs, since the handler may begin another hearing with an m_tellLast of
        // its own.
        m_tellLast = tellNothing;
        heard(text, true);
    });
    return true;
}

void PhoneSpeech::finishHearing()
{
    // True: the reply to a request will bring the last text. Otherwise the latest text is told
    // here, and the exchange leaves nothing for a second call.
    if (m_pService && m_pService->finish())
        return;
    m_hearing.cancelAll();
    if (m_tellLast)
        m_hearing.after(0, std::exchange(m_tellLast, {}));
}

void PhoneSpeech::stopHearing()
{
    m_hearing.cancelAll();
    m_tellLast = {};
    m_pService.reset();
}

} // namespace

extern "C" Speech *makeSpeech()
{
    return new PhoneSpeech;
}

} // namespace plat
