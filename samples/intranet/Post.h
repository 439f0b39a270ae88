#pragma once

#include "samples/App.h"

namespace sample {

void offerPost(App &app);

} // namespace sample
