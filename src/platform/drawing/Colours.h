#pragma once

#include <QColor>

namespace plat {

// The colours of controls that nobody has coloured.
struct Colours
{
    static constexpr QColor accent{0, 122, 255};
    static constexpr QColor on{52, 199, 89};
    static constexpr QColor track{229, 229, 234}; // what a control fills while it is off or empty
    static constexpr QColor line{198, 198, 200};
    static constexpr QColor bar{249, 249, 249};
    static constexpr QColor darkBar{28, 28, 30};
};

} // namespace plat
