#pragma once

#include "platform/controls/ImageView.h"
#include "platform/core/Calls.h"

#include <list>

// Steps through the frames of a moving picture, for a number of rounds or of seconds.
class GifPlayer
{
public:
    // When a moving picture starts, and what `count` means.
    struct Rule
    {
        enum Type { RoundsOnOpening, SecondsOnOpening, RoundsOnTap, SecondsOnTap };
        static Rule unpacked(int both) { return {int(unsigned(both) >> 16), both & 0xffff}; }

        int type = RoundsOnOpening;
        int count = 0; // 0 rounds: endless
    };

    struct Gif
    {
        QPointer<plat::ImageView> view;
        QList<QImage> frames; // as they are shown; none: the picture is still
        QList<int> delays;    // hundredths of a second
    };

    explicit GifPlayer(std::function<void()> onEnd) : m_onEnd(std::move(onEnd)) {} // `onEnd` may use the player

    void setGif(const Gif &gif); // steps that are under way go on in the new picture
    // Plays several pictures at once; the end of the last one counts.
    void setGifs(const QList<Gif> &gifs);
    void rewind();
    void showAgain() { show(m_nShown); } // in a new view, which begins with the first frame
    void gifAnimationWhenOpenForm(Rule rule);
    void tapGifImage(Rule rule);
    void loop();                     // without end or event, a round each second
    void stopGif(bool raise = true); // an end that was set by the time still comes
    void close();                    // nothing comes any more

private:
    void show(int frame);
    void playGif(int rounds);
    void waitForNext();
    void actGif();
    int delay(int index) const;

    std::function<void()> m_onEnd;
    Gif m_gif;
    std::list<GifPlayer> m_others; // nobody hears of their ends
    int m_nShown = 0;              // the frame on the screen
    int m_nGifIndex = 0;           // the frame on the screen, or 0 after the last round
    int m_nGifCount = 0;           // rounds to go; 0: endless
    bool m_bClosed = false;
    plat::Calls m_step;
    plat::Calls m_ends;
};
