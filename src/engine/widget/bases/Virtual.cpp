#include "engine/widget/bases/Virtual.h"

#include "engine/document/page/OrderAtom.h"
#include "foundation/archive/CArchiveX.h"

#include <map>

void Virtual::serialize(CArchiveX &archive)
{
    Bindatom::serialize(archive);
    dropBindAtom();
    m_aOrder.clear();
    for (int left = archive.toCount(); left > 0; --left)
        m_aOrder.push_back(archive.toInt());
}

void Virtual::entWineBindatom(bool force)
{
    if ((!force && !getBindedAtom().isEmpty()) || !getOrderAtom())
        return;
    // Of several widgets with one number a list takes the last.
    const bool isFirst = !asRowScroll();
    std::map<int, CAtom *> bound;
    for (int order : m_aOrder) {
        CAtom *atom = order < 0 ? nullptr : getOrderAtom()->getAtom(order, isFirst);
        if (!atom && order >= 0)
            atom = getOrderAtom()->getLookAtom(order);
        if (!atom || atom == this)
            continue;
        bound[order] = atom;
        if (!atom->getAtomtoPatchOccur())
            atom->setAtomtoPatchOccur(this);
    }
    dropBindAtom();
    for (const auto &[order, atom] : bound)
        addBindAtom(atom);
}
