/*
 * start() and stop() each pass their own name to notBuilt() and keep no state here.
 */
#include "platform/Spinner.h"

#include "platform/NotBuilt.h"

namespace plat {

Spinner::Spinner(bool) {}

void Spinner::start()
{
    notBuilt("Spinner::start");
}

void Spinner::stop()
{
    notBuilt("Spinner::stop");
}

} // namespace plat
