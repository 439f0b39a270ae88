#pragma once

#include "samples/App.h"

namespace sample {

void offerNews(App &app);
void offerPhotos(App &app, const QString &server); // the server has the files in its folder "photos"

} // namespace sample
