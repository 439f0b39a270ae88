#pragma once

#include "engine/document/page/AtomList.h"

// Every widget of a form in reading order; their order numbers say how the focus moves.
class OrderAtom : public AtomList
{
public:
    // The first (or last) widget with that order number that is not merely drawn.
    CAtom *getAtom(int order, bool isBreak = true) const;
    CAtom *getLookAtom(int order) const; // the first one of any kind

    CAtom *getNextAtom(CAtom *atom) const;
    CAtom *getPrevAtom(CAtom *atom) const;
    CAtom *getAtomFromIndex(int order) const; // the first one behind that order number that takes input

private:
    CAtom *getOrderAtom(CAtom *atom, int atomOrder, int step) const;
};
