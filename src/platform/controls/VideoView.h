#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

#include <QUrl>

#include <optional>

namespace plat {

class VideoBar;
struct Film;

// Plays a film or a sound file: the picture and, when wanted, the usual buttons. Its time is the clock's.
class VideoView : public View
{
public:
    static constexpr double barHeight = 44; // of the buttons, at the lower end
    VideoView(const QRectF &frame, bool buttons);
    ~VideoView() override;
    std::function<void()> onEnd; // at the natural end, where the film stays
    std::function<void(const QString &)> onError;
    void open(const QUrl &address); // pauses at the beginning
    void play();                    // at the end: from the beginning
    void pause();
    void seek(double seconds);
    double position() const;
    double length() const { return m_dLength; } // 0: not known yet
    bool isPlaying() const { return m_bPlaying; }

    void layout() override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;

private:
    void opened(double length, bool hasPicture);
    void take(const QImage &picture, double at);
    void run();
    void halt();
    void finish(bool isSure);
    void showBar();

    std::unique_ptr<Film> m_pFilm;
    VideoBar *m_pBar = nullptr; // belongs to this view
    QImage m_picture;
    double m_dLength = 0;
    double m_dAt = 0;                      // where the present stretch began, or where the film stands
    std::optional<double> m_since;         // Clock::now() when that stretch began, while the film runs
    double m_dSeenAt = 0, m_dSeenTime = 0; // of the last picture: in the film, and by the clock
    bool m_bPlaying = false, m_bOpen = false, m_bPicture = false;
    Calls m_calls;
};

} // namespace plat
