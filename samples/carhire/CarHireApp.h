#pragma once

#include "samples/App.h"

namespace sample {

// A car hire firm checks the cars that come back.
App carhire(const QString &server = LocalServer);

} // namespace sample
