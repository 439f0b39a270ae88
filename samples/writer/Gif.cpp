/*
 * Builds an animated GIF in memory. gif() asks a function for the colour of each pixel, turns it
 * into an index of one palette that all frames share, and writes the indexes as LZW codes without
 * compressing them. The palette grows while the frames are made, so the head that holds it is
 * built last and put in front.
 */
#include "samples/writer/Gif.h"

namespace sample {

namespace {

constexpr int kPaletteSize = 256; // the first entry is the clear one

// Two bytes, the low one first: 300 becomes 2C 01.
QByteArray word(int number)
{
    return QByteArray(1, char(number)) + char(number >> 8);
}

quint32 plainColour(int frame, int, int)
{
    // Red moves right by 0, 8 or 16 bits; frame 1 gives 0x00FF00, green.
    return 0xFF000000 | 0xFF0000 >> frame % 3 * 8;
}

char indexIn(QList<quint32> &palette, quint32 colour)
{
    // Clear pixels share entry 0, whatever their other bits are.
    if (colour >> 24 == 0)
        return 0;
    if (!palette.contains(colour))
        palette.append(colour);
    if (palette.size() > kPaletteSize)
        qFatal("The picture has too many colours");
    return char(palette.indexOf(colour));
}

// Each pixel as a code of its own. The reader's table is cleared so often that all codes keep their 9 bits.
QByteArray codesOf(const QByteArray &pixels)
{
    constexpr int clear = 256, end = 257;
    QByteArray bytes;
    int bits = 0, count = 0;
    const auto put = [&](int code) {
        // A new code goes above the bits that still wait, and full bytes leave at the low end.
        // Code 256 first sends a 00 and keeps one bit, a 1.
        bits |= code << count;
        for (count += 9; count >= 8; count -= 8, bits >>= 8)
            bytes += char(bits);
    };
    for (qsizetype i = 0; i < pixels.size(); ++i) {
        // Codes would grow to 10 bits once the reader's table reached 512 entries. It restarts at
        // 258 and gains at most one entry per code, so 250 codes stay below that. As i starts at
        // 0, the stream also opens with a clear code.
        if (i % 250 == 0)
            put(clear);
        put(quint8(pixels[i]));
    }
    put(end);
    return count ? bytes + char(bits) : bytes;
}

// Each block starts with its length, and a zero ends the row: 600 bytes become blocks of 255, 255
// and 90.
QByteArray inBlocks(const QByteArray &bytes)
{
    QByteArray blocks;
    for (qsizetype at = 0; at < bytes.size(); at += 255) {
        const QByteArray block = bytes.mid(at, 255);
        blocks += char(block.size()) + block;
    }
    return blocks + '\0';
}

} // namespace

QByteArray gif(const QList<int> &delays, QSize size, const GifColours &colours)
{
    const GifColours colourAt = colours ? colours : plainColour;
    const QByteArray extent = word(size.width()) + word(size.height());
    QList<quint32> palette{0};
    QByteArray frames;
    for (int frame = 0; frame < delays.size(); ++frame) {
        QByteArray pixels;
        for (int y = 0; y < size.height(); ++y)
            for (int x = 0; x < size.width(); ++x)
                pixels += indexIn(palette, colourAt(frame, x, y));
        frames += "\x21\xF9" + inBlocks('\x09' + word(delays[frame]) + '\0'); // 9: clear pixels, wiped afterwards
        // The 8 is the number of bits per pixel, from which the reader derives 9-bit codes and the
        // meaning of 256 and 257.
        frames += '\x2C' + word(0) + word(0) + extent + '\0' + '\x08' + inBlocks(codesOf(pixels));
    }
    QByteArray head = "GIF89a" + extent + '\xF7' + word(0); // F7: the palette follows
    // The head promises 256 entries, so unused ones are filled with zeros.
    palette.resize(kPaletteSize);
    for (const quint32 colour : palette)
        head.append(char(colour >> 16)).append(char(colour >> 8)).append(char(colour));
    return head + frames + ';';
}

} // namespace sample
