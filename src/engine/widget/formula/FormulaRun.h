#pragma once

#include "engine/widget/WeakPointer.h"

#include <vector>

class CAtom;

// Works out all formulas that depend on a widget whose value has changed, and those that depend on these. Each formula
// is worked out once, after all that it reads; formulas that lead back to where they began end there.
class FormulaRun
{
public:
    enum Param {
        WithoutFields = 0x10, // leaves out what shows a field of a further table: it was loaded too
        OutsideList = 0x100,  // the value counts for all rows of a list
        OtherRows = 0x200,    // rows have come or gone: the formulas in the others read what they did before
        LoadedAlone = 0x400,  // only the record of this key was loaded: what its formulas name follows now
        InThisRow = 0x800     // the value has changed in the row that its widget stands for, whichever is selected
    };

    explicit FormulaRun(CAtom &changed) : m_changed(changed) {}
    void run(int param);

    static void workOut(CAtom &atom); // only its own formula
    // After a load: when rows change, a stored total keeps what it has from rows that a filter hides.
    static void keepUnseenPart(const CAtom &total);

private:
    struct Step
    {
        WeakPointer<CAtom> atom;
        std::vector<size_t> next = {}; // the steps that read its value
        int reads = 0;                 // how many steps it still waits for
        int param = 0;
        int row = -1;
    };
    std::vector<CAtom *> dependants(const CAtom &atom, int param) const;
    bool gather(int param);
    void pass(const Step &from, Step &to) const;
    void work(const Step &step) const;
    void follow(CAtom *atom) const;

    CAtom &m_changed;
    int m_nChangedRow = 0;     // in a list, whose widget may stand for another row after an event
    std::vector<Step> m_steps; // the first one is the widget that has changed
};
