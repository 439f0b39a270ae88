/*
 * Reads the order numbers of bound widgets from the form file and later turns them into pointers.
 * serialize() must run first, and entWineBindatom() needs the order table to resolve the numbers.
 */
#include "engine/widget/Virtual.h"

#include "engine/document/OrderAtom.h"
#include "foundation/CArchiveX.h"

#include <QMap>

void Virtual::serialize(CArchiveX &archive)
{
    Bindatom::serialize(archive);
    if (archive.isStored())
        return;
    m_polBindedAtom.removeAll();
    for (int left = archive.toCount(); left > 0; --left)
        m_aOrder.push_back(archive.toInt());
}

void Virtual::entWineBindatom(bool force)
{
    // Widgets already bound are kept unless the caller forces a new search.
    if ((!force && !m_polBindedAtom.isEmpty()) || !m_pOrderAtom)
        return;
    const bool isList = asRowScroll();
    // The map also sorts: the numbers 5, 2, 5 bind two widgets, 2 before 5.
    QMap<int, CAtom *> bound; // the last one of each number
    for (int order : m_aOrder) {
        CAtom *atom = m_pOrderAtom->getAtom(order, !isList);
        if (!atom)
            atom = m_pOrderAtom->getLookAtom(order);
        if (!atom || atom == this || order < 0)
            continue;
        bound[order] = atom;
        // The first to claim a widget stays its target; later ones only bind it.
        if (!atom->getAtomtoPatchOccur())
            atom->setAtomtoPatchOccur(this);
    }
    m_polBindedAtom.removeAll();
    for (CAtom *atom : bound)
        m_polBindedAtom.addTail(atom);
}
