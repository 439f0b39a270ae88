#include "platform/core/Clock.h"
#include "platform/media/PicturePost.h"
#include "platform/services/PictureDevices.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QFile>
#include <QMediaDevices>
#include <QMediaMetaData>
#include <QMediaPlayer>
#include <QThread>
#include <QVideoFrame>
#include <QVideoSink>

#include <atomic>
#include <optional>

namespace plat {

namespace {

// Qt passes a picture with a palette off as one of three planes, and crashes when it converts the third.
bool hasAllPlanes(QVideoFrame frame)
{
    if (!frame.map(QVideoFrame::ReadOnly))
        return false;
    bool whole = true;
    for (int plane = 0; plane < frame.surfaceFormat().planeCount(); ++plane)
        whole = whole && frame.bits(plane);
    frame.unmap();
    return whole;
}

// A list of films may lead to any file of the user. Players know it by its first letters, whatever its name says, and
// skip tags in front of them.
bool isList(QFile &file)
{
    constexpr int tagHead = 10;
    QByteArray start = file.read(tagHead);
    while (start.startsWith("ID3") && start.size() == tagHead) {
        if (start[5] & 0x10) // has a foot too, which players skip or not
            return true;
        int length = 0;
        for (int i = 6; i < tagHead; ++i)
            length = length << 7 | (start[i] & 0x7f);
        file.seek(file.pos() + length);
        start = file.read(tagHead);
    }
    return start.left(1).trimmed().isEmpty() || start.startsWith('<') || start.startsWith("\xEF\xBB\xBF") ||
           start.startsWith("#EXTM3U") || start.startsWith("ffconcat");
}

// Plays the film; lives in its thread.
class Projector : public QObject
{
public:
    Projector(PicturePost post, std::shared_ptr<const Film::Hears> hears)
        : m_post(std::move(post)), m_hears(std::move(hears))
    {}
    void open(const QUrl &address, const QAudioDevice &speaker);
    void play(double from);
    void show(double at);
    void stop();

private:
    void take(const QVideoFrame &frame);
    void statusChanged(QMediaPlayer::MediaStatus status);
    void shown() // the wanted picture has come, or there is none at that place
    {
        m_wanted.reset();
        m_work.reset();
        m_pPlayer->pause();
    }

