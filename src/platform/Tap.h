/*
 * Declares a gesture with a public number of taps, 1 by default, and a protected counter that
 * starts at 0.
 */
#pragma once

#include "platform/Gesture.h"

namespace plat {

class Tap : public Gesture
{
public:
    int taps = 1;

protected:
    void fingersChanged(const Fingers &fingers) override;
    int m_nDone = 0;
};

} // namespace plat
