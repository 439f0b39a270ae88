#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

namespace plat {

class Toolbar;

// The area at the bottom of the screen that the keys take, with the bar of the edited text box above them.
class Keyboard : public View
{
public:
    static void show(Toolbar *bar); // also for the next text box, or for another bar; nullptr: none
    static void hide();

    void layout() override;
    void paint(QPainter &painter) override;

private:
    static double heightWith(const Toolbar *bar);
    static void slideOut();
    void place();
    void setBar(Toolbar *bar);

    QPointer<Toolbar> m_pBar; // belongs to its text box, which may go first
    Calls m_calls;
};

} // namespace plat
