#include "engine/widget/bases/Bindatom.h"

#include <QScopedValueRollback>

bool Bindatom::copy(const CAtom *source, CopyOption copyOption)
{
    const auto *other = dynamic_cast<const Bindatom *>(source);
    if (copyOption == CopyOption::ForRow && other && !other->m_bCopied) { // widgets may be bound to each other
        const QScopedValueRollback copying(other->m_bCopied, true);
        for (const CAtom *bound : other->getBindedAtom()) {
            const std::shared_ptr<CAtom> atom = newOfSameClass(*bound);
            if (!atom)
                continue;
            atom->setAtomtoPatchOccur(this);
            atom->setReceiveAtom(bound->getReceiveAtom());
            atom->copy(bound, copyOption);
            addBindAtom(atom);
        }
    }
    return RectX::copy(source, copyOption);
}

const AtomList &Bindatom::getBindedAtom() const
{
    for (int i = int(m_alive.size()) - 1; i >= 0; --i) {
        if (m_alive[size_t(i)])
            continue;
        m_alive.erase(m_alive.begin() + i);
        m_polBindedAtom.removeAt(i);
    }
    return m_polBindedAtom;
}

void Bindatom::dropBindAtom()
{
    m_alive.clear();
    m_polBindedAtom.removeAll();
}

void Bindatom::addBindAtom(CAtom *atom)
{
    m_alive.emplace_back(atom);
    m_polBindedAtom.addTail(atom);
}

void Bindatom::addBindAtom(const std::shared_ptr<CAtom> &copy)
{
    m_alive.emplace_back(copy.get());
    m_polBindedAtom.addTail(copy);
}

bool isShownByCopies(const CAtom &atom)
{
    const auto *host = atom.isScrollBinded() ? dynamic_cast<Bindatom *>(atom.getAtomtoPatchOccur()) : nullptr;
    return host && host->getBindedAtom().contains(&atom);
}
