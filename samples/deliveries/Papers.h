#pragma once

#include "samples/writer/Form.h"

namespace sample {

// The documents that came with a delivery.
Form papersForm();

} // namespace sample
