/*
 * A view with a share and a tint to set.
 */
#pragma once

#include "platform/View.h"

namespace plat {

class Progress : public View
{
public:
    void setValue(double share);
    void setTint(const QColor &colour);
};

} // namespace plat
