#pragma once

#include "samples/writer/Form.h"

namespace sample {

// A parcel to drag onto one of two shelves, among lines, pictures and a heading that moves.
Form shelvesForm();

} // namespace sample
