#pragma once

#include "samples/App.h"

namespace sample {

// Asks for a login at the app server before its first form opens.
Package members(const QString &server = LocalServer);

} // namespace sample
