#pragma once

#include "samples/App.h"

namespace sample {

void offerTraining(App &app);

} // namespace sample
