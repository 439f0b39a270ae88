/*
 * Array methods that pass their name to notBuilt and then return a default. No body touches the
 * array, so setters and removals leave it as it was.
 */
#include "foundation/CVarArrayX.h"

#include "platform/NotBuilt.h"

CVarArrayX CVarArrayX::arguments(std::initializer_list<VariantX>)
{
    notBuilt("CVarArrayX::arguments");
    return {};
}

const VariantX &CVarArrayX::operator[](int) const
{
    notBuilt("CVarArrayX::operator[]");
    // The method returns a reference, so the object must outlive the call; a static does. One
    // object serves all indexes, and const keeps callers from changing it.
    static VariantX nothing;
    return nothing;
}

void CVarArrayX::setSize(int)
{
    notBuilt("CVarArrayX::setSize");
}

VariantX *CVarArrayX::getAt(int)
{
    notBuilt("CVarArrayX::getAt");
    // Null for any index, so test before use.
    return {};
}

const VariantX *CVarArrayX::getAt(int) const
{
    notBuilt("CVarArrayX::getAt");
    return {};
}

void CVarArrayX::setAt(int, VariantX)
{
    notBuilt("CVarArrayX::setAt");
}

void CVarArrayX::setAtGrow(int, VariantX)
{
    notBuilt("CVarArrayX::setAtGrow");
}

int CVarArrayX::add(VariantX)
{
    notBuilt("CVarArrayX::add");
    // 0 here, which does not depend on how many elements there are.
    return {};
}

void CVarArrayX::insertAt(int, VariantX)
{
    notBuilt("CVarArrayX::insertAt");
}

void CVarArrayX::removeAt(int)
{
    notBuilt("CVarArrayX::removeAt");
}

void CVarArrayX::attachWithCStringArray(const CArrayX &)
{
    notBuilt("CVarArrayX::attachWithCStringArray");
}

QStringList CVarArrayX::getArray() const
{
    notBuilt("CVarArrayX::getArray");
    return {};
}

QList<QStringList> CVarArrayX::getObArray() const
{
    notBuilt("CVarArrayX::getObArray");
    return {};
}
