/*
 * Builds the one Device at its first use: defaults, then the desktop's facts if there is a window,
 * then whatever device.ini names. Code that writes to current() calls changed() afterwards, which
 * sets the time zone and the root's frame and then sends the events. The wall clock and the app's
 * folders are worked out here too.
 */
#include "platform/core/Device.h"

#include "platform/core/AppEvents.h"
#include "platform/core/Clock.h"
#include "platform/core/Program.h"
#include "platform/core/Timeline.h"
#include "platform/screen/Screen.h"
#include "platform/view/View.h"

#include <QDir>
#include <QLocale>
#include <QSettings>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTimeZone>

#include <ctime>

namespace plat {

namespace {

QString g_documents, g_library; // made already, since each line of the log asks for one

QString made(const QString &folder)
{
    if (!folder.isEmpty())
        QDir().mkpath(folder);
    return folder;
}

// Fills the folder's path at the first use and keeps it; an empty path means that the usual place
// is still to be found.
const QString &place(QString &folder, const char *name)
{
    if (folder.isEmpty())
        folder = made(QDir::cleanPath(QStandardPaths::writableLocation(QStandardPaths::AppDataLocation) + '/' + name));
    return folder;
}

// Reads the facts that device.ini names; sizes and margins are numbers with commas between.
class FactReader
{
public:
    explicit FactReader(const QString &file) : m_file(file, QSettings::IniFormat) {}

    // The readers leave a fact as it was when the file has no usable value, so the defaults hold.
    // Here anything but exactly one number counts as unusable.
    void read(const char *name, double &fact) const
    {
        const QList<double> numbers = numbersOf(name);
        if (numbers.size() == 1)
            fact = numbers[0];
    }
    void read(const char *name, int &fact) const
    {
        // Goes through the reader for double, so 2.6 becomes 3 and a missing number gives back the
        // old value.
        double number = fact;
        read(name, number);
        fact = qRound(number);
    }
    void read(const char *name, bool &fact) const { fact = m_file.value(name, fact).toBool(); }
    void read(const char *name, QString &fact) const
    {
        // QSettings splits a value at its commas, so the parts are joined again: "a,b" is read as
        // "a, b".
        if (m_file.contains(name))
            fact = m_file.value(name).toStringList().join(", ");
    }
    void read(const char *name, QByteArray &fact) const { fact = m_file.value(name, fact).toString().toUtf8(); }
    void read(const char *name, QSizeF &fact) const
    {
        const QList<double> numbers = numbersOf(name);
        // A size without extent is refused, and the old one stays.
        if (numbers.size() == 2 && numbers[0] > 0 && numbers[1] > 0)
            fact = {numbers[0], numbers[1]};
    }
    void read(const char *name, QMarginsF &fact) const
    {
        const QList<double> numbers = numbersOf(name);
        if (numbers.size() == 4)
            fact = {numbers[0], numbers[1], numbers[2], numbers[3]};
    }
    void read(const char *name, std::optional<QDateTime> &fact) const
    {
        const QDateTime time = QDateTime::fromString(m_file.value(name).toString(), Qt::ISODate);
        if (time.isValid())
            fact = time;
    }

private:
    // Empty unless each part is a number.
    QList<double> numbersOf(const char *name) const
    {
        QList<double> numbers;
        for (const QString &part : m_file.value(name).toStringList()) {
            bool isNumber = false;
            numbers << part.trimmed().toDouble(&isNumber);
            if (!isNumber)
                return {};
        }
        return numbers;
    }

    QSettings m_file;
};

// Times without a zone are the device's.
void takeZone(const QByteArray &zone)
{
    if (qgetenv("TZ") == zone)
        return;
    qputenv("TZ", zone);
    // Makes the C library read TZ again.
    tzset();
}

void followDesktop(Device &device)
{
    device.insets = {0, 20, 0, 0}; // a window has neither notch nor home indicator
    device.statusBar = 20;
    // Keeps the language without script or region: "de-DE" becomes "de".
    const QString language = QLocale::system().uiLanguages().value(0).section('-', 0, 0);
    device.language = language.size() < 2 ? "en" : language; // "C" is none
    device.zone = qEnvironmentVariableIsEmpty("TZ") ? QTimeZone::systemTimeZoneId() : qgetenv("TZ");
}

Device firstDevice()
{
    Device device;
    device.keyboard = 0; // the computer's keys are a keyboard that is attached
    if (Program::hasWindow())
        followDesktop(device);
    if (Device::folder().isEmpty()) {
        takeZone(device.zone);
        return device;
    }
    const FactReader reader(Device::folder() + "/device.ini");
    // Read ahead of the other facts, because a time without a zone is understood in the zone that
    // is set at that moment.
    reader.read("zone", device.zone);
    takeZone(device.zone); // before `today` is read
    reader.read("screen", device.screen);
    reader.read("scale", device.scale);
    reader.read("tablet", device.tablet);
    reader.read("landscape", device.landscape);
    reader.read("insets", device.insets);
    reader.read("statusBar", device.statusBar);
    reader.read("keyboard", device.keyboard);
    reader.read("model", device.model);
    reader.read("name", device.name);
    reader.read("id", device.id);
    reader.read("system", device.system);
    reader.read("language", device.language);
    reader.read("network", device.network);
    reader.read("lowPower", device.lowPower);
    reader.read("screenStaysOn", device.screenStaysOn);
    reader.read("isCaptured", device.isCaptured);
    reader.read("today", device.today);
    return device;
}

} // namespace

Device &Device::current()
{
    static Device device = firstDevice();
    return device;
}

void Device::changed()
{
    // Made anew from the start's facts and not copied from current(), which the caller has already
    // changed; so the first call finds its differences, too. This may set the start's time zone
    // again, hence takeZone() comes after it.
    static Device before = firstDevice();
    const Device &now = current();
    takeZone(now.zone);
    // The frame comes before the events, so that listeners find the new size.
    Screen::root().setFrame({{0, 0}, now.shownScreen()});
    AppEvents::send("deviceChanged");
    if (before.landscape != now.landscape)
        AppEvents::send("deviceTurned");
    if (before.network != now.network)
        AppEvents::send("networkChanged");
    if (before.isCaptured != now.isCaptured)
        AppEvents::send("captureChanged");
    // Since `now` refers to the live device, a listener may change it and call changed() itself:
    // the inner call brings `before` up to date, and the outer one then finds no difference left
    // to tell.
    before = now;
}

QDateTime Device::now()
{
    if (!current().today && !Timeline::instance().isStopped())
        return QDateTime::currentDateTime(); // Clock stands still while the computer sleeps
    // The wall time at which the Clock stood at 0, fixed at the first use. With `today` at 09:00
    // and the Clock at 90 seconds the result is 09:01:30.
    static const QDateTime start = QDateTime::currentDateTimeUtc().addMSecs(qint64(-1000 * Clock::now()));
    const QDateTime first = current().today.value_or(start);
    return first.addMSecs(qint64(1000 * Clock::now())).toLocalTime();
}

QString Device::documents()
{
    return place(g_documents, "Documents");
}

QString Device::temporary()
{
    static const QTemporaryDir folder;
    // Makes the folder again if it was deleted meanwhile.
    return made(folder.path());
}

QString Device::library()
{
    return place(g_library, "Library");
}

QString Device::folder()
{
    return qEnvironmentVariable("PLAT_DEVICE");
}

void Device::setFolders(const QString &documents, const QString &library)
{
    // An empty path stays empty here, and place() then looks up the usual folder.
    g_documents = made(QDir::cleanPath(documents));
    g_library = made(QDir::cleanPath(library));
}

} // namespace plat
