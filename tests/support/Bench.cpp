/*
 * Puts the state that the whole program shares, such as screen, clock, timeline, folders and
 * services, to a known start before a test and clears it afterwards, so two benches must not live
 * at once. Gestures are calls to Screen with steps of the stopped Clock between them. tap() and
 * hold() both end in the private hold().
 */
#include "support/Bench.h"

#include "platform/core/Clock.h"
#include "platform/core/Program.h"
#include "platform/core/Timeline.h"
#include "platform/io/Bundle.h"
#include "platform/services/Ads.h"
#include "platform/services/Bluetooth.h"
#include "platform/services/Cameras.h"
#include "platform/services/Contacts.h"
#include "platform/services/Gyroscope.h"
#include "platform/services/Location.h"
#include "platform/services/Notifications.h"
#include "platform/services/OtherApps.h"
#include "platform/services/Pedometer.h"
#include "platform/services/Sounds.h"
#include "platform/services/Speech.h"

#include <QDir>

namespace plat {

namespace {

const double g_frame = 1 / 60.;

} // namespace

Bench::Bench(const Device &device)
{
    clear();
    Clock::stop();
    Timeline::instance().restart();
    QDir().mkpath(m_folder.filePath("device"));
    qputenv("PLAT_DEVICE", m_folder.filePath("device").toUtf8());
    Device::setFolders(m_folder.filePath("Documents"), m_folder.filePath("Library"));
    QDir(Device::temporary()).removeRecursively();
    Device::current() = device;
    Device::changed();
    if (!device.today)
        Device::current().today = QDateTime(QDate(2024, 5, 15), QTime(10, 0));
}

Bench::~Bench()
{
    clear();
    Timeline::instance().restart();
    Device::setFolders({}, {});
    Bundle::resetProperties();
}

void Bench::clear()
{
    Screen::cancel();
    // Each removal shortens the list, so the last view is looked up anew every time.
    while (!screen().views().empty())
        screen().views().back()->remove();
    Screen::update();
    slot<Ads>().reset();
    slot<Bluetooth>().reset();
    slot<Cameras>().reset();
    slot<Contacts>().reset();
    slot<Gyroscope>().reset();
    slot<Location>().reset();
    slot<Notifications>().reset();
    slot<OtherApps>().reset();
    slot<Pedometer>().reset();
    slot<Sounds>().reset();
    slot<Speech>().reset();
}

void Bench::step(double seconds)
{
    Clock::step(seconds > 0 ? seconds : g_frame);
}

void Bench::tap(View *view, QPointF at)
{
    hold(view, at == QPointF(-1, -1) ? view->shown().bounds.center() : at, 0.05);
}

void Bench::hold(View *view, double seconds)
{
    hold(view, view->shown().bounds.center(), seconds);
}

void Bench::hold(View *view, QPointF at, double seconds)
{
    // Brings the views to their current places before the point is mapped to the screen.
    Screen::update();
    Screen::press(view->map(at, nullptr));
    Clock::step(seconds);
    Screen::release();
}

void Bench::drag(View *view, QPointF by, double seconds)
{
    Screen::update();
    // Mapped once, so the finger keeps its line even if the view moves along with it.
    const QPointF from = view->map(view->shown().bounds.center(), nullptr);
    // One step a frame, so 0.3 seconds make 18. Shorter drags still get 5 moves, and the last one
    // lands exactly at the full distance.
    const int steps = qMax(5, qRound(seconds / g_frame));
    Screen::press(from);
    for (int i = 1; i <= steps; ++i) {
        Clock::step(seconds / steps);
        Screen::move(from + by * i / steps);
    }
    Screen::release();
}

void Bench::type(const QString &text)
{
    // Goes by whole characters, so one that takes two UTF-16 units is typed in one piece.
    for (const char32_t letter : text.toUcs4()) {
        Screen::type(QString::fromUcs4(&letter, 1));
        Clock::step(g_frame);
    }
}

QColor Bench::pixel(double x, double y) const
{
    return Screen::picture(nullptr, {x, y, 1, 1}).pixelColor(0, 0);
}

void Bench::settle(double seconds)
{
    Program::settle(seconds);
}

} // namespace plat
