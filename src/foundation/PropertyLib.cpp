/*
 * Settings by name: each method passes its own name to notBuilt and then returns a default where
 * one is due. The init methods keep nothing of what they are given, so the getters answer the same
 * before and after them.
 */
#include "foundation/PropertyLib.h"

#include "platform/NotBuilt.h"

void PropertyLib::initWithFile(const QString &)
{
    notBuilt("PropertyLib::initWithFile");
}

void PropertyLib::initWithString(const QString &)
{
    notBuilt("PropertyLib::initWithString");
}

void PropertyLib::initProperty(const QString &)
{
    notBuilt("PropertyLib::initProperty");
}

void PropertyLib::initPropertyWithString(const QString &)
{
    notBuilt("PropertyLib::initPropertyWithString");
}

QString PropertyLib::getString(const QString &) const
{
    notBuilt("PropertyLib::getString");
    return {};
}

int PropertyLib::getInt(const QString &) const
{
    notBuilt("PropertyLib::getInt");
    // 0 for any name, so a missing entry cannot be told from a stored 0.
    return {};
}

float PropertyLib::getFloat(const QString &) const
{
    notBuilt("PropertyLib::getFloat");
    return {};
}

double PropertyLib::getDouble(const QString &) const
{
    notBuilt("PropertyLib::getDouble");
    return {};
}

bool PropertyLib::getBoolean(const QString &) const
{
    notBuilt("PropertyLib::getBoolean");
    return {};
}

bool PropertyLib::getIs80Builder() const
{
    notBuilt("PropertyLib::getIs80Builder");
    return {};
}

bool PropertyLib::setString(const QString &, const QString &)
{
    notBuilt("PropertyLib::setString");
    // False, and the value is not kept for a later getString().
    return {};
}

bool PropertyLib::saveFile(const QString &)
{
    notBuilt("PropertyLib::saveFile");
    // False, and no file is written.
    return {};
}
