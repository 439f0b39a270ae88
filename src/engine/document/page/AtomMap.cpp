/*
 * A map from names to widgets that remembers the order of insertion: m_positions gives the index
 * of a name in the two parallel lists.
 */
#include "engine/document/page/AtomMap.h"

void AtomMap::setAt(const QString &name, CAtom *atom)
{
    const auto position = m_positions.constFind(name);
    if (position != m_positions.cend()) {
        // A known name keeps its place and only gets the new widget.
        m_atoms[*position] = atom;
        return;
    }
    m_positions.insert(name, getCount());
    m_names.append(name);
    m_atoms.append(atom);
}

CAtom *AtomMap::lookup(const QString &name) const
{
    const auto position = m_positions.constFind(name);
    return position == m_positions.cend() ? nullptr : m_atoms.at(*position);
}

void AtomMap::addRange(const AtomMap &others)
{
    for (int i = 0; i < others.getCount(); ++i)
        setAt(others.m_names.at(i), others.m_atoms.at(i));
}

void AtomMap::remove(const CAtom *atom)
{
    if (!m_atoms.contains(atom))
        return;
    // Built anew because the positions behind a removed entry would no longer fit.
    const AtomMap before = *this;
    removeAll();
    for (int i = 0; i < before.getCount(); ++i) {
        if (before.m_atoms.at(i) != atom)
            setAt(before.m_names.at(i), before.m_atoms.at(i));
    }
}
