#pragma once

#include "samples/writer/Form.h"

namespace sample {

// What a form does by itself while it is open: it counts seconds, guards what is saved from its two pages, and hears of its child's end.
Form lifeForm();
// The child of lifeForm(), with nothing but a way back.
Form childForm();

} // namespace sample
