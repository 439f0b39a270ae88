#pragma once

#include "samples/writer/Form.h"

namespace sample {

// A stage with shapes, and a button for each kind of animation. No script starts them.
Form motionForm();

} // namespace sample
