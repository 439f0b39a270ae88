#pragma once

#include "samples/writer/Form.h"

namespace sample {

// The state in which a delivery came.
Form deliveryForm();

} // namespace sample
