#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

namespace plat {

class ScrollView;

// The thin marks at the edges of a scroll view, which tell where in its content it stands.
class ScrollBars
{
public:
    explicit ScrollBars(ScrollView &scroll) : m_scroll(scroll) {}
    void show(); // while the content moves
    void hide(double pause = 0.3);
    void place(); // after any change of the scroll view

private:
    struct Track;
    void place(QPointer<View> &bar, const Track &track);

    ScrollView &m_scroll;
    QPointer<View> m_pVertical, m_pHorizontal; // in the scroll view, once they are needed
    bool m_bShown = false;
    Calls m_calls;
};

} // namespace plat
