/*
 * Reads the base part, then the colour, then the font; the order must match the form file.
 */
#include "foundation/graphics/ObjectFont.h"

#include "foundation/archive/CArchiveX.h"

void ObjectFont::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    m_objColor = Color(archive.toInt());
    m_objFont = archive.toFont();
}
