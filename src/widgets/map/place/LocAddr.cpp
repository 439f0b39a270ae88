#include "widgets/map/place/LocAddr.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "foundation/device/LocationLib.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "widgets/map/place/LocAddrAttrib.h"
#include "widgets/map/place/NaverGeocoder.h"

#include <QRegularExpression>

namespace {

constexpr char NoPosition[] = "GPS cannot locate"; // keys of texts
constexpr char NoAddress[] = "Cannot transform address";

QString number(double value)
{
    return QString::number(value, 'f', 6);
}

// What a widget of that kind shows of a place, unless it shows the position.
QString VxAddress::*addressOfType(int displayType)
{
    switch (displayType) {
    case LocAddrAttrib::PostalCode:
        return &VxAddress::postalCode;
    case LocAddrAttrib::AdmcodeAddress:
        return &VxAddress::addressAdmcode;
    case LocAddrAttrib::LotAddress:
        return &VxAddress::addressAddr;
    case LocAddrAttrib::RoadAddress:
        return &VxAddress::addressRoadAddr;
    }
    return &VxAddress::address;
}

QString valueOf(const VxAddress &place, int displayType)
{
    if (displayType != LocAddrAttrib::Coordinates)
        return place.*addressOfType(displayType);
    return number(place.latitude) + u',' + number(place.longitude) + u',' + number(place.altitude);
}

template <class Position> QString positionText(const Position &place)
{
    if (place.latitude == 0 && place.longitude == 0)
        return plat::Bundle::text("No Location information");
    return QStringLiteral("%1: %2, %3: %4")
        .arg(plat::Bundle::text("Latitude"), number(place.latitude), plat::Bundle::text("Longitude"),
             number(place.longitude));
}

PlaceTracker::Fix positionOf(const QString &value)
{
    const QStringList parts = value.split(u',');
    return {
        .latitude = parts[0].toDouble(), .longitude = parts.value(1).toDouble(), .altitude = parts.value(2).toDouble()};
}

} // namespace

// What was found for a stored text, or a notice in place of an address, belongs on the screen. The column keeps what it
// was given.
QString LocAddr::getContentString(bool includePrefix) const
{
    if (const RowScroll *rows = getRowScroll())
        return rows->getDataAtColumn(rowIndex(), getScrollIndex(), includePrefix);
    const bool isColumnText = hasColumn() && (m_bIsStored || !showsKnownPlace());
    return isColumnText ? getDBMaster()->getFieldValue(getFieldIndex(), includePrefix) : m_strLocValue;
}

void LocAddr::setContentString(const QString &text, bool)
{
    m_bIsStored = false;
    if (hasColumn())
        getDBMaster()->setFieldValue(text, getFieldIndex());
    findPlace(text);
}

void LocAddr::findPlace(const QString &text)
{
    static const QRegularExpression oldPostalCode("[0-9]{3}-[0-9]{3}");
    if (text.contains(u',') || (!text.isEmpty() && !text.contains(oldPostalCode)))
        takeValue(text);
    else if (!rules().followsDevice())
        forgetPlace();
    displayValue();
}

bool LocAddr::clearContent(bool isLoadFieldEmpty, bool)
{
    if (!hasColumn() || notClearField() || !getDBMaster()->clearFieldValue(isLoadFieldEmpty, getFieldIndex()))
        return true;
    m_bIsStored = false;
    if (!rules().followsDevice())
        forgetPlace();
    showPlace();
    return true;
}

// A load fills the column alone.
void LocAddr::loadEnding()
{
    if (!hasColumn())
        return;
    const QString stored = getDBMaster()->getFieldValue(getFieldIndex(), true);
    m_bIsStored = !stored.isEmpty() || !rules().followsDevice();
    if (rules().followsDevice()) {
        displayValue();
        return;
    }
    findPlace(stored);
    if (!showsKnownPlace() && !stored.isEmpty())
        showStored(stored);
}

void LocAddr::setRunmode()
{
    Label::setRunmode();
    if (getAtomView() && rules().followsDevice())
        m_tracker.initLocationManager();
}

void LocAddr::initControl()
{
    auto *box = makeControl<plat::TextBox>(QRectF(), true);
    if (!box)
        return;
    const LocAddrAttrib &attrib = rules();
    box->setEditable(false);
    box->setPadding({0, 3, 0, 3});
    box->setBackground(attrib.getColorBack().toArgb() == -1 ? QColor(Qt::transparent)
                                                            : attrib.getColorBack().getColor());
    box->setColour(attrib.getColorFore().getColor());
    if (const ObjectFont *stored = attrib.getFont(attrib.getFontKey())) {
        const Font &font = stored->getFont();
        box->setFont(Font::systemFont(font.style(), font.getPixelSize()));
    }
    showPlace();
    m_calls.after(0, [this] { displayValue(); }); // for the formulas, once the form has them
}

void LocAddr::drawItem()
{
    Label::drawItem();
    showPlace();
}

std::optional<Place> LocAddr::getAddress() const
{
    if (!m_bHasPlace)
        return std::nullopt;
    return Place{m_objAddress.address, m_objAddress.latitude, m_objAddress.longitude};
}

int LocAddr::getDispleyType() const
{
    return rules().locDisplayType();
}

