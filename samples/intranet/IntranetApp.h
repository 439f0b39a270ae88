#pragma once

#include "samples/App.h"

namespace sample {

// The staff pages of a small firm.
App intranet(const QString &server = LocalServer);

} // namespace sample
