#pragma once

#include "engine/widget/CAtom.h"
#include "engine/widget/WeakPointer.h"

// Finds the widget that a late answer is for. In a list that is the one that shows the row which has asked: rows may
// move meanwhile, and their widgets show others.
class LateTarget
{
public:
    explicit LateTarget(CAtom &asking);

    // nullptr: the widget, its row or its form has gone.
    template <class Widget = CAtom> Widget *get() const { return dynamic_cast<Widget *>(find()); }

private:
    CAtom *find() const;

    WeakPointer<CAtom> m_asking;
    WeakPointer<CAtom> m_owner; // the widget's list, else the widget itself
    QString m_strName;
    qint64 m_nRowId = 0;
};
