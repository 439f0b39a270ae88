#pragma once

#include "samples/App.h"

namespace sample {

// A bakery that delivers.
App bakery(const QString &server = LocalServer);

} // namespace sample
