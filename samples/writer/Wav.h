#pragma once

#include <QByteArray>

namespace sample {

// A WAV file of that length: a hum of that pitch, which swells and fades. Without a pitch it is silent.
QByteArray wav(double seconds, double hertz = 0);

} // namespace sample
