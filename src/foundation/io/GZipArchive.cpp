/*
 * Packs and unpacks whole byte arrays in memory with zlib. Unpacking grows its buffer until the
 * stream ends, fails or reaches mostBytes, while packing reserves enough for a single call. Both
 * set up a z_stream and must end it on each path after a successful start, or its memory leaks.
 */
#include "foundation/io/GZipArchive.h"

#include "foundation/io/VxLog.h"

#include <QFile>

#include <zlib.h>

namespace {

constexpr int anyHeader = 47;            // window bits: 15 and "find out whether it is gzip or zlib"
constexpr int gzipHeader = 31;           // 15 and "write gzip"
constexpr qsizetype mostBytes = 1 << 30; // a small file that pretends to hold more is an attack

} // namespace

QByteArray GZipArchive::gzipInflate(const QString &path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        VxLog::error("GZFile read Failed!");
        return {};
    }
    VxLog::info("GZFile read success");
    return gzipInflateWithData(file.readAll());
}

QByteArray GZipArchive::gzipInflateWithData(const QByteArray &bytes)
{
    if (bytes.isEmpty()) {
        VxLog::error("Can't uncompress an empty or null NSData object. : gzipInflateWithData");
        return {};
    }
    z_stream stream = {};
    if (inflateInit2(&stream, anyHeader) != Z_OK) {
        VxLog::error("Failed to initError");
        return {};
    }
    stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    // A first guess: 100 packed bytes get room for 214, which doubles to 428 when full.
    QByteArray answer(bytes.size() * 3 / 2 + 64, Qt::Uninitialized);
    int state = Z_OK;
    while (state == Z_OK && qsizetype(stream.total_out) < mostBytes) {
        if (qsizetype(stream.total_out) == answer.size())
            answer.resize(qMin(answer.size() * 2, mostBytes));
        // Set anew in each round, since resize() may have moved the buffer.
        stream.next_out = reinterpret_cast<Bytef *>(answer.data()) + stream.total_out;
        stream.avail_out = uInt(answer.size() - qsizetype(stream.total_out));
        // When the input is used up before the end of the stream, a round without progress returns
        // an error, which ends the loop.
        state = inflate(&stream, Z_SYNC_FLUSH);
    }
    const auto size = qsizetype(stream.total_out);
    inflateEnd(&stream);
    // Only this state means that the stream is complete and its checksum fits.
    if (state != Z_STREAM_END) {
        VxLog::error(size >= mostBytes ? "The packed data is larger than anything that this program reads"
                                       : "The packed data is damaged or cut");
        return {};
    }
    answer.resize(size);
    answer.squeeze();
    // Packed data may hold no bytes at all; that is no failure, so the answer must not be null.
    return answer.isNull() ? QByteArray("") : answer;
}

QByteArray GZipArchive::gzipDeflateWithData(const QByteArray &bytes)
{
    z_stream stream = {};
    constexpr int memory = 8;
    if (bytes.isEmpty() ||
        deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipHeader, memory, Z_DEFAULT_STRATEGY) != Z_OK)
        return {};
    // deflateBound() needs the stream already set up; its bound lets one call with Z_FINISH write
    // everything.
    QByteArray answer(qsizetype(deflateBound(&stream, uLong(bytes.size()))), Qt::Uninitialized);
    stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef *>(answer.data());
    stream.avail_out = uInt(answer.size());
    const int state = deflate(&stream, Z_FINISH);
    answer.resize(qsizetype(stream.total_out));
    deflateEnd(&stream);
    return state == Z_STREAM_END ? answer : QByteArray();
}
