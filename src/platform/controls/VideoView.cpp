#include "platform/controls/VideoView.h"

#include "platform/controls/VideoBar.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/core/Handler.h"
#include "platform/core/LateLibrary.h"
#include "platform/core/Timeline.h"
#include "platform/services/PictureDevices.h"

#include <QPainter>

#include <cmath>

namespace plat {

namespace {

constexpr double kBarTime = 3; // seconds for which the buttons stay while the film runs
constexpr double kStep = 0.1;  // between two pictures where the clock is moved by hand
constexpr double kSlack = 0.3; // between the film and the clock

bool isByHand()
{
    return Timeline::instance().isStopped();
}

} // namespace

VideoView::VideoView(const QRectF &frame, bool buttons) : View(frame)
{
    setBackground(Qt::black);
    setClips(true);
    takesTouches = buttons;
    m_calls.hear("appEnds", [this](const QVariantMap &) { open({}); }); // the film's thread ends before the program
    if (!buttons)
        return;
    m_pBar = add<VideoBar>();
    m_pBar->onPlay = [this] { m_bPlaying ? pause() : play(); };
    m_pBar->onSeek = [this](double seconds) { seek(seconds); };
    showBar();
}

VideoView::~VideoView() = default;

void VideoView::open(const QUrl &address)
{
    pause();
    m_pFilm.reset();
    m_picture = {};
    m_dAt = m_dLength = 0;
    m_bOpen = m_bPicture = false;
    redraw();
    showBar();
    const auto fail = [this](const QString &error) {
        m_bPlaying = false;
        showBar();
        notify(onError, error);
    };
    if (address.isEmpty())
        return;
    const bool isNear = address.isLocalFile() || address.scheme().isEmpty();
    const auto make = reinterpret_cast<MakeFilm>(lateFunction("media", "makeFilm"));
    if (!make || (!isNear && Device::current().network == 0)) {
        m_calls.after(0, [fail, make] { fail(make ? "No network" : "Films cannot be played here"); });
        return;
    }
    const Film::Hears hears{
        .opened = [this](double length, bool hasPicture) { opened(length, hasPicture); },
        .picture = [this](const QImage &picture, double at) { take(picture, at); },
        .ended = [this] { finish(true); },
        .failed = fail,
    };
    m_pFilm.reset(make(address, DeviceFolder::feedsAll(), hears));
}

void VideoView::play()
{
    if (m_bPlaying || !m_pFilm)
        return;
    m_bPlaying = true;
    if (m_dLength > 0 && m_dAt >= m_dLength)
        m_dAt = 0;
    if (m_bOpen)
        run();
    showBar();
}

void VideoView::pause()
{
    if (!std::exchange(m_bPlaying, false))
        return;
    halt();
    showBar();
}

void VideoView::seek(double seconds)
{
    halt();
    m_dAt = std::max(0.0, m_bOpen && m_dLength > 0 ? std::min(seconds, m_dLength) : seconds);
    if (m_bOpen && m_bPlaying)
        run();
    else if (m_bOpen)
        m_pFilm->show(m_dAt);
    showBar();
}

double VideoView::position() const
{
    const double at = m_since ? m_dAt + Clock::now() - *m_since : m_dAt;
    return m_dLength > 0 ? std::min(at, m_dLength) : at;
}

void VideoView::layout()
{
    if (m_pBar)
        m_pBar->setFrame({0, bounds().height() - barHeight, bounds().width(), barHeight});
}

void VideoView::paint(QPainter &painter)
{
    if (m_picture.isNull())
        return;
    const QSizeF size = QSizeF(m_picture.size()).scaled(bounds().size(), Qt::KeepAspectRatio);
    QRectF place({0, 0}, size);
    place.moveCenter(bounds().center());
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(place, m_picture);
}

void VideoView::touchBegan(const Fingers &fingers)
{
    if (!m_pBar)
        View::touchBegan(fingers);
}

void VideoView::touchEnded(const Fingers &fingers)
{
    if (!m_pBar)
        View::touchEnded(fingers);
    else if (m_pBar->isHidden())
        showBar();
    else if (m_bPlaying)
        m_pBar->setHidden(true);
}

void VideoView::opened(double length, bool hasPicture)
{
    m_bOpen = true;
    m_bPicture = hasPicture;
    m_dLength = length;
    if (length > 0)
        m_dAt = std::min(m_dAt, length);
    if (m_bPlaying)
        run();
    else
        m_pFilm->show(m_dAt);
    showBar();
}

void VideoView::take(const QImage &picture, double at)
{
    m_picture = picture;
    redraw();
    m_dSeenAt = at;
    m_dSeenTime = Clock::now();
    // A server that is too slow holds up the film, and so its time.
    if (m_since && !isByHand() && m_dSeenTime - *m_since > kSlack && std::abs(position() - at) > kSlack) {
        m_dAt = at;
        m_since = m_dSeenTime;
        m_calls.after(
            std::max(0.0, m_dLength - at), [this] { finish(false); }, "run");
    }
}

void VideoView::run()
{
    m_since = m_dSeenTime = Clock::now();
    m_dSeenAt = m_dAt;
    if (isByHand())
        m_calls.every(
            kStep, [this] { m_pFilm->show(position()); }, "run");
    else
        m_pFilm->play(m_dAt);
    if (m_dLength > 0)
        m_calls.after(
            m_dLength - m_dAt, [this] { finish(false); }, "run");
    if (m_pBar)
        m_calls.every(
            0.25, [this] { m_pBar->show(position(), m_dLength, true); }, "run");
}

void VideoView::halt()
{
    m_dAt = position();
    if (!m_since)
        return;
    m_since.reset();
    m_calls.cancel("run");
    m_pFilm->stop();
}

void VideoView::finish(bool isSure)
{
    constexpr double patience = 10; // seconds for pictures that are missing
    if (!m_since)
        return;
    const bool isHeldUp = m_bPicture && !isByHand() && m_dLength - m_dSeenAt > 1;
    if (!isSure && isHeldUp && Clock::now() - m_dSeenTime < patience) {
        m_calls.after(
            kSlack, [this] { finish(false); }, "run");
        return;
    }
    halt();
    m_dAt = std::max(m_dAt, m_dLength);
    m_bPlaying = false;
    showBar();
    notify(onEnd);
}

void VideoView::showBar()
{
    if (!m_pBar)
        return;
    m_pBar->setHidden(false);
    m_pBar->show(position(), m_dLength, m_bPlaying);
    m_calls.cancel("bar");
    if (m_bPlaying)
        m_calls.after(
            kBarTime, [this] { m_pBar->setHidden(true); }, "bar");
}

} // namespace plat
