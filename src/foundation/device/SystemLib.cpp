/*
 * Answers questions about the device: its model, the measures that layouts need, its identifiers
 * and its network addresses. The measures build on one another: deviceType() names the model,
 * checkNotchDevice() sorts it, and the height functions choose fixed numbers by that. A simulated
 * phone has no such model, so the platform's insets are used instead. Identifiers are made at the
 * first request and stored, in the Keychain or in Defaults, so that later calls find them again.
 */
#include "foundation/device/SystemLib.h"

#include "foundation/device/DeviceModels.h"
#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "platform/io/Defaults.h"
#include "platform/io/Keychain.h"
#include "platform/screen/Controller.h"

#include <QFile>
#include <QUuid>

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <unistd.h>

namespace {

bool isSimulator()
{
    return SystemLib::deviceType() == "simulator";
}

} // namespace

QString SystemLib::deviceType()
{
    const QString name = DeviceModels::current().type;
    // Also answers for models that the table lists without a type, such as "iPhone3,2".
    return name.isEmpty() ? "iP_unknown" : name;
}

QString SystemLib::osVersion()
{
    return plat::Device::current().system;
}

QString SystemLib::getDeviceName()
{
    return plat::Device::current().name;
}

QString SystemLib::deviceToken()
{
    // The same key as in setDeviceToken(); the two must change together.
    return plat::Defaults::value("zorelengine_devicetoken").toString();
}

void SystemLib::setDeviceToken(const QString &token)
{
    plat::Defaults::set("zorelengine_devicetoken", token);
}

int SystemLib::getNetworkState()
{
    return plat::Defaults::value("NETWORKSTATE").toInt();
}

void SystemLib::setNetworkState(int state)
{
    plat::Defaults::set("NETWORKSTATE", state);
}

int SystemLib::getUIUserInterfaceIdiom()
{
    // The numbers follow UIKit's UIUserInterfaceIdiom, where 0 is a phone and 1 a tablet.
    return plat::Device::current().tablet ? 1 : 0;
}

int SystemLib::getUIInterfaceOrientation(const plat::Controller &controller)
{
    return controller.orientations();
}

bool SystemLib::checkFixScreenSize()
{
    return plat::Device::current().shownScreen() == QSizeF(320, 568);
}

bool SystemLib::checkNotchDevice()
{
    // The type "simulator" does not tell which phone is imitated, so the top inset decides: above
    // 20, the height that statusBarHeight() gives without a notch, there is one.
    if (isSimulator())
        return getUIUserInterfaceIdiom() == 0 && plat::Device::current().insets.top() > 20;
    // These are types and not readable names: "iPhoneX", not "iPhone X". A model that is in none
    // of the three lists counts as having no notch, so a new row in DeviceModels may need an entry
    // here too.
    static const QStringList others{"iPhoneX",  "iPhoneXS",     "iPhoneXS Max",    "iPhoneXR",
                                    "iPhone11", "iPhone11 Pro", "iPhone11 Pro Max"};
    return others.contains(deviceType()) || isNotchDevice12() || isNotchDevice13();
}

bool SystemLib::isNotchDevice12()
{
    return QStringList{"iPhone12 Mini", "iPhone12", "iPhone12 Pro", "iPhone12 Pro Max"}.contains(deviceType());
}

bool SystemLib::isNotchDevice13()
{
    return QStringList{"iPhone13 Mini", "iPhone13", "iPhone13 Pro", "iPhone13 Pro Max"}.contains(deviceType());
}

double SystemLib::statusBarHeight()
{
    // Comes before the test for the simulator, so a simulator without a notch answers 20 whatever
    // its inset is.
    if (!checkNotchDevice())
        return 20;
    if (isSimulator())
        return plat::Device::current().insets.top();
    // The || binds tighter than the ?:, so the 12 and 13 models give 47 and the remaining ones
    // with a notch 44.
    return isNotchDevice12() || isNotchDevice13() ? 47 : 44;
}

double SystemLib::getNotchTopHeight(bool ignore)
{
    // Without a notch this is 0, where statusBarHeight() would still give 20.
    return ignore || !checkNotchDevice() ? 0 : statusBarHeight();
}

double SystemLib::getHomeIndicatorBottomHeight(bool ignore)
{
    // A simulated phone answers from its insets, as its type matches none of the lists behind the
    // fixed numbers.
    if (isSimulator() && getUIUserInterfaceIdiom() == 0)
        return plat::Device::current().insets.bottom();
    if (ignore || !checkNotchDevice())
        return 0;
    return isNotchDevice12() ? 37 : 34;
}

