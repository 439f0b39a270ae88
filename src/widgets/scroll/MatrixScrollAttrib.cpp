/*
 * Reads the base record first, then two counts, which setColumns() checks together with the rows
 * already read.
 */
#include "widgets/scroll/MatrixScrollAttrib.h"

#include "foundation/archive/CArchiveX.h"

void MatrixScrollAttrib::serialize(CArchiveX &archive)
{
    ScrollAttrib::serialize(archive);
    m_nRowCount = archive.toInt();
    m_nColumnCount = archive.toInt();
    setColumns(m_nRowCount, m_nColumnCount);
}
