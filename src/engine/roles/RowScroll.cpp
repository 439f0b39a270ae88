#include "engine/roles/RowScroll.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"

CAtom *atomBeside(const CAtom &atom, const QString &name)
{
    if (!atom.getDocument() || name.isEmpty())
        return nullptr;
    CAtom *inRow = atom.isScrollBinded() ? atom.getRowScroll()->findAtom(name, atom.rowIndex()) : nullptr;
    return inRow ? inRow : atom.getDocument()->getAtomByVaName(name);
}

void selectTouchedRow(const CAtom &widget)
{
    if (!widget.isScrollBinded())
        return;
    widget.getRowScroll()->setSelectedIndex(widget.rowIndex());
    widget.getRowScroll()->showBackgroundColor();
}

CAtom *atomInSelectedRow(CAtom *atom)
{
    RowScroll *list = atom && atom->isScrollBinded() ? atom->getRowScroll() : nullptr;
    const int row = list ? list->getSelectedIndex() : -1;
    CAtom *inRow = row >= 0 ? list->findAtom(atom->getProperVar(), row) : nullptr;
    return inRow ? inRow : atom;
}
