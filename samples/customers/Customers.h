#pragma once

#include "samples/writer/Package.h"

namespace sample {

// Walks through customers and changes them.
Form customerForm();
// The orders of all customers.
Form orderForm();
Package customers();

} // namespace sample
