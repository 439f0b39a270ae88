/*
 * Carries the steps of a save or load from the table to its fields, and judges from the key fields
 * which record the form shows. setSent marks the values before the outcome is known, and setSaved
 * settles them afterwards. In between, isUncertain combines the record's own state with whether
 * the key is still the one sent.
 */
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
    archive.toStringX(); // owner, not used
    archive.toStringX(); // name of the data source, not used
    m_strTable = archive.toStringX();
}

QString TableMaster::getTableName() const
{
    return m_strTable == QLatin1String("PROPERVAR_TABLE") ? "" : m_strTable;
}

FieldMaster *TableMaster::getField(int field) const
{
    return at<FieldMaster>(field);
}

void TableMaster::setRealDataPos(const QList<int> &fieldIndexes)
{
    // Clears the cells of an earlier list, which fields missing from this one would otherwise
    // keep.
    for (FieldMaster *field : all<FieldMaster>())
        field->setRealDataPos(0); // cell 0 is no value
    for (int i = 0; i < fieldIndexes.size(); ++i) {
        const FieldMaster *shown = m_pDBMaster->getField(fieldIndexes[i]);
        if (!shown || m_pDBMaster->getTable(m_pDBMaster->getTableIndex(fieldIndexes[i])) != this)
            continue; // a list may show sums and columns of other tables too
        for (FieldMaster *field : all<FieldMaster>()) {
            // Goes by name, so that all fields of this table with the same name get the cell. If a
            // name is listed twice, the later cell counts.
            if (field->getFieldName() == shown->getFieldName())
                field->setRealDataPos(i);
        }
    }
}

bool TableMaster::hasLoadedKey() const
{
    // One key field without a loaded text, or changed since, is enough for false. A table without
    // key fields gives true.
    return std::ranges::none_of(all<FieldMaster>(), [](const FieldMaster *field) {
        return field->isLoadField() && field->loadedText().isNull();
    });
}

void TableMaster::restoreKey()
{
    for (FieldMaster *field : all<FieldMaster>()) {
        if (field->isLoadField())
            field->restoreLoaded();
    }
}

bool TableMaster::isUncertain() const
{
    // A single key field that is empty or differs from what was sent ends the doubt, since the
    // form then means another record.
    return m_record.isUncertain() && std::ranges::none_of(all<FieldMaster>(), [](const FieldMaster *field) {
               return field->isLoadField() && !field->isSent();
           });
}

void TableMaster::setMissing()
{
    for (FieldMaster *field : all<FieldMaster>()) {
        // The key stays on the screen, but hasLoadedKey no longer takes it for a loaded one.
        if (field->isLoadField())
            field->forgetLoaded();
    }
}

void TableMaster::setSent()
{
    if (isUncertain()) // a deletion doesn't change what the save before may have left in the database
        return;
    for (FieldMaster *field : all<FieldMaster>())
        field->setSent();
}

void TableMaster::setSaved()
{
    for (FieldMaster *field : all<FieldMaster>())
        field->setSaved(m_pDBMaster->globalInfo());
}
