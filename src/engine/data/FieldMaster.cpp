#include "engine/data/FieldMaster.h"

#include "engine/widget/Attrib.h"
#include "foundation/CArchiveX.h"
#include "platform/NotBuilt.h"

void FieldMaster::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    if (archive.isStored())
        return;
    archive.toBoolean(); // not used
    m_pAttrib = archive.readObject<Attrib>();
}

QString FieldMaster::getFieldName() const
{
    notBuilt("FieldMaster::getFieldName");
    return {};
}

int FieldMaster::getFieldLen() const
{
    notBuilt("FieldMaster::getFieldLen");
    return {};
}

QString FieldMaster::getFieldValue(bool, GlobalInfo *) const
{
    notBuilt("FieldMaster::getFieldValue");
    return {};
}

void FieldMaster::setFieldValue(const QString &, GlobalInfo *)
{
    notBuilt("FieldMaster::setFieldValue");
}

void FieldMaster::emptyValue()
{
    notBuilt("FieldMaster::emptyValue");
}

QString FieldMaster::getFieldProperVar() const
{
    notBuilt("FieldMaster::getFieldProperVar");
    return {};
}

bool FieldMaster::isCharType() const
{
    notBuilt("FieldMaster::isCharType");
    return {};
}

bool FieldMaster::isLoadField() const
{
    notBuilt("FieldMaster::isLoadField");
    return {};
}

QString FieldMaster::getPrefix(GlobalInfo *) const
{
    notBuilt("FieldMaster::getPrefix");
    return {};
}

QString FieldMaster::appendPrefix(const QString &, GlobalInfo *) const
{
    notBuilt("FieldMaster::appendPrefix");
    return {};
}

QString FieldMaster::removePrefix(const QString &, GlobalInfo *) const
{
    notBuilt("FieldMaster::removePrefix");
    return {};
}

QString FieldMaster::getFilter(const QString &, int) const
{
    notBuilt("FieldMaster::getFilter");
    return {};
}
