#include "platform/devices/Voice.h"

#include "platform/core/Clock.h"
#include "platform/core/Handler.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace plat {

namespace {

QList<Voice *> g_voices; // on the main thread

// Two letters, as the server wants them. Asking it for its voices would take seconds.
QByteArray languageOf(const QString &language)
{
    static const QByteArrayList spoken{"ar", "bg", "ca", "cs", "da", "de", "el", "en", "es", "fi", "fr",
                                       "he", "hi", "hr", "hu", "id", "it", "ja", "ko", "ms", "nb", "nl",
                                       "pl", "pt", "ro", "ru", "sk", "sv", "th", "tr", "uk", "vi", "zh"};
    const QByteArray code = language.left(2).toLower().toLatin1();
    return spoken.contains(code) ? code : "ko";
}

} // namespace

Voice::Voice(std::function<void()> opened)
{
    g_voices << this;
    // The first connection starts the server, which takes a second.
    m_opening = std::thread([this, opened, alive = std::weak_ptr<bool>(m_pAlive)] {
        char *error = nullptr;
        m_pConnection = spd_open2("app", nullptr, nullptr, SPD_MODE_THREADED, nullptr, 1, &error);
        if (!m_pConnection) {
            qWarning("There is no voice: %s", error ? error : "no speech server");
            std::free(error);
        } else {
            m_pConnection->callback_end = m_pConnection->callback_cancel = told;
            spd_set_notification_on(m_pConnection, SPD_END);
            spd_set_notification_on(m_pConnection, SPD_CANCEL);
        }
        Clock::post([this, opened, alive] {
            if (alive.expired())
                return;
            m_bOpening = false;
            opened();
        });
    });
}

Voice::~Voice()
{
    m_opening.join();
    g_voices.removeOne(this);
    if (m_pConnection) {
        spd_cancel(m_pConnection);
        spd_close(m_pConnection);
    }
}

bool Voice::say(const Speech::Words &words)
{
    if (m_bOpening || !m_pConnection)
        return false;
    spd_set_language(m_pConnection, languageOf(words.language));
    spd_set_voice_rate(m_pConnection, std::clamp(qRound(200 * words.rate - 100), -100, 100));
    spd_set_voice_pitch(m_pConnection, qRound(100 * std::log2(std::clamp(words.pitch, 0.5, 2.0))));
    spd_set_volume(m_pConnection, std::clamp(qRound(200 * words.volume - 100), -100, 100));
    m_nText = spd_say(m_pConnection, SPD_TEXT, words.text.toUtf8());
    return m_nText >= 0;
}

// Runs on a thread of the server's library. The server numbers the texts of all its connections in one row.
void Voice::told(size_t text, size_t, SPDNotificationType)
{
    Clock::post([text] {
        const auto voice = std::ranges::find(g_voices, int(text), &Voice::m_nText);
        if (voice == g_voices.end())
            return; // the text was stopped
        (*voice)->m_nText = -1;
        notify((*voice)->ended);
    });
}

void Voice::pause()
{
    if (m_nText >= 0)
        spd_pause(m_pConnection);
}

void Voice::resume()
{
    if (m_nText >= 0)
        spd_resume(m_pConnection);
}

void Voice::stop()
{
    if (std::exchange(m_nText, -1) >= 0)
        spd_cancel(m_pConnection);
}

} // namespace plat
