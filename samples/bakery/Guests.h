/*
 * Declares two calls that each add one form to the app.
 */
#pragma once

#include "samples/App.h"

namespace sample {

void offerSignIn(App &app);
void offerContact(App &app);

} // namespace sample
