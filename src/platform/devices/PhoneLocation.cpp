/*
 * Tells where the device is, from the location service of the system or from a recorded track.
 * Places holds the rules for both: runOrHalt() compares what is wanted with what is allowed and
 * starts or ends the source, and each fix passes through moved(), which serves the regions and
 * then the handler. The two subclasses supply run() and halt() and turn a fix into an address, one
 * by a web service, the other by a list in a file. Fixes, errors and addresses are delivered
 * through m_calls, never from within the call that asked for them.
 */
#include "platform/services/Location.h"

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/services/Permission.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNmeaPositionInfoSource>

#include <cmath>
#include <map>

namespace plat {

namespace {

using Fix = Location::Fix;
using Address = Location::Address;

// What the real device and the recorded track share: the permission, the least distance, the watched regions.
class Places : public Location
{
public:
    Access access() override { return m_permission.access(); }
    void ask(bool always) override;
    void start(double accuracy, double distance) override;
    void stop() override;
    void watch(const QString &name, const Fix &centre, double radius) override;

protected:
    // A subclass may answer in place of the user. The answer must come after access() has changed,
    // since ask() reads it then.
    virtual void question(Access wanted, std::function<void(bool)> answered) { m_permission.ask(wanted, answered); }
    virtual bool run(double accuracy) = 0; // false: there is no source
    virtual void halt() = 0;
    void moved(const Fix &fix);
    void fail(const QString &error);

    Permission m_permission{"Location"};
    Calls m_calls;

private:
    struct Region
    {
        Fix centre;
        double radius;
        std::optional<bool> inside; // not known before the first fix
    };
    void runOrHalt();
    void look(const Fix &fix);

