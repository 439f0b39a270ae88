#include "platform/media/SoundFile.h"

#include <QFile>

#include <sndfile.h>

#include <algorithm>
#include <cstring>

namespace plat {

struct SoundFile::Data
{
    QByteArray bytes;
    sf_count_t at = 0;
    SF_INFO info{};
    SNDFILE *file = nullptr;

    ~Data()
    {
        if (file)
            sf_close(file);
    }
};

namespace {

// The library reads the bytes in memory through these.
template <class Data> SF_VIRTUAL_IO memory()
{
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void *data) { return sf_count_t(static_cast<Data *>(data)->bytes.size()); };
    io.seek = [](sf_count_t offset, int whence, void *data) {
        auto *self = static_cast<Data *>(data);
        const sf_count_t size = self->bytes.size();
        const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? self->at : size;
        return self->at = std::clamp<sf_count_t>(from + offset, 0, size);
    };
    io.read = [](void *to, sf_count_t count, void *data) {
        auto *self = static_cast<Data *>(data);
        count = std::min<sf_count_t>(count, self->bytes.size() - self->at);
        std::memcpy(to, self->bytes.constData() + self->at, size_t(count));
        self->at += count;
        return count;
    };
    io.write = [](const void *, sf_count_t, void *) { return sf_count_t(0); };
    io.tell = [](void *data) { return static_cast<Data *>(data)->at; };
    return io;
}

} // namespace

std::unique_ptr<SoundFile> SoundFile::open(const QByteArray &bytes)
{
    auto data = std::make_unique<Data>();
    data->bytes = bytes;
    SF_VIRTUAL_IO io = memory<Data>();
    data->file = sf_open_virtual(&io, SFM_READ, &data->info, data.get());
    if (!data->file || data->info.frames <= 0 || data->info.samplerate <= 0)
        return nullptr;
    return std::unique_ptr<SoundFile>(new SoundFile(std::move(data)));
}

SoundFile::SoundFile(std::unique_ptr<Data> data) : m_pData(std::move(data)) {}

SoundFile::~SoundFile() = default;

int SoundFile::rate() const
{
    return m_pData->info.samplerate;
}

int SoundFile::channels() const
{
    return m_pData->info.channels;
}

double SoundFile::length() const
{
    return double(m_pData->info.frames) / rate();
}

void SoundFile::seek(double seconds)
{
    sf_seek(m_pData->file, std::clamp<sf_count_t>(sf_count_t(seconds * rate()), 0, m_pData->info.frames), SEEK_SET);
}

qint64 SoundFile::read(float *samples, qint64 frames)
{
    return sf_readf_float(m_pData->file, samples, frames);
}

std::unique_ptr<SoundWriter> SoundWriter::open(const QString &file, int rate)
{
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = 1;
    info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SNDFILE *opened = sf_open(QFile::encodeName(file), SFM_WRITE, &info);
    if (!opened)
        return nullptr;
    sf_command(opened, SFC_SET_UPDATE_HEADER_AUTO, nullptr, SF_TRUE);
    sf_command(opened, SFC_SET_CLIPPING, nullptr, SF_TRUE);
    return std::unique_ptr<SoundWriter>(new SoundWriter(opened));
}

SoundWriter::~SoundWriter()
{
    sf_close(static_cast<SNDFILE *>(m_pFile));
}

void SoundWriter::write(const QList<float> &samples)
{
    sf_writef_float(static_cast<SNDFILE *>(m_pFile), samples.constData(), samples.size());
}

} // namespace plat
