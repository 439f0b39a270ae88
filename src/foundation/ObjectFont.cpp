/*
 * Loads a text colour and then a font, after the base part.
 */
#include "foundation/ObjectFont.h"

#include "foundation/CArchiveX.h"

void ObjectFont::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    if (archive.isStored())
        return;
    m_objColor = Color(archive.toInt());
    m_objFont = archive.toFont();
}
