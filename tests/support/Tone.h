#pragma once

#include <QDataStream>
#include <QFile>

// Writes a WAV file with a square wave of a tenth of the full height, which is a power of -20 dB.
inline void writeTone(const QString &path, double seconds)
{
    const int count = int(8000 * seconds);
    QFile file(path);
    if (!file.open(QFile::WriteOnly))
        qFatal("Cannot write %s", qPrintable(path));
    QDataStream out(&file);
    out.setByteOrder(QDataStream::LittleEndian);
    out.writeRawData("RIFF", 4);
    out << 36 + 2 * count;
    out.writeRawData("WAVEfmt ", 8);
    out << 16 << qint16(1) << qint16(1) << 8000 << 16000 << qint16(2) << qint16(16);
    out.writeRawData("data", 4);
    out << 2 * count;
    for (int i = 0; i < count; ++i)
        out << qint16(i % 20 < 10 ? 3277 : -3277);
}
