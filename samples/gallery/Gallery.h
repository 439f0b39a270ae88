#pragma once

#include "samples/writer/Package.h"

namespace sample {

// Begins with a menu in place of a form.
Package gallery();

} // namespace sample
