#pragma once

#include "samples/App.h"

namespace sample {

// The report of a visit: its time, a voice note and an attachment, which may be the server's "/manual.txt".
void offerReport(App &app, const QString &server);

} // namespace sample
