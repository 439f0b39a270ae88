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
