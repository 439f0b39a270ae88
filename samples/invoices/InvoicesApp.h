#pragma once

#include "samples/App.h"

namespace sample {

// Invoices and quotes with their lines.
App invoices();

} // namespace sample
