#include "engine/data/TableMaster.h"

#include "engine/data/FieldMaster.h"
#include "foundation/CArchiveX.h"
#include "platform/NotBuilt.h"

void TableMaster::serialize(CArchiveX &archive)
{
    CObArray::serialize(archive);
    if (archive.isStored())
        return;
    m_nDBIndex = archive.toInt();
    m_nInsertMode = archive.toInt();
    m_strOwner = archive.toStringX();
    m_strDSN = archive.toStringX();
    m_strTable = archive.toStringX();
}

QString TableMaster::getTableName() const
{
    notBuilt("TableMaster::getTableName");
    return {};
}

FieldMaster *TableMaster::getField(int field) const
{
    return at<FieldMaster>(field);
}

int TableMaster::getFieldLen(int) const
{
    notBuilt("TableMaster::getFieldLen");
    return {};
}

QString TableMaster::getFieldValue(int, bool, GlobalInfo *) const
{
    notBuilt("TableMaster::getFieldValue");
    return {};
}

bool TableMaster::setFieldValue(const QString &, int, GlobalInfo *)
{
    notBuilt("TableMaster::setFieldValue");
    return {};
}

QString TableMaster::getFieldProperVar(int) const
{
    notBuilt("TableMaster::getFieldProperVar");
    return {};
}

QString TableMaster::getPrefix(int) const
{
    notBuilt("TableMaster::getPrefix");
    return {};
}

Attrib *TableMaster::getAttrib(int) const
{
    notBuilt("TableMaster::getAttrib");
    return {};
}

QString TableMaster::getFilter(int, const QString &, int) const
{
    notBuilt("TableMaster::getFilter");
    return {};
}

void TableMaster::setRealDataPos(const QList<int> &)
{
    notBuilt("TableMaster::setRealDataPos");
}
