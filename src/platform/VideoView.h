#pragma once

#include "platform/View.h"

#include <QUrl>

namespace plat {

// Picture and, when wanted, the usual buttons.
class VideoView : public View
{
public:
    VideoView(const QRectF &frame, bool buttons);
    std::function<void()> onEnd;
    std::function<void(const QString &)> onError;
    void open(const QUrl &address);
    void play();
    void pause();
    void seek(double seconds);
    double position() const;
    double length() const; // 0: not known yet
};

} // namespace plat
