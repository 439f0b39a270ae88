#pragma once

#include <QByteArray>

#include <memory>

namespace plat {

// The samples of a WAV or MP3 file in memory, decoded as they are read.
class SoundFile
{
public:
    static std::unique_ptr<SoundFile> open(const QByteArray &bytes); // nullptr: no sound in it
    ~SoundFile();
    int rate() const;
    int channels() const;
    double length() const; // seconds
    void seek(double seconds);
    qint64 read(float *samples, qint64 frames); // each frame has a sample of every channel; fewer: the end

private:
    struct Data;
    explicit SoundFile(std::unique_ptr<Data> data);
    std::unique_ptr<Data> m_pData;
};

// Writes a WAV file of 16 bits, one channel. What was written is readable at any time.
class SoundWriter
{
public:
    static std::unique_ptr<SoundWriter> open(const QString &file, int rate); // nullptr: it cannot be written
    ~SoundWriter();
    void write(const QList<float> &samples);

private:
    explicit SoundWriter(void *file) : m_pFile(file) {}
    void *m_pFile;
};

} // namespace plat
