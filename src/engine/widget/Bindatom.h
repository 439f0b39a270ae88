#pragma once

#include "engine/document/AtomList.h"
#include "engine/widget/RectX.h"

// The base of widgets that other widgets of their page are bound to.
class Bindatom : public RectX
{
    STORED_CLASS(Bindatom, RectX)
public:
    bool copy(const CAtom *source, int copyOption) override; // option 1 copies the bound widgets too

    const AtomList &getBindedAtom() const { return m_polBindedAtom; } // in the order of their numbers
    void dropBindAtom() { m_polBindedAtom.removeAll(); }

protected:
    AtomList m_polBindedAtom; // a row copy keeps the copies bound to it

private:
    mutable bool m_bCopied = false; // a copy of it is being made
};
