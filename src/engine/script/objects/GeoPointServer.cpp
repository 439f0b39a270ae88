#include "engine/script/objects/GeoPointServer.h"

#include "foundation/values/CVarArrayX.h"

namespace {

enum Member { None, Point, Latitude, Longitude };

Member memberOf(int propertyId)
{
    static const QHash<int, Member> s_members{{0, Point},      {203, Point},    {61, Latitude},
                                              {824, Latitude}, {62, Longitude}, {825, Longitude}};
    return s_members.value(propertyId, None);
}

} // namespace

ScriptResult GeoPointServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    switch (memberOf(propertyId)) {
    case Point:
        value.setValueWithCObjectX(std::make_shared<GeoPointServer>(m_dLatitude, m_dLongitude));
        return ScriptResult::Done;
    case Latitude:
        value = m_dLatitude;
        return ScriptResult::Done;
    case Longitude:
        value = m_dLongitude;
        return ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

// Scripts hand the number over as an argument; what they assign does not count.
ScriptResult GeoPointServer::setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &)
{
    const Member member = memberOf(propertyId);
    if (member == None)
        return ScriptResult::NotServed;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (member == Latitude)
        m_dLatitude = args[1].toDouble();
    else if (member == Longitude)
        m_dLongitude = args[1].toDouble();
    return ScriptResult::Done;
}
