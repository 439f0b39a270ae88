#pragma once

#include "samples/App.h"

namespace sample {

// A technician checks machines on site.
App inspection(const QString &server = LocalServer);

} // namespace sample
