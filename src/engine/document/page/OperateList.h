#pragma once

#include "engine/document/page/MultiList.h"

#include <QHash>
#include <QStringList>

// The widgets with a formula, and for each variable name those whose formula reads it.
class OperateList : public MultiList
{
public:
    int add(CAtom *atom) override; // 1: its formula reads at least one variable
    void removeAll() override;
    void forgetAtom(const CAtom *atom);

    bool addOperateInfo(CAtom *atom); // after a script changed the formula; what the old one read stays
    void addRange(const OperateList &others);
    const MultiList *getList(const QString &name) const; // nullptr: no formula reads that variable
    const QStringList &getKeys() const { return m_names; }
    static QStringList getProperVar(const QString &formula); // the variable names in it
    static QStringList namesReadBy(const CAtom &atom);       // by its formula

private:
    bool seperateAdd(CAtom *atom);
    void addToOperateMap(const QString &name, CAtom *atom);

    QHash<QString, MultiList> m_operateMap;
    QStringList m_names; // of the map, in the order in which they were met
};
