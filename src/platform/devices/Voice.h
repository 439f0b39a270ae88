#pragma once

#include "platform/services/Speech.h"

#include <libspeechd.h>

#include <functional>
#include <memory>
#include <thread>

namespace plat {

// The voice of this computer, which belongs to its speech server. Each has its own connection to it.
class Voice
{
public:
    explicit Voice(std::function<void()> opened); // called when the server has answered, also when there is none
    ~Voice();
    Q_DISABLE_COPY(Voice)
    bool isOpening() const { return m_bOpening; }
    // False: there is no voice. Else ended() follows, unless stop() comes before.
    [[nodiscard]] bool say(const Speech::Words &words);
    std::function<void()> ended;
    void pause();
    void resume();
    void stop();

private:
    static void told(size_t text, size_t client, SPDNotificationType kind);

    bool m_bOpening = true;
    int m_nText = -1;                       // the server's number of the present text
    SPDConnection *m_pConnection = nullptr; // set by the thread, valid once opening is over
    std::shared_ptr<bool> m_pAlive = std::make_shared<bool>(true);
    std::thread m_opening;
};

} // namespace plat
