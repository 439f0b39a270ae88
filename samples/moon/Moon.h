#pragma once

#include "samples/writer/Book.h"

namespace sample {

// Four pages about the moon, with a page master and a navigation bar.
Book moonBook();
Package moon();

} // namespace sample
