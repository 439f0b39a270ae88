#pragma once

#include <QList>

#include <memory>
#include <vector>

class CAtom;

// A list of widgets in order. It only looks at widgets added by pointer, and keeps those handed over to it.
class AtomList
{
public:
    AtomList() = default;
    virtual ~AtomList() = default;
    AtomList(const AtomList &) = default;
    AtomList &operator=(const AtomList &) = default;

    int getCount() const { return int(m_atoms.size()); }
    int getSize() const { return getCount(); }
    bool isEmpty() const { return m_atoms.isEmpty(); }
    CAtom *getAt(int index) const { return m_atoms.value(index); } // nullptr: none there
    CAtom *getTail() const { return m_atoms.value(m_atoms.size() - 1); }
    int find(const CAtom *atom) const { return int(m_atoms.indexOf(atom)); } // -1: not in the list
    bool contains(const CAtom *atom) const { return m_atoms.contains(atom); }
    const QList<CAtom *> &atoms() const { return m_atoms; }
    QList<CAtom *>::const_iterator begin() const { return m_atoms.begin(); }
    QList<CAtom *>::const_iterator end() const { return m_atoms.end(); }

    virtual int add(CAtom *atom) { return addTail(atom); } // answers the new index
    int addTail(CAtom *atom);
    int addTail(std::shared_ptr<CAtom> atom);
    void addRange(const AtomList &others);
    void removeAt(int index); // nothing for an index outside
    void remove(const CAtom *atom);
    std::shared_ptr<CAtom> take(int index); // the widget leaves the list; empty when the list did not keep it
    virtual void removeAll();

    // Calls for each widget, also when a call removes others: those are left out.
    template <class Call> void forEach(const Call &call) const
    {
        const QList<CAtom *> atoms = m_atoms;
        for (qsizetype i = 0; i < atoms.size(); ++i) {
            if (m_atoms.value(i) == atoms.at(i) || m_atoms.contains(atoms.at(i)))
                call(atoms.at(i));
        }
    }

private:
    QList<CAtom *> m_atoms;
    std::vector<std::shared_ptr<CAtom>> m_kept;
};
