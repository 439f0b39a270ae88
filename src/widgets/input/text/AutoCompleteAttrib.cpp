/*
 * Reads and copies one number beyond the base class's settings: the index of the query for the
 * offered texts.
 */
#include "widgets/input/text/AutoCompleteAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AutoCompleteAttrib::serialize(CArchiveX &archive)
{
    InputAttrib::serialize(archive);
    m_nListSqlIndex = archive.toInt();
}

void AutoCompleteAttrib::copyStruct(const Attrib *source)
{
    InputAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const AutoCompleteAttrib *>(source))
        m_nListSqlIndex = other->m_nListSqlIndex;
}
