/*
 * Keeps one picture's frames, the place in its round and the rounds to go, and moves on by timed
 * calls. playGif() sets the rounds, then waitForNext() and actGif() call each other until the last
 * round is over. m_step holds the frame steps and m_ends the timed ends, so stopping the steps
 * leaves an end pending.
 */
#include "widgets/ebook/picture/GifPlayer.h"

#include "foundation/io/VxLog.h"

void GifPlayer::setGif(const Gif &gif)
{
    // Clearing the others here means setGifs() must call this before it adds them. A closed player
    // takes an empty picture instead.
    m_others.clear();
    m_gif = m_bClosed ? Gif() : gif;
}

void GifPlayer::setGifs(const QList<Gif> &gifs)
{
    setGif(gifs.isEmpty() ? Gif() : gifs.last());
    for (int index = 0; index + 1 < gifs.size() && !m_bClosed; ++index)
        m_others.emplace_back([] {}).setGif(gifs[index]);
}

void GifPlayer::rewind()
{
    m_nGifIndex = 0;
    m_nGifCount = 0;
    show(0);
}

void GifPlayer::show(int frame)
{
    m_nShown = frame;
    if (m_gif.view && frame < m_gif.frames.size())
        m_gif.view->setPicture(m_gif.frames[frame]);
}

void GifPlayer::gifAnimationWhenOpenForm(Rule rule)
{
    for (GifPlayer &other : m_others)
        other.gifAnimationWhenOpenForm(rule);
    if (m_gif.frames.isEmpty())
        return;
    if (rule.type == Rule::RoundsOnOpening) {
        playGif(rule.count);
        // Delays of 10, 10 and 20 make a round of 0.4 seconds, so 3 rounds raise the end after
        // 1.2. Endless playing, with count 0, sets no end.
        const double round = std::accumulate(m_gif.delays.begin(), m_gif.delays.end(), 0.0) / 100;
        if (rule.count > 0)
            m_ends.after(round * rule.count, m_onEnd);
    } else if (rule.type == Rule::SecondsOnOpening) {
        playGif(0);
        m_ends.after(rule.count, [this] { stopGif(); });
    }
}

void GifPlayer::tapGifImage(Rule rule)
{
    for (GifPlayer &other : m_others)
        other.tapGifImage(rule);
    if (m_gif.frames.isEmpty() || (rule.type != Rule::RoundsOnTap && rule.type != Rule::SecondsOnTap))
        return;
    stopGif();
    if (m_gif.frames.isEmpty()) // the script has taken the picture away
        return;
    // Seconds are played as endless rounds, which the timed stopGif() below breaks off.
    playGif(rule.type == Rule::RoundsOnTap ? rule.count : 0);
    if (rule.type == Rule::SecondsOnTap)
        m_ends.after(rule.count, [this] { stopGif(); });
}

void GifPlayer::loop()
{
    if (m_gif.view)
        m_gif.view->play(m_gif.frames, 1.0);
}

void GifPlayer::stopGif(bool raise)
{
    for (GifPlayer &other : m_others)
        other.stopGif(false);
    m_step.cancelAll(); // before the event, whose handler may start another picture
    if (m_gif.view)
        m_gif.view->stopPlaying();
    if (raise)
        m_onEnd();
}

void GifPlayer::close()
{
    stopGif(false);
    m_ends.cancelAll();
    m_bClosed = true;
    setGif({});
}

void GifPlayer::playGif(int rounds)
{
    m_nGifCount = rounds;
    VxLog::debug(m_gif.delays.isEmpty() ? "Gif Play Error" : "Gif Play Success");
    if (!m_gif.delays.isEmpty())
        waitForNext();
}

// Waits by a repeating call, since nobody should wait for the end of a playing picture: see Clock::isWaiting().
void GifPlayer::waitForNext()
{
    m_step.cancelAll();
    m_step.every(delay(m_nGifIndex) / 100.0, [this] { actGif(); });
}

void GifPlayer::actGif()
{
    // With 4 frames and 2 rounds the index runs 1, 2, 3, 0, 1, 2, 3, 0. At the second 0 the count
    // reaches 0 and the steps end before show(), so the last frame stays on the screen.
    const bool isRoundOver = ++m_nGifIndex >= m_gif.frames.size();
    if (isRoundOver)
        m_nGifIndex = 0;
    const bool isLastRoundOver = isRoundOver && m_nGifCount > 0 && --m_nGifCount == 0;
    if (isLastRoundOver || !m_gif.view || m_gif.delays.isEmpty()) {
        m_step.cancelAll();
        return;
    }
    if (m_gif.frames.size() > 1)
        show(m_nGifIndex);
    waitForNext();
}

int GifPlayer::delay(int index) const
{
    // Frames beyond the list take its last delay, and a delay of 0 becomes a hundredth of a
    // second. The list must not be empty, as last() is evaluated even when the index is found.
    return qMax(m_gif.delays.value(index, m_gif.delays.last()), 1);
}
