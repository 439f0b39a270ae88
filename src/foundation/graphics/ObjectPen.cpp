/*
 * Reads colour, dash style and width in the order of the form file.
 */
#include "foundation/graphics/ObjectPen.h"

#include "foundation/archive/CArchiveX.h"

void ObjectPen::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    m_objColor = Color(archive.toInt());
    m_nDashStyle = archive.toInt();
    m_fWidth = archive.toFloat();
}

void ObjectPen::copy(const ObjectPen &other)
{
    m_objColor = other.m_objColor;
    m_nDashStyle = other.m_nDashStyle;
    // The getter turns a width of 0 into 1, so the copy stores 1.
    m_fWidth = other.getWidth();
}
