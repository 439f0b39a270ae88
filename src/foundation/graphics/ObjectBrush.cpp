/*
 * Reads a brush as the form file orders it, colour before hatch style, and copies both values
 * between brushes.
 */
#include "foundation/graphics/ObjectBrush.h"

#include "foundation/archive/CArchiveX.h"

void ObjectBrush::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    m_objColor = Color(archive.toInt());
    m_nHatchStyle = archive.toInt();
}

void ObjectBrush::copy(const ObjectBrush &other)
{
    m_objColor = other.m_objColor;
    m_nHatchStyle = other.m_nHatchStyle;
}
