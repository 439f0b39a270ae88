#include "widgets/map/place/LocAddr.h"

#include "engine/widget/MemberId.h"
#include "foundation/device/LocationLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/map/Mercator.h"
#include "widgets/map/place/LocAddrAttrib.h"
#include "widgets/map/place/NaverGeocoder.h"

// What scripts ask of the widget that shows a place.

namespace {

enum Member {
    Distance = 556,
    Direction,
    RefreshDistance,
    RefreshTime,
    Listens,
    Latitude = 824,
    Longitude,
    LegalAddress = 858,
    AdmcodeAddress,
    LotAddress,
    RoadAddress,
    PostalCode,
};

QStringList textsOf(Coordinate place)
{
    return {place.latitudeText(), place.longitudeText()};
}

} // namespace

const ScriptMember<LocAddr> LocAddr::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {27, RefreshDistance, &LocAddr::get_ListenProperty, &LocAddr::set_ListenProperty},
    {28, RefreshTime, &LocAddr::get_ListenProperty, &LocAddr::set_ListenProperty},
    {29, Listens, &LocAddr::get_ListenProperty, &LocAddr::set_ListenProperty},
    {30, Latitude, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {31, Longitude, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {32, LegalAddress, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {33, AdmcodeAddress, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {34, LotAddress, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {35, RoadAddress, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
    {36, PostalCode, &LocAddr::get_PlaceProperty, &LocAddr::set_PlaceProperty},
};

const ScriptAction<LocAddr> LocAddr::s_actions[] = {
    {25, Distance, &LocAddr::raw_Action},
    {26, Direction, &LocAddr::raw_Action},
};

ScriptResult LocAddr::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult LocAddr::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult LocAddr::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult LocAddr::get_PlaceProperty(int id, const CVarArrayX &, VariantX &value)
{
    switch (id) {
    case MemberId::Value:
        value = m_strLocValue;
        break;
    case Latitude:
        value = m_objAddress.latitude;
        break;
    case Longitude:
        value = m_objAddress.longitude;
        break;
    case LegalAddress:
        value = m_objAddress.addressLegalCode;
        break;
    case AdmcodeAddress:
        value = m_objAddress.addressAdmcode;
        break;
    case LotAddress:
        value = m_objAddress.addressAddr;
        break;
    case RoadAddress:
        value = m_objAddress.addressRoadAddr;
        break;
    case PostalCode:
        value = m_objAddress.postalCode;
        break;
    }
    return ScriptResult::Done;
}

ScriptResult LocAddr::set_PlaceProperty(int id, const CVarArrayX &, const VariantX &value)
{
    const QString text = value.toStringX();
    if (id == MemberId::Value) {
        if (!text.isEmpty())
            setContentString(text, false);
        return ScriptResult::Done;
    }
    m_bIsStored = false;
    NaverGeocoder geocoder(appSetting());
    if (id == PostalCode) {
        m_objAddress.postalCode = text;
    } else if (id == Latitude || id == Longitude) {
        Fix fix = position();
        (id == Latitude ? fix.latitude : fix.longitude) = value.toDouble();
        const QStringList texts = textsOf({fix.latitude, fix.longitude});
        if (usesGeocoderClient()) {
            takeResult(geocoder.getGeocoder(texts[0], texts[1]));
            setPosition(fix); // the position holds even if the service finds no address for it
        } else {
            locate(fix);
        }
    } else if (usesGeocoderClient()) {
        takeResult(geocoder.getGeocoder(text));
    } else {
        locate(LocationLib::getLocationOfAddress(text));
    }
    displayValue();
    return ScriptResult::Done;
}

ScriptResult LocAddr::get_ListenProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (id == Listens)
        value = !rules().disableListen();
    else
        value = id == RefreshTime ? rules().refreshTime() : rules().refreshDistance();
    return ScriptResult::Done;
}

ScriptResult LocAddr::set_ListenProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LocAddrAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == RefreshDistance) {
        attrib->setRefreshDistance(value.toInt());
    } else if (id == RefreshTime) {
        attrib->setRefreshTime(value.toInt());
        m_tracker.startTimer();
    } else {
        attrib->setDisableListen(!value.toBool());
        m_tracker.listeningChanged();
    }
    return ScriptResult::Done;
}

ScriptResult LocAddr::raw_Action(int id, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const QStringList from = textsOf({m_objAddress.latitude, m_objAddress.longitude});
    const QStringList to =
        args.argCount() == 1 ? args[1].toStringX().split(u',') : textsOf({args[1].toDouble(), args[2].toDouble()});
    value = std::round(id == Distance ? LocationLib::getLocationDistance(from, to)
                                      : LocationLib::getLocationDirection(from, to));
    return ScriptResult::Done;
}
