#pragma once

#include "samples/Package.h"

namespace sample {

// Begins with a menu in place of a form.
Package gallery();

} // namespace sample
