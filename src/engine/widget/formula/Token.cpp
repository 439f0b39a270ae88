/*
 * Fills one formula piece from an archive: the base part first, then text, then kind.
 */
#include "engine/widget/formula/Token.h"

#include "foundation/archive/CArchiveX.h"

// The order of the reads is the stored layout; swapping two of them would shift all that follows.
void Token::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_strToken = archive.toStringX();
    m_nTokenKind = archive.toInt();
}
