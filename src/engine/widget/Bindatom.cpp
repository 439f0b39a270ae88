/*
 * Copies a widget and, with option 1, the widgets bound to it, leaving the rest to RectX::copy.
 */
#include "engine/widget/Bindatom.h"

#include <QScopedValueRollback>

bool Bindatom::copy(const CAtom *source, int copyOption)
{
    const auto *other = dynamic_cast<const Bindatom *>(source);
    if (copyOption == 1 && other && !other->m_bCopied) { // widgets may be bound to each other
        // With A and B bound to each other, copying A copies B, which reaches A again, finds
        // m_bCopied set and goes no deeper.
        const QScopedValueRollback copying(other->m_bCopied, true);
        for (const CAtom *bound : other->m_polBindedAtom) {
            const std::shared_ptr<CAtom> atom = newOfSameClass(*bound);
            if (!atom)
                continue;
            atom->setAtomtoPatchOccur(this);
            atom->setReceiveAtom(bound->getReceiveAtom());
            atom->copy(bound, copyOption);
            m_polBindedAtom.addTail(atom);
        }
    }
    return RectX::copy(source, copyOption);
}
