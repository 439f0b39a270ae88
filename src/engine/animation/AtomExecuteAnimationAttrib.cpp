/*
 * Reads the base record, then the widget names that AtomExecuteAnimation splits at the commas.
 */
#include "engine/animation/AtomExecuteAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AtomExecuteAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    m_strAtomPropervar = logged("AtomExecute#m_strAtomPropervar", archive.toStringX());
}
