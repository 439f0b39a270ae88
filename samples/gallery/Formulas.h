#pragma once

#include "samples/writer/Form.h"

namespace sample {

// A bill whose numbers follow from each other.
Form formulaForm();

} // namespace sample
