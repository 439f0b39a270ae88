#include "widgets/list/search/SearchAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/VxRectangle.h"

void SearchAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    if (archive.getVersion("__CAttrib") >= 110)
        readRows(archive);
    else
        CObArray().serialize(archive); // rows have no class number, so this array cannot hold any
    m_poaAttrib.serialize(archive);
    archive.toBoolean();

    if (archive.getVersion("__CAttrib") < 110) // a row for each record
        m_poaSearchRow.resize(size_t(m_poaAttrib.getSize()), {.aryUnit = {SearchUnit()}});
    m_poaSearchRow.resize(std::min(m_poaSearchRow.size(), size_t(m_poaAttrib.getSize())));
    for (size_t i = 0; i < m_poaSearchRow.size(); ++i) {
        SearchRow &row = m_poaSearchRow[i];
        row.pAttrib = shared(m_poaAttrib.at<Attrib>(int(i)));
        if (i < getColumnList().size()) {
            row.column = getColumnList()[i];
            row.strLabel = row.column->label();
        }
    }
}

// The kind of a row and all rectangles are the designer's own.
void SearchAttrib::readRows(CArchiveX &archive)
{
    for (int rows = archive.toCount(); rows > 0 && !archive.atEnd(); --rows) {
        SearchRow &row = m_poaSearchRow.emplace_back();
        archive.toInt();
        archive.toRectangle();
        archive.toRectangle();
        row.strLabel = archive.toStringX();
        for (int units = archive.toCount(); units > 0 && !archive.atEnd(); --units) {
            SearchUnit &unit = row.aryUnit.emplaceBack();
            archive.toRectangle();
            unit.nFlagValue = archive.toInt();
            unit.nExpandValue = archive.toInt();
        }
        if (row.aryUnit.isEmpty())
            row.aryUnit.emplaceBack();
    }
}