    PicturePost m_post;
    std::shared_ptr<const Film::Hears> m_hears;
    QMediaPlayer *m_pPlayer = nullptr;
    std::optional<double> m_wanted; // seconds
    std::optional<Clock::Work> m_work;
};

void Projector::open(const QUrl &address, const QAudioDevice &speaker)
{
    m_pPlayer = new QMediaPlayer(this);
    auto *sink = new QVideoSink(this);
    m_pPlayer->setVideoSink(sink);
    if (!speaker.isNull())
        m_pPlayer->setAudioOutput(new QAudioOutput(speaker, this));
    QString fault;
    connect(m_pPlayer, &QMediaPlayer::errorOccurred, this, [&fault](QMediaPlayer::Error, const QString &text) {
        fault = text.isEmpty() ? "The film cannot be played" : text;
    });
    if (address.isLocalFile()) {
        // The player gets no name: it would follow one like "%*.jpg" as a pattern, and could find another file there.
        auto *file = new QFile(address.toLocalFile(), this);
        if (!file->open(QIODevice::ReadOnly))
            fault = file->errorString();
        else if (isList(*file) || !file->seek(0))
            fault = "This is no film";
        else
            m_pPlayer->setSourceDevice(file); // opens it at once, as setSource() does
    } else {
        m_pPlayer->setSource(address);
    }
    m_pPlayer->disconnect(this);
    const double length = m_pPlayer->duration() / 1000.;
    // Qt divides by the frame rate. The cover of a song has none, and neither have some films.
    const bool hasPicture =
        m_pPlayer->hasVideo() && m_pPlayer->metaData().value(QMediaMetaData::VideoFrameRate).toDouble() > 0;
    if (!hasPicture)
        m_pPlayer->setVideoSink(nullptr);
    if (fault.isEmpty() && !hasPicture && !m_pPlayer->hasAudio())
        fault = "There is neither picture nor sound in it";
    Clock::post([hears = m_hears, fault, length, hasPicture] {
        // Copies, since a call may end the film.
        const auto failed = hears->failed;
        const auto opened = hears->opened;
        if (!fault.isEmpty() && failed)
            failed(fault);
        else if (fault.isEmpty() && opened)
            opened(length, hasPicture);
    });
    connect(sink, &QVideoSink::videoFrameChanged, this, &Projector::take, Qt::QueuedConnection);
    connect(m_pPlayer, &QMediaPlayer::mediaStatusChanged, this, &Projector::statusChanged);
}

void Projector::play(double from)
{
    m_wanted.reset();
    m_work.reset();
    m_pPlayer->setPosition(qint64(1000 * from));
    m_pPlayer->play();
}

// A film that pauses shows no new picture at another place: it runs until one has come.
void Projector::show(double at)
{
    if (!m_pPlayer->videoSink())
        return;
    m_wanted = at;
    m_work.emplace();
    m_pPlayer->setPosition(qint64(1000 * at));
    m_pPlayer->play();
}

void Projector::stop()
{
    shown();
}

void Projector::take(const QVideoFrame &frame)
{
    constexpr double longestFrame = 0.5; // seconds; an older picture belongs to the place before
    const double at = frame.startTime() / 1e6;
    if (!frame.isValid() || (m_wanted && at < *m_wanted - longestFrame))
        return;
    if (hasAllPlanes(frame))
        m_post.put(frame.toImage(), at);
    if (m_wanted)
        shown();
}

void Projector::statusChanged(QMediaPlayer::MediaStatus status)
{
    if (status != QMediaPlayer::EndOfMedia)
        return;
    if (m_wanted)
        shown();
    else
        Clock::post([hears = m_hears] {
            if (const auto ended = hears->ended)
                ended();
        });
}

class DeviceFilm : public Film
{
public:
    DeviceFilm(const QUrl &address, const QAudioDevice &speaker, const Hears &hears);
    ~DeviceFilm() override;
    void play(double from) override
    {
        tell([from](Projector &projector) { projector.play(from); });
    }
    void show(double at) override;
    void stop() override
    {
        tell([](Projector &projector) { projector.stop(); });
    }

private:
    void tell(const std::function<void(Projector &)> &call)
    {
        const auto work = std::make_shared<Clock::Work>(); // held until the call's turn has come
        const auto told = [call, work, projector = m_pProjector] { call(*projector); };
        QMetaObject::invokeMethod(m_pProjector, told, Qt::QueuedConnection);
    }

    PicturePost m_post;
    std::shared_ptr<Hears> m_hears;
    std::shared_ptr<std::atomic<double>> m_next = std::make_shared<std::atomic<double>>(-1); // asked for, not begun
    Projector *m_pProjector;                                                                 // goes with the thread
    QThread *m_pThread = new QThread;
};

DeviceFilm::DeviceFilm(const QUrl &address, const QAudioDevice &speaker, const Hears &hears)
    : m_post(hears.picture), m_hears(std::make_shared<Hears>(hears)), m_pProjector(new Projector(m_post, m_hears))
{
    m_pThread->setObjectName("film");
    m_pProjector->moveToThread(m_pThread);
    QObject::connect(m_pThread, &QThread::finished, m_pProjector, &QObject::deleteLater);
    m_pThread->start();
    tell([address, speaker](Projector &projector) { projector.open(address, speaker); });
}

DeviceFilm::~DeviceFilm()
{
    constexpr int patience = 500; // milliseconds for a server that does not answer
    m_post.close();
    *m_hears = {};
    QObject::connect(m_pThread, &QThread::finished, m_pThread, &QObject::deleteLater);
    m_pThread->quit();
    m_pThread->wait(patience);
}

// Of several places that are asked for at once only the last one counts.
void DeviceFilm::show(double at)
{
    if (m_next->exchange(at) >= 0)
        return;
    tell([next = m_next](Projector &projector) { projector.show(next->exchange(-1)); });
}

} // namespace

extern "C" Film *makeFilm(const QUrl &address, bool silent, const Film::Hears &hears)
{
    return new DeviceFilm(address, silent ? QAudioDevice() : QMediaDevices::defaultAudioOutput(), hears);
}

} // namespace plat
