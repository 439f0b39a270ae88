#include "widgets/value/RatingBarAttrib.h"

#include "foundation/archive/CArchiveX.h"

void RatingBarAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nNumStars = archive.toInt();
    m_nCheckImageKey = archive.toInt();
    m_nUncheckImageKey = archive.toInt();
}

void RatingBarAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const RatingBarAttrib *>(source)) {
        m_nNumStars = other->m_nNumStars;
        m_nCheckImageKey = other->m_nCheckImageKey;
        m_nUncheckImageKey = other->m_nUncheckImageKey;
    }
}
