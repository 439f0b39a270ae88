#include "platform/touch/TapAnswer.h"

#include "platform/screen/Screen.h"
#include "platform/screen/Window.h"

namespace plat {

namespace {

thread_local int t_waits = 0; // other threads don't hold up the screen

} // namespace

TapAnswer::TapAnswer() : m_nWaits(t_waits) {}

TapAnswer::~TapAnswer()
{
    if (t_waits == m_nWaits)
        return;
    Screen::cancel(); // a finger that came down before the request began
    Window::dropWaitingClicks();
}

void TapAnswer::waitsForServer()
{
    ++t_waits;
}

} // namespace plat