const LocAddrAttrib &LocAddr::rules() const
{
    static const LocAddrAttrib missing;
    const auto *attrib = getAttrib<LocAddrAttrib>();
    return attrib ? *attrib : missing;
}

LocAddr::Fix LocAddr::position() const
{
    return {.latitude = m_objAddress.latitude, .longitude = m_objAddress.longitude, .altitude = m_objAddress.altitude};
}

// The place of a stored record stays until the device leaves the place where the record was opened.
void LocAddr::moved(const Fix &fix)
{
    if (position().latitude != 0 && plat::Location::metres(position(), fix) > rules().refreshDistance())
        m_bIsStored = false;
    setPosition(fix);
    displayValue();
}

void LocAddr::positionFailed()
{
    showFailure(NoPosition);
}

void LocAddr::addressAnswered(const plat::Location::Address *address)
{
    if (!address) {
        showFailure(NoAddress);
        return;
    }
    const QString text = QStringList{address->area, address->city, address->quarter, address->street}.join(u' ');
    VxAddress &place = m_objAddress;
    if (text == place.address)
        return;
    place.address = place.addressLegalCode = place.addressAdmcode = place.addressAddr = place.addressRoadAddr = text;
    place.postalCode = address->code;
    displayValue();
    raiseEvent(WidgetEvent::AddressFound, CVarArrayX::arguments({m_strLocValue, number(place.latitude),
                                                                 number(place.longitude), number(place.altitude)}));
}

void LocAddr::permissionAnswered(bool allowed)
{
    raiseEvent(WidgetEvent::LocationPermissionChanged, CVarArrayX::arguments({QStringLiteral("GPS"), allowed}));
}

bool LocAddr::usesGeocoderClient() const
{
    return !appSetting() || appSetting()->languageCode() == 0;
}

void LocAddr::takeResult(const std::optional<VxAddress> &found)
{
    m_bHasPlace = found.has_value();
    m_objAddress = found.value_or(VxAddress{.address = ""});
}

// Two numbers above 0 are a position; all else is an address.
void LocAddr::takeValue(const QString &text)
{
    const QStringList parts = text.split(u',');
    const Fix given{.latitude = VariantX(parts[0]).toDouble(),
                    .longitude = VariantX(parts.value(1)).toDouble(),
                    .altitude = VariantX(parts.value(2)).toDouble()};
    const bool isPosition = given.latitude > 0 && given.longitude > 0;
    if (usesGeocoderClient()) {
        NaverGeocoder geocoder(appSetting());
        takeResult(isPosition ? geocoder.getGeocoder(parts[0].trimmed(), parts[1].trimmed())
                              : geocoder.getGeocoder(text));
        if (isPosition)
            setPosition(given); // the position holds even if the service finds no address for it
        return;
    }
    const Fix fix = isPosition ? given : LocationLib::getLocationOfAddress(text);
    const int type = getDispleyType();
    if (type == LocAddrAttrib::Coordinates)
        setPosition(fix);
    else if (type == LocAddrAttrib::Address || type == LocAddrAttrib::PostalCode)
        locate(fix);
}

void LocAddr::forgetPlace()
{
    m_tracker.close(); // an address that is still awaited belongs to the old place
    m_bHasPlace = true;
    m_objAddress = {};
}

bool LocAddr::hasColumn() const
{
    return getDBMaster() && isDBIO() && !isScrollBinded();
}

bool LocAddr::showsKnownPlace() const
{
    const QStringList others{"", valueOf({}, getDispleyType()), plat::Bundle::text(NoPosition),
                             plat::Bundle::text(NoAddress)};
    return !others.contains(m_strLocValue);
}

// Shows the stored text in place of an address that could not be looked up.
void LocAddr::showStored(const QString &text)
{
    if (getDispleyType() == LocAddrAttrib::Coordinates) {
        setPosition(positionOf(text));
    } else {
        m_objAddress.*addressOfType(getDispleyType()) = text;
        m_bHasPlace = true;
    }
    displayValue();
}

void LocAddr::setPosition(const Fix &fix)
{
    m_bHasPlace = true;
    m_objAddress.latitude = fix.latitude;
    m_objAddress.longitude = fix.longitude;
    m_objAddress.altitude = fix.altitude;
}

void LocAddr::locate(const Fix &fix)
{
    setPosition(fix);
    m_tracker.startReverseGeocoder(fix);
}

void LocAddr::showFailure(const char *textKey)
{
    m_objAddress.address = m_objAddress.postalCode = plat::Bundle::text(textKey);
    displayValue();
}

void LocAddr::showPlace()
{
    const bool isPosition = getDispleyType() == LocAddrAttrib::Coordinates;
    QString text;
    // The places of all rows would take long to look up. A widget that follows the device only knows the present one.
    if (getRowScroll() || (m_bIsStored && rules().followsDevice())) {
        m_strLocValue = getContentString(true);
        const Fix stored = positionOf(m_strLocValue);
        text = isPosition && stored.latitude != 0 ? positionText(stored) : m_strLocValue;
    } else {
        m_strLocValue = valueOf(m_objAddress, getDispleyType());
        text = isPosition ? positionText(m_objAddress) : m_strLocValue;
    }
    if (auto *box = control<plat::TextBox>(); box && box->text() != text)
        box->setText(text);
}

void LocAddr::displayValue()
{
    showPlace();
    onRunOperate();
}
