/*
 * Stores and copies the search's record, the base's part first.
 */
#include "widgets/map/place/PostalAtomAttrib.h"

void PostalAtomAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    m_targets.serialize(archive);
}

void PostalAtomAttrib::copyStruct(const Attrib *source)
{
    LandAttrib::copyStruct(source);
    // A source of another type leaves the targets unchanged.
    if (const auto *postal = dynamic_cast<const PostalAtomAttrib *>(source))
        m_targets = postal->m_targets;
}
