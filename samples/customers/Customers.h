#pragma once

#include "samples/writer/Package.h"

namespace sample {

// Walks through customers and changes them.
Form customerForm();
// The orders of one customer.
Form orderForm();
Package customers();

} // namespace sample
