#pragma once

#include "samples/App.h"

namespace sample {

void offerNews(App &app);
void offerPhotos(App &app, const QString &server); // their files lie in its folder "photos"

} // namespace sample
