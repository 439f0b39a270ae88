#pragma once

#include "platform/View.h"

namespace plat {

class Spinner : public View
{
public:
    explicit Spinner(bool large = false);
    void start();
    void stop();
}; // hidden when stopped

} // namespace plat
