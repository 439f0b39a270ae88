#include "engine/document/FormFormulas.h"

#include "engine/document/FollowingRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/formula/FormulaRun.h"

void FormFormulas::calculateAll()
{
    const OperateList &formulas = *m_document.getOperateList();
    const QStringList names = formulas.getKeys();
    for (const QString &name : names) {
        if (const MultiList *atoms = formulas.getList(name))
            MultiList(*atoms).forEach([this](CAtom *atom) { calculate(*atom); });
    }
}

// A total may stand above the sums that it adds: they come first. Formulas that read each other end there.
void FormFormulas::calculate(CAtom &atom)
{
    if (m_done.contains(&atom))
        return;
    m_done.insert(&atom);
    for (const QString &name : OperateList::namesReadBy(atom)) {
        if (CAtom *source = m_document.getAtomFromName(name))
            calculate(*source);
    }
    workOut(atom);
}

void FormFormulas::workOut(CAtom &atom)
{
    CAtom *list = atom.getAtomtoPatchOccur();
    RowScroll *scroll = list ? list->asRowScroll() : nullptr;
    constexpr int firstTable = 65536; // fields below are variables of the form alone
    const int field = atom.getFieldIndex();
    const bool isInDatabase =
        field != CAtom::Unbound && field >= firstTable && atom.canSave() && !atom.getContentString(true).isEmpty();
    if (atom.hasLeft() || (isInDatabase && atom.isLoadField()))
        return;
    if (!atom.getAttrib() || atom.getOperate().isEmpty() || atom.getAttrib()->getOperateObArray().isEmpty())
        return;
    if (scroll) {
        scroll->content_RunOperate(&atom, *m_document.getProperVarMap(), "", isInDatabase);
        return;
    }
    if (atom.isDBIO() && !atom.getContentString(false).isEmpty())
        return FormulaRun::keepUnseenPart(atom);
    FormulaRun::workOut(atom);
    if (atom.isDBIO() && !atom.getContentString(false).isEmpty())
        FollowingRecords(&m_document).follow(atom);
}
