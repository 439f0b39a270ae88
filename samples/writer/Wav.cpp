/*
 * Builds the whole sound in memory: a header, then one unsigned byte per sample, with 128 as
 * silence.
 */
#include "samples/writer/Wav.h"

#include "samples/writer/Archive.h"

#include <cmath>

namespace sample {

QByteArray wav(double seconds, double hertz)
{
    constexpr int rate = 8000; // of one channel, a byte each
    const int size = int(rate * seconds);
    Archive file;
    // The size counts what follows it: 36 more header bytes and the samples.
    file.raw("RIFF").int32(36 + size).raw("WAVEfmt ");
    file.int32(16).int16(1).int16(1).int32(rate).int32(rate).int16(1).int16(8);
    file.raw("data").int32(size);
    QByteArray samples(size, 0);
    for (int i = 0; i < size; ++i) {
        const double angle = 2 * M_PI * hertz * i / rate;
        const double wave = std::sin(angle) + std::sin(2 * angle) / 2 + std::sin(3 * angle) / 3;
        // The sines sum to less than 1.84, so samples stay within 74 of 128 and fit a byte.
        samples[i] = char(128 + int(40 * wave * std::sin(M_PI * i / size)));
    }
    return file.raw(samples).body();
}

} // namespace sample
