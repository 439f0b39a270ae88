#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

namespace plat {

// Turns while the app is busy; hidden when stopped.
class Spinner : public View
{
public:
    explicit Spinner(bool large = false); // 20 or 37 points wide
    void start();
    void stop();

    void paint(QPainter &painter) override;

private:
    int m_nStep = 0; // the darkest of the spokes
    Calls m_calls;
};

} // namespace plat
