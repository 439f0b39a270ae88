#pragma once

#include "platform/controls/ImageView.h"

#include <QTime>

// A clock face with three hands. Until they are set they hang down.
class ClockView : public plat::ImageView
{
public:
    ClockView();
    void start(); // shows the present time, and again each second
    void stop();
    void updateClock(QTime time);

    void layout() override;

private:
    plat::View *m_pHourHand, *m_pMinHand, *m_pSecHand; // belong to this view
    plat::Calls m_ticks;
};
