/*
 * Reads the record into the table that the constructor made. A copy takes over the pointer, so
 * reading into either record afterwards would change the table of both.
 */
#include "widgets/web/table/TableOfficeAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/web/table/TableCore.h"

TableOfficeAttrib::TableOfficeAttrib() : m_pTableCore(std::make_shared<TableCore>()) {}

void TableOfficeAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_nFontKey = archive.toInt();
    m_pTableCore->serialize(archive);
}

void TableOfficeAttrib::copyStruct(const Attrib *source)
{
    LookAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const TableOfficeAttrib *>(source))
        m_pTableCore = other->m_pTableCore;
}