    // The deleter does nothing, as this member does not own the object. It is there for the weak
    // pointers made from it, which expire together with it.
    std::shared_ptr<Places> m_pSelf{this, [](Places *) {}}; // tells late answers that this has gone
    bool m_bAsking = false, m_bStarted = false, m_bRunning = false;
    double m_dAccuracy = 0, m_dDistance = 0;
    std::optional<Fix> m_last; // as told
    QMap<QString, Region> m_regions;
};

void Places::ask(bool always)
{
    const Access wanted = always ? Access::Always : Access::WhileUsed;
    if (m_bAsking)
        return;
    m_permission = Permission("Location"); // all apps may share this object
    // Relies on the order of Access: what is granted already covers any lesser wish, while a
    // refusal is final here. In both cases nobody is asked and no onAccess follows.
    if (access() == Access::Refused || access() >= wanted)
        return;
    m_bAsking = true;
    question(wanted, [this, self = std::weak_ptr(m_pSelf)](bool) {
        if (self.expired()) // the form has closed meanwhile
            return;
        m_bAsking = false;
        // A start() or watch() from before the answer did nothing but note the wish; the source
        // begins here.
        runOrHalt();
        notify(onAccess, access());
    });
}

void Places::start(double accuracy, double distance)
{
    m_dAccuracy = accuracy;
    m_dDistance = distance;
    // Makes the first fix after each start count, however near it is to the last one.
    m_last.reset();
    m_bStarted = true;
    // The source may be running for the regions or with another accuracy, and only run() passes a
    // new accuracy on.
    if (m_bRunning)
        halt();
    m_bRunning = false;
    runOrHalt();
}

void Places::stop()
{
    // The source goes on running if regions are still watched.
    m_bStarted = false;
    runOrHalt();
}

void Places::watch(const QString &name, const Fix &centre, double radius)
{
    // A radius of 0 or less ends the watch. Setting a known name again replaces the region and
    // forgets whether the device was inside, so the next fix tells nothing about it.
    if (radius > 0)
        m_regions.insert(name, {centre, radius, {}});
    else
        m_regions.remove(name);
    runOrHalt();
}

// Called after every change of wishes or permission; it does nothing if the source is already as
// it should be. While the user has not been asked, it waits silently for ask() to come back here.
void Places::runOrHalt()
{
    const bool isWanted = m_bStarted || !m_regions.isEmpty();
    if (m_bRunning && !isWanted) {
        m_bRunning = false;
        halt();
    } else if (!m_bRunning && isWanted && access() == Access::Refused) {
        fail("The user does not allow the location");
    } else if (!m_bRunning && isWanted && access() != Access::NotAsked) {
        // If only regions are watched and start() was never called, the accuracy is 0, which
        // DevicePlaces takes as the wish for all methods.
        m_bRunning = run(m_dAccuracy);
        if (!m_bRunning)
            fail("Nothing here knows the location");
    }
}

void Places::moved(const Fix &fix)
{
    // Regions see each fix, even one that is too near to be told; otherwise a small step across a
    // border would be missed.
    look(fix);
    // The distance counts from the last fix that was told, not from the last that came. With a
    // least distance of 10 m and fixes at 0, 4, 8 and 12 m, those at 0 and 12 are told, so slow
    // movement adds up.
    if (!m_bStarted || (m_last && metres(*m_last, fix) < m_dDistance))
        return;
    m_last = fix;
    notify(onFix, QList{fix});
}

void Places::look(const Fix &fix)
{
    // Collected first and told after the loop, because a handler may call watch() and so change
    // the map.
    QList<QPair<QString, bool>> changes;
    for (auto it = m_regions.begin(); it != m_regions.end(); ++it) {
        const bool isInside = metres(it->centre, fix) <= it->radius;
        // The first fix only sets the state; a region is told from the first crossing on. The
        // border itself counts as inside.
        if (it->inside && *it->inside != isInside)
            changes.append({it.key(), isInside});
        it->inside = isInside;
    }
    for (const auto &[name, isInside] : changes)
        notify(onRegion, name, isInside);
}

void Places::fail(const QString &error)
{
    const auto tell = [this, error] { notify(onError, error); };
    // Later, so that start() or watch() has returned before the handler hears of its failure.
    m_calls.after(0, tell);
}

// Whatever the source does not know becomes 0, also the altitude, which Qt gives as NaN for a
// place without one. RecordedPlaces relies on this when it merges sentences.
Fix fixOf(const QGeoPositionInfo &info)
{
    const auto number = [&](QGeoPositionInfo::Attribute attribute) {
        return info.hasAttribute(attribute) ? info.attribute(attribute) : 0;
    };
    const QGeoCoordinate place = info.coordinate();
    return {.latitude = place.latitude(),
            .longitude = place.longitude(),
            .accuracy = number(QGeoPositionInfo::HorizontalAccuracy),
            .speed = number(QGeoPositionInfo::GroundSpeed),
            .altitude = std::isnan(place.altitude()) ? 0 : place.altitude(),
            .time = info.timestamp()};
}

// The location service of this computer.
class DevicePlaces : public Places
{
public:
    void addressOf(const Fix &, std::function<void(const Address *)> done) override;

protected:
    bool run(double accuracy) override;
    // Only called while m_bRunning is set, thus after a run() that returned true, so there is a
    // source.
    void halt() override { m_pSource->stopUpdates(); }

private:
    std::unique_ptr<QGeoPositionInfoSource> m_pSource;
    std::map<int, std::shared_ptr<void>> m_lookUps; // the running requests, by their number
    int m_nLookUps = 0;
};

std::optional<Address> addressIn(const Reply &reply)
{
    // A body that is not JSON gives an empty object and ends as "no address", like any status but
    // 200.
    const QJsonObject parts = QJsonDocument::fromJson(reply.body)["address"].toObject();
    if (reply.status != 200 || parts.isEmpty())
        return std::nullopt;
    // The service names a place by its kind, so the first name present is taken: an answer with
    // "town" but no "city" still fills the city.
    const auto firstOf = [&parts](std::initializer_list<const char *> names) {
        for (const char *name : names) {
            if (parts.contains(name))
                return parts[name].toString();
        }
        return QString();
    };
    return Address{.area = firstOf({"state", "province"}),
                   .city = firstOf({"city", "town", "village", "county"}),
                   .quarter = firstOf({"suburb", "quarter", "borough", "city_district"}),
                   .street = (firstOf({"road"}) + ' ' + firstOf({"house_number"})).trimmed(),
                   .code = firstOf({"postcode"}),
                   .country = firstOf({"country"})};
}

void DevicePlaces::addressOf(const Fix &fix, std::function<void(const Address *)> done)
{
    const QString service = Bundle::property("platform.addressService").toString();
    if (service.isEmpty()) {
        m_calls.after(0, [done] { done(nullptr); });
        return;
    }
    // Six decimals of a degree are steps of about 11 cm.
    const QUrl url(service + QString::asprintf("/reverse?format=jsonv2&lat=%f&lon=%f", fix.latitude, fix.longitude));
    const int number = ++m_nLookUps;
    const auto ends = [this, number, done](const Reply &reply) {
        // The entry is erased in a later call, since it holds the very request that is calling
        // here. By then it has surely been stored, too. The address lives in this call, so done
        // must not keep the pointer.
        m_calls.after(0, [this, number, done, address = addressIn(reply)] {
            m_lookUps.erase(number);
            done(address ? &*address : nullptr);
        });
    };
    m_lookUps[number] = Net::start({.url = url, .headers = {{"User-Agent", "veltra"}}, .timeout = 15}, {.ends = ends});
}

bool DevicePlaces::run(double accuracy)
{
    // The source is made and connected once and kept when halted, so that no signal is connected
    // twice.
    if (!m_pSource) {
        m_pSource.reset(QGeoPositionInfoSource::createDefaultSource(nullptr));
        if (!m_pSource)
            return false;
        QObject::connect(
            m_pSource.get(), &QGeoPositionInfoSource::positionUpdated, m_pSource.get(),
            [this](const QGeoPositionInfo &info) { m_calls.after(0, [this, info] { moved(fixOf(info)); }); });
        QObject::connect(m_pSource.get(), &QGeoPositionInfoSource::errorOccurred, m_pSource.get(),
                         [this](QGeoPositionInfoSource::Error error) {
                             fail(error == QGeoPositionInfoSource::AccessError
                                      ? "The location service refuses access"
                                      : "The location service does not answer");
                         });
    }
    // The accuracy is in effect a switch: 10 asks for all methods, 3000 does without satellites.
    m_pSource->setPreferredPositioningMethods(accuracy < 1000 ? QGeoPositionInfoSource::AllPositioningMethods
                                                              : QGeoPositionInfoSource::NonSatellitePositioningMethods);
    m_pSource->startUpdates();
    return true;
}

// Reads single sentences; its own clock is never started.
class SentenceReader : public QNmeaPositionInfoSource
{
public:
    SentenceReader() : QNmeaPositionInfoSource(SimulationMode) {}
    bool read(const QByteArray &sentence, QGeoPositionInfo &info)
    {
        // Tracks are also written by hand: the check sum is made anew.
        const QByteArray body = sentence.trimmed().split('*').first();
        // The sum is the exclusive or of all letters between the leading sign and the star. For
        // "$AB" that is 0x41 ^ 0x42 = 0x03, which makes "$AB*03". A sum that was already there has
        // been cut off with the star.
        char sum = 0;
        for (const char letter : body.mid(1))
            sum ^= letter;
        const QByteArray whole = body + '*' + QByteArray(1, sum).toHex().toUpper() + "\r\n";
        bool hasFix = false;
        return parsePosInfoFromNmeaData(whole.constData(), int(whole.size()), &info, &hasFix) && hasFix &&
               info.coordinate().isValid();
    }
};

// A device that moves along track.nmea from the first start() on. Everything is allowed, and addresses.json holds a
// list of {"latitude", "longitude", "area", "city", "quarter", "street", "code", "country"}.
class RecordedPlaces : public Places
{
public:
    RecordedPlaces();
    void addressOf(const Fix &fix, std::function<void(const Address *)> done) override;

protected:
    void question(Access wanted, std::function<void(bool)> answered) override
    {
        // Answered later, as a user would. The permission is granted first, because the answer
        // makes ask() look at access().
        m_calls.after(0, [this, wanted, answered] {
            m_permission.allow(wanted);
            answered(true);
        });
    }
    bool run(double accuracy) override;
    void halt() override { m_calls.cancel("track"); }

private:
    struct Point
    {
        double seconds; // since the first
        Fix fix;
    };
    void tell(size_t index);

