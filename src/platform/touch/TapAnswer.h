#pragma once

#include <QtGlobal>

namespace plat {

// Lives while the app does what a tap asks for. If a server keeps the user waiting meanwhile, he taps again, since
// nothing seems to happen: such taps count no more.
class TapAnswer
{
public:
    TapAnswer();
    ~TapAnswer();
    Q_DISABLE_COPY(TapAnswer)
    static void waitsForServer(); // told by each request that blocks

private:
    const int m_nWaits;
};

} // namespace plat
