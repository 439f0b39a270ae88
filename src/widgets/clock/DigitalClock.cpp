#include "widgets/clock/DigitalClock.h"

#include "engine/widget/Events.h"
#include "foundation/graphics/ObjectFont.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "widgets/clock/DigitalClockAttrib.h"
#include "widgets/clock/DigitsView.h"

#include <cmath>

namespace {

using Kind = DigitalClockAttrib::Kind;

const QString tick = QStringLiteral("tick");

// Files and scripts may give any number, or none.
double lengthOfTime(double seconds)
{
    return seconds > 0 ? qMin(seconds, double(INT_MAX)) : 0;
}

QString hoursToSeconds(qint64 seconds, const char *format)
{
    return QString::asprintf(format, int(seconds / 3600 % 60), int(seconds / 60 % 60), int(seconds % 60));
}

} // namespace

QString DigitalClock::shownText() const
{
    return m_pDrawView ? m_pDrawView->text() : "";
}

void DigitalClock::start()
{
    if (m_bTicking || kind() < Kind::Clock || kind() > Kind::Timer)
        return;
    if (!m_bStart) {
        m_nTimerLeft = timerSeconds();
        m_dStopWatchTime = std::exchange(m_dAdditionalTime, 0);
    }
    m_bStart = m_bTicking = true;
    m_dStopWatchSince = plat::Clock::now();
    m_calls.every(
        kind() == Kind::StopWatch ? 0.01 : 1, [this] { drawItem(); }, tick);
}

void DigitalClock::stop()
{
    initSubControl();
    drawItem();
}

void DigitalClock::pause()
{
    if (m_bTicking)
        m_dStopWatchTime += plat::Clock::now() - m_dStopWatchSince;
    m_bTicking = false;
    m_calls.cancel(tick);
}

void DigitalClock::setTime(double seconds)
{
    if (kind() == Kind::Clock)
        m_clockTime = timeOfDay(seconds);
    else if (kind() == Kind::StopWatch)
        m_dAdditionalTime = lengthOfTime(seconds);
    else if (kind() == Kind::Timer)
        getAttrib<DigitalClockAttrib>()->setTimerSeconds(seconds);
}

QString DigitalClock::getTime() const
{
    if (kind() == Kind::Clock)
        return m_clockTime.toString("HHmmss");
    if (kind() == Kind::Timer)
        return hoursToSeconds(timerSeconds(), "%02d%02d%02d");
    if (kind() != Kind::StopWatch || (!m_bStart && m_dAdditionalTime == 0))
        return "000000";
    const qint64 time = stopWatchMilliseconds();
    const qint64 hours = time / 3600000;
    return QString::asprintf("%02d%02d%02d%03d", int(m_bStart ? hours % 60 : hours), int(time / 60000 % 60),
                             int(time / 1000 % 60), int(time % 1000));
}

void DigitalClock::setRunmode()
{
    initControl();
    initSubControl();
    if (const auto *attrib = getAttrib<DigitalClockAttrib>(); attrib && attrib->autoPlay())
        start();
}

void DigitalClock::initControl()
{
    auto *both = makeControl<plat::View>();
    if (!both)
        return;
    both->takesTouches = false;
    m_pBackgroundView = both->add<DigitsView>(both->bounds());
    m_pBackgroundView->setText(kind() == Kind::StopWatch ? "88:88.88" : "88:88:88");
    m_pDrawView = both->add<DigitsView>(both->bounds());
}

void DigitalClock::drawItem()
{
    LumoClock::drawItem();
    const auto *attrib = getAttrib<DigitalClockAttrib>();
    if (!attrib)
        return;
    const QString text = attrib->isHidden() ? "" : nextDisplayData();
    if (!control() || !m_pDrawView)
        return;
    const ObjectFont *designed = attrib->getFont(attrib->getFontKey());
    const Font font = designed ? designed->getFont() : Font("", 0, 12);
    control()->setAlpha(1); // the unlit segments don't fade
    m_pBackgroundView->setLook(font, QColor::fromRgbF(0.9F, 0.9F, 0.9F));
    m_pDrawView->setLook(font, attrib->getColorFore().getColor());
    m_pDrawView->setText(text);
    m_pDrawView->setAlpha(attrib->getOpacity() / 100.0);
    if (attrib->getBorderStyle() != 0)
        m_pDrawView->setBorder(1, attrib->getColorBorder().value_or(Color(0, 0, 0)).getColor());
}

int DigitalClock::kind() const
{
    const auto *attrib = getAttrib<DigitalClockAttrib>();
    return attrib ? attrib->functionKind() : -1;
}

void DigitalClock::initSubControl()
{
    pause();
    m_bStart = false;
    m_clockTime = plat::Device::now().time();
}

QString DigitalClock::nextDisplayData()
{
    if (kind() == Kind::Clock)
        return std::exchange(m_clockTime, m_clockTime.addSecs(1)).toString("HH:mm:ss");
    if (kind() == Kind::Timer)
        return nextDisplayDataForTimer();
    if (kind() != Kind::StopWatch)
        return "88:88:88";
    const qint64 time = stopWatchMilliseconds();
    return QString::asprintf("%02d:%02d.%02d", int(time / 60000 % 60), int(time / 1000 % 60), int(time % 1000 / 10));
}

QString DigitalClock::nextDisplayDataForTimer()
{
    if (!m_bStart || --m_nTimerLeft >= 1)
        return hoursToSeconds(timerSeconds(), "%02d:%02d:%02d");
    stop();
    raiseNestedEvent(WidgetEvent::TimerEnded);
    return "00:00:00";
}

qint64 DigitalClock::stopWatchMilliseconds() const
{
    if (!m_bStart)
        return qint64(m_dAdditionalTime) * 1000;
    const double seconds = m_dStopWatchTime + (m_bTicking ? plat::Clock::now() - m_dStopWatchSince : 0);
    return std::llround(seconds * 1e6) / 1000; // a sum of doubles may fall short of a whole millisecond
}

int DigitalClock::timerSeconds() const
{
    return m_bStart ? m_nTimerLeft : int(lengthOfTime(getAttrib<DigitalClockAttrib>()->timerSeconds()));
}
