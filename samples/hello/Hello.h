#pragma once

#include "samples/writer/Package.h"

namespace sample {

// One form that greets the person whose name is typed.
Form helloForm();
Package hello();

} // namespace sample
