#pragma once

#include "foundation/dialogs/VxModalView.h"

#include <functional>

namespace plat {
class VideoView;
}

// The panel that plays a recording, and where the user can delete it.
class AudioPlayerView : public VxModalView
{
public:
    explicit AudioPlayerView(const QString &file);
    std::function<void()> onDelete; // the user has confirmed, and the panel has closed

    plat::VideoView &player() { return *m_pPlayer; }
    void closePlayerView();

    void backKeyPressed() override { closePlayerView(); }

private:
    void deleteRecordingFile();

    plat::VideoView *m_pPlayer; // belongs to the panel
};
