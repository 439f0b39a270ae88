/*
 * Reads and copies the pair of texts that stand for unchecked and checked.
 */
#include "widgets/input/choice/CheckAttrib.h"

#include "foundation/archive/CArchiveX.h"

void CheckAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_strDispType = archive.toStringX();
}

void CheckAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const CheckAttrib *>(source))
        m_strDispType = other->m_strDispType;
}

QString CheckAttrib::getValue(bool checked) const
{
    // The bool serves as the section's index: in "N$Y" false is 0 and gives "N", true is 1 and
    // gives "Y".
    return hasValues() ? m_strDispType.section(u'$', checked, checked) : "";
}
