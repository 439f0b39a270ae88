#pragma once

#include "samples/writer/Form.h"

namespace sample {

// What the warehouse accepts, and how far today's checks have come.
Form limitsForm();

} // namespace sample
