#include "engine/data/TableMaster.h"

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/archive/CArchiveX.h"

#include <QStringList>

void TableMaster::serialize(CArchiveX &archive)
{
    CObArray::serialize(archive);
    m_nDBIndex = archive.toInt();
    m_nInsertMode = archive.toInt();
    m_strOwner = archive.toStringX();
    m_strDSN = archive.toStringX();
    m_strTable = archive.toStringX();
}

QString TableMaster::getTableName() const
{
    return m_strTable == QLatin1String("PROPERVAR_TABLE") ? "" : m_strTable;
}

GlobalInfo *TableMaster::globalInfo() const
{
    return m_pDBMaster ? m_pDBMaster->globalInfo() : nullptr;
}

FieldMaster *TableMaster::getField(int field) const
{
    return at<FieldMaster>(field);
}

int TableMaster::getFieldLen(int field) const
{
    const FieldMaster *master = getField(field);
    return master ? master->getFieldLen() : 0;
}

QString TableMaster::getFieldValue(int field, bool includePrefix, GlobalInfo *globalInfo) const
{
    const FieldMaster *master = getField(field);
    return master ? master->getFieldValue(includePrefix, globalInfo) : "";
}

bool TableMaster::setFieldValue(const QString &value, int field, GlobalInfo *globalInfo)
{
    FieldMaster *master = getField(field);
    if (!master)
        return false;
    const QString before = master->getFieldValue();
    master->setFieldValue(value, globalInfo);
    if (master->getFieldValue() == before)
        return true;
    if (master->isLoadField())
        forgetStored();
    else
        forgetStored(field);
    return true;
}

QString TableMaster::getFieldProperVar(int field) const
{
    const FieldMaster *master = getField(field);
    return master ? master->getFieldProperVar() : "";
}

QString TableMaster::getPrefix(int field) const
{
    const FieldMaster *master = getField(field);
    return master ? master->getPrefix(globalInfo()) : "";
}

Attrib *TableMaster::getAttrib(int field) const
{
    const FieldMaster *master = getField(field);
    return master ? master->getAttrib() : nullptr;
}

QString TableMaster::getFilter(int field, const QString &operatorText, int dbKind) const
{
    const FieldMaster *master = getField(field);
    if (!master || getTableName().isEmpty())
        return "";
    if (operatorText == QLatin1String("=="))
        return master->getFilter("=", globalInfo(), dbKind);
    return getTableName() + '.' + master->getFilter(operatorText, globalInfo(), dbKind);
}

QString TableMaster::getKeyFilter(int dbKind) const
{
    QStringList conditions;
    for (int i = 0; i < getSize(); ++i) {
        if (getField(i) && getField(i)->isLoadField())
            conditions.append(getFilter(i, "==", dbKind));
    }
    return conditions.join(" AND ");
}

void TableMaster::setRealDataPos(const QList<int> &fieldIndexes)
{
    for (FieldMaster *field : all<FieldMaster>())
        field->setRealDataPos(0); // cell 0 is no value
    for (int i = 0; i < fieldIndexes.size(); ++i) {
        if (m_pDBMaster && m_pDBMaster->getTable(m_pDBMaster->getTableIndex(fieldIndexes[i])) != this)
            continue; // a list may show sums and columns of other tables too
        const FieldMaster *shown = getField(DBMaster::getFieldIndex(fieldIndexes[i]));
        for (FieldMaster *field : all<FieldMaster>()) {
            if (shown && field->getFieldName() == shown->getFieldName())
                field->setRealDataPos(i);
        }
    }
}

void TableMaster::setStored(int field)
{
    const QString key = getKeyFilter(DataSourceInfo::Sqlite);
    if (std::exchange(m_strStoredKey, key) != key)
        forgetStored();
    if (!key.isEmpty() && getField(field) && !getField(field)->hasBytes() && !m_storedFields.contains(field))
        m_storedFields.append(field);
}

QList<int> TableMaster::fieldsAsStored() const
{
    const bool isSameRecord = !m_storedFields.isEmpty() && m_strStoredKey == getKeyFilter(DataSourceInfo::Sqlite);
    return isSameRecord ? m_storedFields : QList<int>();
}

void TableMaster::setKnownKey()
{
    m_strKnownKey = getKeyFilter(DataSourceInfo::Sqlite);
    m_strUnreadKey.clear();
}

void TableMaster::forgetRecord()
{
    forgetStored();
    m_strKnownKey = "?"; // no key reads so
}

void TableMaster::setUnread()
{
    m_strUnreadKey = getKeyFilter(DataSourceInfo::Sqlite);
}

bool TableMaster::isUnread() const
{
    return !m_strUnreadKey.isEmpty() && m_strUnreadKey == getKeyFilter(DataSourceInfo::Sqlite);
}

bool TableMaster::hasOtherKey() const
{
    for (int i = 0; i < getSize(); ++i) {
        if (getField(i) && getField(i)->isLoadField() && getFieldValue(i, false, globalInfo()).isEmpty())
            return false; // it has been emptied, and names no record
    }
    return !m_strKnownKey.isEmpty() && m_strKnownKey != getKeyFilter(DataSourceInfo::Sqlite);
}
