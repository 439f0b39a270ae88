#pragma once

#include "platform/view/View.h"

namespace plat {

class Button;
class Label;
class Slider;

// The buttons of a film: play and pause, and a slider between the time that has passed and the length.
class VideoBar : public View
{
public:
    VideoBar();
    std::function<void()> onPlay;
    std::function<void(double seconds)> onSeek;
    void show(double position, double length, bool isPlaying);

    void layout() override;

private:
    Button *m_pPlay; // the controls belong to this view
    Label *m_pPassed, *m_pLength;
    Slider *m_pSlider;
};

} // namespace plat
