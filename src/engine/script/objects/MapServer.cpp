#include "engine/script/objects/MapServer.h"

#include "engine/script/machine/ScriptOperators.h"
#include "foundation/values/CVarArrayX.h"

MapServer::MapServer() : m_mapBuffer(std::make_unique<std::map<QString, VariantX>>()) {}

MapServer::~MapServer() = default;

void MapServer::removeAll()
{
    if (m_mapBuffer)
        m_mapBuffer->clear();
}

void MapServer::dropServer()
{
    m_mapBuffer.reset();
}

bool MapServer::isValidServer()
{
    return m_mapBuffer != nullptr;
}

ScriptResult MapServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    value = 0;
    if (propertyId == 1 || propertyId == 202) // count
        value = m_mapBuffer ? int(m_mapBuffer->size()) : 0;
    else if (propertyId == 204)
        value = 1083; // the type of a map
    return ScriptResult::Done;
}

ScriptResult MapServer::setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    if (propertyId != 0 && propertyId != 203) // the value of a key
        return ScriptResult::NotServed;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    put(args[1].toStringX(), value);
    return ScriptResult::Done;
}

ScriptResult MapServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    const int count = args.argCount();
    const QString key = args[1].toStringX();
    switch (propertyId) {
    case 0:
    case 203: // the value of a key
        if (count < 1)
            return ScriptResult::BadArguments;
        value = QString();
        if (m_mapBuffer && m_mapBuffer->contains(key))
            value = m_mapBuffer->at(key);
        return ScriptResult::Done;
    case 2:
    case 216: // put
        if (count < 2)
            return ScriptResult::BadArguments;
        put(key, args[2]);
        return ScriptResult::Done;
    case 3:
    case 217: // remove
        if (count < 1)
            return ScriptResult::BadArguments;
        if (m_mapBuffer)
            m_mapBuffer->erase(key);
        return ScriptResult::Done;
    case 4:
    case 218: // remove all
        removeAll();
        return ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

void MapServer::put(const QString &key, const VariantX &value)
{
    if (!m_mapBuffer)
        return;
    checkElements(qint64(m_mapBuffer->size()) + 1);
    (*m_mapBuffer)[key] = value;
}
