#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

namespace plat {

// A notification that drops in from the top of the screen and goes by itself, or when it is pushed up.
// A new one takes the place of the one before.
class Banner : public View
{
public:
    static void show(const QString &title, const QString &text, std::function<void()> onTap);

    Banner(const QString &title, const QString &text, std::function<void()> onTap);

private:
    void leave();

    double m_dHeight = 0; // with the gap to the edge of the screen
    Calls m_calls;
};

} // namespace plat
