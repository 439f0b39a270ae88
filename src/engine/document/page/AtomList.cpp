/*
 * Keeps the order of the widgets in m_atoms, and in m_kept the ownership of those handed over as
 * shared pointers.
 */
#include "engine/document/page/AtomList.h"

#include "engine/widget/CAtom.h"

int AtomList::addTail(CAtom *atom)
{
    m_atoms.append(atom);
    return getCount() - 1;
}

int AtomList::addTail(std::shared_ptr<CAtom> atom)
{
    const int index = addTail(atom.get());
    m_kept.push_back(std::move(atom));
    return index;
}

void AtomList::addRange(const AtomList &others)
{
    m_atoms.append(others.m_atoms);
}

void AtomList::removeAt(int index)
{
    take(index);
}

void AtomList::remove(const CAtom *atom)
{
    // A widget that is not listed gives -1, which take() ignores; of several equal entries only
    // the first goes.
    removeAt(find(atom));
}

std::shared_ptr<CAtom> AtomList::take(int index)
{
    if (index < 0 || index >= getCount())
        return nullptr;
    const CAtom *atom = m_atoms.takeAt(index);
    for (auto it = m_kept.begin(); it != m_kept.end(); ++it) {
        if (it->get() == atom) {
            // Ownership passes to the caller; if it drops the result, this share in the widget
            // ends.
            std::shared_ptr<CAtom> kept = std::move(*it);
            m_kept.erase(it);
            return kept;
        }
    }
    return nullptr;
}

void AtomList::removeAll()
{
    m_atoms.clear();
    std::exchange(m_kept, {}).clear(); // a widget that goes may look for itself here
}
