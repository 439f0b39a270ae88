#pragma once

#include "samples/Form.h"

namespace sample {

// A bill whose numbers follow from each other.
Form formulaForm();

} // namespace sample
