/*
 * Loads a brush, its colour before its hatch style, and copies both.
 */
#include "foundation/ObjectBrush.h"

#include "foundation/CArchiveX.h"

void ObjectBrush::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    if (archive.isStored())
        return;
    m_objColor = Color(archive.toInt());
    m_nHatchStyle = archive.toInt();
}

// Leaves the part held by the base class alone.
void ObjectBrush::copy(const ObjectBrush &other)
{
    m_objColor = other.m_objColor;
    m_nHatchStyle = other.m_nHatchStyle;
}