    std::vector<Point> m_track;
    std::optional<double> m_begin; // Clock::now() at the first point
};

// Loads the track once. Without the file it stays empty, and run() then reports that there is no
// source.
RecordedPlaces::RecordedPlaces()
{
    QFile file(Device::folder() + "/track.nmea");
    if (!file.open(QFile::ReadOnly))
        return;
    SentenceReader reader;
    QTime first, last;
    while (!file.atEnd()) {
        QGeoPositionInfo info;
        if (!reader.read(file.readLine(), info))
            continue;
        const QTime time = info.timestamp().time();
        if (m_track.empty())
            first = time;
        if (m_track.empty() || time != last) {
            const int gone = first.msecsTo(time);
            // Only the time of day counts, so a track may pass midnight but must be shorter than a
            // day. From 23:59:50 to 00:00:10 is -86,380,000 ms; with a day added it is 20,000 ms,
            // or 20 seconds.
            m_track.push_back({(gone < 0 ? gone + 86'400'000 : gone) / 1000., fixOf(info)});
        } else { // another sentence about the same moment
            const Fix more = fixOf(info);
            // One kind of sentence brings the speed, another the altitude, and what is missing is
            // 0. So the larger or the first known number is kept, and the place remains that of
            // the first sentence.
            Fix &fix = m_track.back().fix;
            fix.speed = std::max(fix.speed, more.speed);
            fix.altitude = fix.altitude != 0 ? fix.altitude : more.altitude;
            fix.accuracy = std::max(fix.accuracy, more.accuracy);
        }
        last = time;
    }
}

bool RecordedPlaces::run(double)
{
    if (m_track.empty())
        return false;
    // Set only once: the device moves on while nobody listens, and a new start() does not rewind
    // the track.
    if (!m_begin)
        m_begin = Clock::now();
    // The first fix is the place that was reached meanwhile.
    size_t index = 0;
    // With points at 0, 5 and 10 seconds and a start 7 seconds after the first, this stops at the
    // point of 5 seconds. After the end of the track it stays at the last point.
    while (index + 1 < m_track.size() && *m_begin + m_track[index + 1].seconds <= Clock::now())
        ++index;
    m_calls.after(
        0, [this, index] { tell(index); }, "track");
    return true;
}

void RecordedPlaces::tell(size_t index)
{
    // The next point is set up before this one is told, so that a handler that stops the location
    // cancels it. Its delay is reckoned from m_begin, so small delays do not add up. The last
    // point sets up nothing.
    if (index + 1 < m_track.size())
        m_calls.after(
            *m_begin + m_track[index + 1].seconds - Clock::now(), [this, index] { tell(index + 1); }, "track");
    Fix fix = m_track[index].fix;
    // The time in the recording serves for the spacing only; the fix carries the device's present
    // time.
    fix.time = Device::now();
    moved(fix);
}

void RecordedPlaces::addressOf(const Fix &fix, std::function<void(const Address *)> done)
{
    QFile file(Device::folder() + "/addresses.json");
    const QJsonArray all = file.open(QFile::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).array() : QJsonArray();
    std::optional<Address> nearest;
    double least = 0;
    for (const QJsonValue &one : all) {
        const double away =
            metres(fix, {.latitude = one["latitude"].toDouble(), .longitude = one["longitude"].toDouble()});
        // The nearest entry wins however far away it is, and of two equally near the first. Null
        // is told only if the list is empty or cannot be read.
        if (nearest && away >= least)
            continue;
        least = away;
        nearest = Address{one["area"].toString(),   one["city"].toString(), one["quarter"].toString(),
                          one["street"].toString(), one["code"].toString(), one["country"].toString()};
    }
    m_calls.after(0, [done, nearest] { done(nearest ? &*nearest : nullptr); });
}

} // namespace

extern "C" Location *makeLocation()
{
    // One of the two files is enough. With addresses.json alone the track is empty: addresses are
    // found, but start() finds no source.
    if (!DeviceFolder::feeds("track.nmea") && !DeviceFolder::feeds("addresses.json"))
        return new DevicePlaces;
    return new RecordedPlaces;
}

} // namespace plat
