#include "engine/data/TableMaster.h"

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "foundation/archive/CArchiveX.h"

#include <algorithm>

void TableMaster::serialize(CArchiveX &archive)
{
    CObArray::serialize(archive);
    m_nDBIndex = archive.toInt();
    m_record.setMode(SqlKind(archive.toInt()));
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
    master->setFieldValue(value, globalInfo);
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

bool TableMaster::hasLoadedKey() const
{
    return std::ranges::all_of(all<FieldMaster>(),
                               [](const FieldMaster *field) { return !field->isLoadField() || field->isAsLoaded(); });
}

void TableMaster::restoreKey()
{
    for (FieldMaster *field : all<FieldMaster>()) {
        if (field->isLoadField())
            field->restoreLoaded();
    }
}

void TableMaster::setSent()
{
    for (FieldMaster *field : all<FieldMaster>())
        field->setSent();
}

void TableMaster::setSaved()
{
    for (FieldMaster *field : all<FieldMaster>())
        field->setSaved(globalInfo());
}
