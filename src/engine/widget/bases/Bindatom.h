#pragma once

#include "engine/document/page/AtomList.h"
#include "engine/widget/bases/RectX.h"

// The base of widgets that other widgets of their page are bound to.
class Bindatom : public RectX
{
    STORED_CLASS(Bindatom, RectX)
public:
    bool copy(const CAtom *source, CopyOption copyOption) override; // ForRow copies the bound widgets too

    const AtomList &getBindedAtom() const; // widgets that still exist, in the order of their numbers
    void dropBindAtom();

protected:
    void addBindAtom(CAtom *atom);
    void addBindAtom(const std::shared_ptr<CAtom> &copy); // keeps the copy

private:
    mutable AtomList m_polBindedAtom;
    mutable std::vector<WeakPointer<CAtom>> m_alive; // the widgets of m_polBindedAtom
    mutable bool m_bCopied = false;                  // a copy of this widget is being made
};

// A widget that the designer put into a list: the rows show copies of it. On its own it would show up on the page.
bool isShownByCopies(const CAtom &atom);
