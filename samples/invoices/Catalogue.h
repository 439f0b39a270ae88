#pragma once

#include "samples/App.h"

namespace sample {

void offerCatalogue(App &app); // products as cards, with their groups, tags and sizes

} // namespace sample
