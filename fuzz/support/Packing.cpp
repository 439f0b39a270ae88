/*
 * Writes gzip and ZIP containers by hand around data that stays uncompressed. Numbers go through
 * one helper that lays them out little-endian, as both formats ask, and a second helper gives the
 * CRC-32 of the plain data. The gzip writer goes straight through the data in blocks, while the
 * ZIP writer fills two buffers side by side, the entries and the directory, and joins them at the
 * end.
 */
#include "support/Packing.h"

#include <QStringEncoder>
#include <QtEndian>

#include <zlib.h>

namespace {

template <class Number> QByteArray little(Number number)
{
    number = qToLittleEndian(number);
    return {reinterpret_cast<const char *>(&number), sizeof number};
}

quint32 checkSum(const QByteArray &data)
{
    return quint32(crc32(0, reinterpret_cast<const Bytef *>(data.constData()), uInt(data.size())));
}

} // namespace

QByteArray storedGzip(const QByteArray &data)
{
    // The length is given because the literal contains zero bytes, at which a plain conversion
    // from a C string would stop.
    QByteArray packed("\x1F\x8B\x08\0\0\0\0\0\0\xFF", 10);
    packed.reserve(data.size() + data.size() / 1000 + 64);
    qsizetype at = 0;
    // The body runs at least once, so empty data still gets the one final block that Deflate
    // needs. 70000 bytes become two blocks, of 65535 and 4465 bytes.
    do {
        const quint16 length = quint16(qMin<qsizetype>(data.size() - at, 0xFFFF));
        const bool isLast = at + length == data.size();
        // A stored block begins with the flag for the last block, whose other bits stay 0, then
        // the length and its complement.
        packed += char(isLast) + little(length) + little(quint16(~length));
        packed.append(data.constData() + at, length);
        at += length;
    } while (at < data.size());
    packed += little(checkSum(data)) + little(quint32(data.size()));
    return packed;
}

QByteArray storedZip(const QMap<QString, QByteArray> &files)
{
    QStringEncoder korean("EUC-KR");
    QByteArray packed, list;
    for (const auto &[title, data] : files.asKeyValueRange()) {
        const QByteArray name = korean.encode(title);
        const quint32 size = quint32(data.size());
        // Version, flags, method, time, date (1 January 2024), check sum, both sizes, lengths of name and extra field.
        const QByteArray facts = little<quint16>(10) + little<quint16>(0) + little<quint16>(0) + little<quint16>(0) +
                                 little<quint16>((2024 - 1980) << 9 | 1 << 5 | 1) + little(checkSum(data)) +
                                 little(size) + little(size) + little(quint16(name.size())) + little<quint16>(0);
        // Taken before the entry is appended, since the directory must point to the start of its
        // local header.
        const quint32 at = quint32(packed.size());
        packed += "PK\3\4" + facts + name;
        packed += data;
        // The ten zero bytes stand for the comment length, disk number and both attribute fields
        // (2 + 2 + 2 + 4).
        list += "PK\1\2" + little<quint16>(10) + facts + QByteArray(10, '\0') + little(at) + name;
    }
    const quint32 at = quint32(packed.size());
    const quint16 count = quint16(files.size());
    packed += list;
    packed += "PK\5\6" + little<quint32>(0) + little(count) + little(count) + little(quint32(list.size())) +
              little(at) + little<quint16>(0);
    return packed;
}
