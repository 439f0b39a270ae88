#pragma once

#include "platform/view/View.h"

#include <QUrl>

namespace plat {
class VideoView;
}

// The control of the widgets that play a film or a sound, with the usual buttons. Without a medium it shows nothing
// and does nothing. Times are milliseconds.
class MediaPlayback : public plat::View
{
public:
    // The address of a file of the app, or of one on the web; empty: there is none. The link to a video page is looked
    // up, which blocks, and `filePath` then becomes the address of its stream. `logName` is the widget's class.
    static QUrl findAddress(QString &filePath, const QString &appId, const QString &logName);

    std::function<void()> onEnd; // at each natural end; a medium that repeats has begun anew by then

    void load(const QUrl &address, bool repeats); // in place of the medium before, paused at the beginning
    void unload();

    void play();
    void playFromStart();
    void pause();
    void stop(); // pauses at the beginning
    void seek(double time);
    bool isPlaying() const;
    double position() const;
    double duration() const; // 0: not known yet

    void layout() override;

private:
    plat::VideoView *m_pVideo = nullptr; // belongs to this view
};
