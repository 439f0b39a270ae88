#pragma once

#include "platform/View.h"

namespace plat {

class Switch : public View // 51 x 31
{
public:
    std::function<void(Switch &)> onChange; // by finger only, as with all controls
    void setOn(bool on, bool animated = false);
    bool isOn() const;
    void setTint(const QColor &colour);
};

} // namespace plat
