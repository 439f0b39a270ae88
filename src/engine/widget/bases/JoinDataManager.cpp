/*
 * Fills the list of joined fields from a form archive, which gives a count and then four values
 * for each field.
 */
#include "engine/widget/bases/JoinDataManager.h"

#include "foundation/archive/CArchiveX.h"

void JoinDataManager::serialize(CArchiveX &archive)
{
    // Reading twice replaces the fields instead of adding to them.
    m_joinData.clear();
    for (int i = archive.toCount(); i > 0 && !archive.atEnd(); --i) {
        JoinData &field = m_joinData.emplace_back();
        field.dbIndex = archive.toInt();
        field.dbName = archive.toStringX();
        field.tableName = archive.toStringX();
        field.fieldName = archive.toStringX();
    }
}