QRectF SystemLib::getDeviceWindowRect()
{
    QSizeF size = plat::Device::current().shownScreen();
    const plat::Controller *top = plat::Controller::top();
    // The status bar takes its height away unless the top controller hides it; with no controller
    // it counts as shown. A 320 x 568 screen becomes 320 x 548, and a height of 812 on an
    // "iPhoneX" becomes 768. The origin stays at 0, 0.
    if (!top || !top->hidesStatusBar())
        size.rheight() -= checkFixScreenSize() ? 20 : statusBarHeight();
    return {{0, 0}, size};
}

QString SystemLib::getUUID()
{
    const QString stored = QString::fromUtf8(plat::Keychain::value("UUID"));
    if (!stored.isEmpty())
        return stored;
    const QString uuid = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
    // A failure to store is only logged. The caller still gets the new identifier, but the next
    // call finds nothing stored and makes another.
    if (!plat::Keychain::set(uuid.toUtf8(), "UUID"))
        VxLog::error("The device's identifier cannot be stored");
    return uuid;
}

QString SystemLib::getUUIDString()
{
    // An identifier set for the device goes before the one in Defaults. Neither has to do with the
    // one that getUUID() keeps in the Keychain.
    const QString &configured = plat::Device::current().id;
    if (!configured.isEmpty())
        return configured;
    static const QString key = "vendor_identifier";
    QString id = plat::Defaults::value(key).toString();
    if (id.isEmpty()) {
        id = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
        // Stored at once, so that later calls, and with them getUUIDSubString() and
        // getUUIDToHash(), keep giving the same result.
        plat::Defaults::set(key, id);
    }
    return id;
}

QString SystemLib::getUUIDSubString()
{
    // Of a generated identifier this keeps two groups and the first digit of the third, as in
    // "12345678-ABCD-4".
    return getUUIDString().left(15);
}

QString SystemLib::getUUIDToHash()
{
    // Unsigned, because the sum is meant to wrap around, which is undefined for signed numbers in
    // C++. The rule is that of Java's String.hashCode(): "AB" gives 65 * 31 + 66 = 2081.
    quint32 hash = 0;
    for (const QChar letter : getUUIDString())
        hash = hash * 31 + letter.unicode();
    // The sign is removed from the text, since the lowest 32-bit number has no positive
    // counterpart. Zeros are added on the right, so 2081 becomes "2081000000"; the longest value,
    // 2147483648, already has ten digits and nothing is cut off.
    return QString::number(static_cast<qint32>(hash)).remove('-').leftJustified(10, '0', true);
}

QString SystemLib::getWifiMacAddress()
{
    // The reason is logged and also returned, so a caller gets this text in the place of an
    // address.
    const auto failed = [](const QString &reason) {
        VxLog::error("WIFI Address : " + reason);
        return reason;
    };
    struct if_nameindex *interfaces = if_nameindex();
    if (!interfaces)
        return failed("if_nametoindex failure");
    QString wifi;
    // The array ends with an entry whose index is 0. Linux gives a wireless interface a "wireless"
    // directory under its name; of several such interfaces the last one is taken.
    for (const struct if_nameindex *each = interfaces; each->if_index; ++each) {
        if (QFile::exists(QString("/sys/class/net/%1/wireless").arg(QString::fromLocal8Bit(each->if_name))))
            wifi = QString::fromLocal8Bit(each->if_name);
    }
    // The name has been copied into a QString, so the array can be released before the file is
    // opened, and both ways out below need no release.
    if_freenameindex(interfaces);
    QFile address("/sys/class/net/" + wifi + "/address");
    if (wifi.isEmpty() || !address.open(QIODevice::ReadOnly))
        return failed("if_nametoindex failure");
    // The file ends with a line break, which trimmed() takes away.
    return QString::fromLatin1(address.readAll()).trimmed().toUpper();
}

QString SystemLib::getIPAddress()
{
    ifaddrs *addresses = nullptr;
    if (getifaddrs(&addresses) != 0)
        return "";
    QString answer = "";
    // Goes through the whole list without stopping, so the last IPv6 address is the answer; with
    // IPv4 addresses alone it stays empty.
    for (const ifaddrs *each = addresses; each; each = each->ifa_next) {
        // An interface may come without an address, so the pointer is tested before the family is
        // read.
        if (!each->ifa_addr || each->ifa_addr->sa_family != AF_INET6)
            continue;
        char text[INET6_ADDRSTRLEN];
        if (inet_ntop(AF_INET6, &reinterpret_cast<const sockaddr_in6 *>(each->ifa_addr)->sin6_addr, text, sizeof text))
            answer = QString::fromLatin1(text);
        else
            VxLog::error(QString("%1: inet_ntop failed for v6!").arg(QString::fromLocal8Bit(each->ifa_name)));
    }
    // The answer is a copy of the text, so it does not depend on the list released here.
    freeifaddrs(addresses);
    return answer;
}

// An app never has the rights of the system's administrator on a device that is whole.
bool SystemLib::isJailBreak()
{
    // The effective user id 0 is that of root.
    return geteuid() == 0;
}
