#pragma once

#include "samples/writer/Package.h"

namespace sample {

// Asks for a login at the app server before its first form opens.
Package members(const QString &server = "http://127.0.0.1:8080");

} // namespace sample
