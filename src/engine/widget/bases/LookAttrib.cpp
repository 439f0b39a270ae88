/*
 * Adds a brush and a fill flag to the pen record of DecorAttrib: reads and copies them after the
 * base's part, and answers for the brush key while passing other kinds on.
 */
#include "engine/widget/bases/LookAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LookAttrib::serialize(CArchiveX &archive)
{
    DecorAttrib::serialize(archive);
    // The archive is read in sequence, so the key must come before the flag.
    m_nBrushKey = archive.toInt();
    m_bBrushFill = archive.toBoolean();
}

void LookAttrib::copyStruct(const Attrib *source)
{
    DecorAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const LookAttrib *>(source);
    if (!other)
        return;
    m_bBrushFill = other->m_bBrushFill;
    m_nBrushKey = copyGDIKey(*other, BrushKind);
}

int LookAttrib::getGDIKey(int kind) const
{
    return kind == BrushKind ? m_nBrushKey : DecorAttrib::getGDIKey(kind);
}

bool LookAttrib::setGDIKeyWithKind(int kind, int key)
{
    if (kind != BrushKind)
        return DecorAttrib::setGDIKeyWithKind(kind, key);
    m_nBrushKey = key;
    return true;
}
