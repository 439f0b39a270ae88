#include "widgets/input/choice/RadioAttrib.h"

#include "foundation/archive/CArchiveX.h"

void RadioAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_strDispType = archive.toStringX();
    m_bIsGroup = archive.toBoolean();
    m_bIsNotDefaultValue = archive.toBoolean();
}

void RadioAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const RadioAttrib *>(source);
    if (!other)
        return;
    m_strDispType = other->m_strDispType;
    m_bIsGroup = other->m_bIsGroup;
    m_bIsNotDefaultValue = other->m_bIsNotDefaultValue;
}
