#pragma once

#include <QHash>
#include <QList>
#include <QString>
#include <QStringList>

class CAtom;

// Widgets by variable name, in the order in which the names were added.
class AtomMap
{
public:
    void setAt(const QString &name, CAtom *atom); // replaces the widget of that name
    CAtom *lookup(const QString &name) const;     // nullptr: unknown
    bool containsKey(const QString &name) const { return m_positions.contains(name); }
    int getCount() const { return int(m_names.size()); }
    bool isEmpty() const { return m_names.isEmpty(); }
    const QStringList &getKeys() const { return m_names; }
    const QList<CAtom *> &getValues() const { return m_atoms; }
    void addRange(const AtomMap &others);
    void remove(const CAtom *atom); // the widget goes under every name
    void removeAll() { *this = AtomMap(); }

private:
    QHash<QString, int> m_positions;
    QStringList m_names;
    QList<CAtom *> m_atoms;
};
