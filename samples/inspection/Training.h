#pragma once

#include "samples/App.h"

namespace sample {

// Plays a training video, above a banner.
void offerTrainingVideo(App &app);

} // namespace sample
