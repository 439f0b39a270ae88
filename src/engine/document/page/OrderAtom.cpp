#include "engine/document/page/OrderAtom.h"

#include "engine/widget/CAtom.h"
#include "engine/widget/bases/Look.h"

CAtom *OrderAtom::getAtom(int order, bool isBreak) const
{
    CAtom *found = nullptr;
    for (CAtom *atom : *this) {
        if (atom->getOrder() != order || dynamic_cast<Look *>(atom))
            continue;
        found = atom;
        if (isBreak)
            break;
    }
    return found;
}

CAtom *OrderAtom::getLookAtom(int order) const
{
    for (CAtom *atom : *this) {
        if (atom->getOrder() == order)
            return atom;
    }
    return nullptr;
}

CAtom *OrderAtom::getNextAtom(CAtom *atom) const
{
    return atom && atom->getOrder() >= 0 ? getOrderAtom(atom, atom->getOrder(), 1) : nullptr;
}

CAtom *OrderAtom::getPrevAtom(CAtom *atom) const
{
    return atom && atom->getOrder() >= 0 ? getOrderAtom(atom, atom->getOrder(), -1) : nullptr;
}

CAtom *OrderAtom::getAtomFromIndex(int order) const
{
    return getOrderAtom(nullptr, order, 1);
}

// Walks through the order numbers, from the widget's or without one from 0, to the next widget that takes input. One
// that is hidden beside the form ends the walk.
CAtom *OrderAtom::getOrderAtom(CAtom *atom, int atomOrder, int step) const
{
    CAtom *const start = atom;
    const int way = step;
    for (int looked = 0; looked <= getCount(); ++looked) {
        const int order = atom ? atom->getOrder() : 0;
        if (order < 0)
            return nullptr;
        const qint64 wanted = qint64(order) + step;
        const int next = wanted < 0 ? getCount() : wanted > getCount() ? 0 : int(wanted);

        CAtom *candidate = getAtom(next);
        if (!candidate) {
            ++step; // also on the way back, so a missing number there leads to the widget itself
            continue;
        }
        if (!candidate->isContainedAtomInView() && !candidate->canMoveOutOfBound())
            return atom;
        if (next == atomOrder)
            return candidate;
        const Attrib *attrib = candidate->getAttrib();
        if (attrib && !attrib->isDisabled() && !attrib->isHidden() && !attrib->isReadOnly())
            return candidate;
        atom = candidate;
        atomOrder = next;
        step = way;
    }
    return start;
}
