#include "engine/widget/formula/FormulaRun.h"

#include "engine/data/RecordOperation.h"
#include "engine/document/page/AtomMap.h"
#include "engine/document/page/OperateList.h"
#include "engine/roles/RadioMember.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <QHash>
#include <QScopeGuard>

#include <algorithm>
#include <set>

namespace {

// The widgets that are being written to. Their events may change others, whose formulas lead back to them.
std::vector<const CAtom *> s_working;

bool isWorking(const CAtom &atom)
{
    return std::any_of(s_working.begin(), s_working.end(), [&atom](const CAtom *other) {
        const bool isCopy = other->getDocument() == atom.getDocument() && other->getProperVar() == atom.getProperVar();
        return other == &atom || (isCopy && !atom.getProperVar().isEmpty()); // in the row of a list
    });
}

// A group of radio buttons has its value, and its name, in the first one.
CAtom &valueHolder(CAtom &atom)
{
    const RadioMember *radio = atom.asRadioMember();
    return radio && !radio->getGroupList().isEmpty() ? *radio->getGroupList().first() : atom;
}

// What the unseen rows of its list add to a stored total. nullptr: it is no such total, or all rows are here.
QHash<QString, double> *unseenParts(const CAtom &atom)
{
    const AtomMap *names = atom.isDBIO() ? atom.getProperVarMap(true) : nullptr;
    const QString name = names ? Calculate::summedColumn(atom.getAttrib()->getOperateObArray()) : "";
    const CAtom *column = name.isEmpty() ? nullptr : names->lookup(name);
    return column && column->isScrollBinded() ? column->getRowScroll()->unseenParts() : nullptr;
}

} // namespace

void FormulaRun::workOut(CAtom &atom)
{
    const Calculate formula(atom.getDBMaster(), atom.getAttrib()->getOperateObArray(), atom.getProperVarMap(true), -1);
    atom.setContentString(Calculate::withoutZeros(StringLib::trimAll(formula.getResult())), true);
}

void FormulaRun::keepUnseenPart(const CAtom &total)
{
    QHash<QString, double> *parts = unseenParts(total);
    if (!parts)
        return;
    const Calculate seen(total.getDBMaster(), total.getAttrib()->getOperateObArray(), total.getProperVarMap(true), -1);
    const double stored = Kiss::toDouble(total.getContentString(false));
    parts->insert(total.getProperVar(), stored - Kiss::toDouble(seen.getResult()));
}

void FormulaRun::run(int param)
{
    if (isWorking(m_changed)) // the run that writes to the widget goes on with what depends on it
        return;
    m_nChangedRow = m_changed.rowIndex();
    if (gather(param)) {
        pass(m_steps[0], m_steps[0]);
        work(m_steps[0]); // the widget's own formula, which rounds its value for example
    }
    std::set<size_t> waiting;
    std::set<size_t> ready = {0};
    for (size_t i = 1; i < m_steps.size(); ++i)
        waiting.insert(i);
    while (!ready.empty() || !waiting.empty()) {
        // When nobody is ready, the rest is a circle. It begins next to the widget that has changed.
        const size_t index = ready.empty() ? *waiting.begin() : *ready.begin();
        ready.erase(index);
        waiting.erase(index);
        const Step &step = m_steps[index];
        if (index > 0)
            work(step);
        for (size_t next : step.next) {
            if (!waiting.contains(next))
                continue;
            pass(step, m_steps[next]);
            if (--m_steps[next].reads == 0) {
                waiting.erase(next);
                ready.insert(next);
            }
        }
    }
    if (!(param & WithoutFields))
        follow(m_steps[0].atom);
}

std::vector<CAtom *> FormulaRun::dependants(const CAtom &atom, int param) const
{
    const OperateList *formulas = m_changed.getOperateList();
    const QString name = atom.getProperVar();
    const MultiList *list = formulas && !name.isEmpty() ? formulas->getList(name) : nullptr;
    std::vector<CAtom *> found;
    if (!list)
        return found;
    for (CAtom *other : *list) {
        const bool isFurtherField = unsigned(other->getFieldIndex()) >= 65536;
        const bool hasFormula = !other->getOperate().isEmpty() && !other->getAttrib()->getOperateObArray().isEmpty();
        if (hasFormula && !(isFurtherField && (param & WithoutFields)))
            found.push_back(other);
    }
    return found;
}

// Answers whether the formula of the changed widget reads its own value.
bool FormulaRun::gather(int param)
{
    bool readsItself = false;
    QHash<const CAtom *, size_t> indexes;
    const auto stepOf = [&](CAtom &atom) {
        const auto known = indexes.constFind(&atom);
        if (known != indexes.cend())
            return *known;
        indexes.insert(&atom, m_steps.size());
        m_steps.push_back({.atom = &atom, .param = param});
        return m_steps.size() - 1;
    };
    stepOf(valueHolder(m_changed));
    for (size_t i = 0; i < m_steps.size(); ++i) {
        for (CAtom *atom : dependants(valueHolder(*m_steps[i].atom), param)) {
            const size_t next = stepOf(*atom);
            if (next != i && next != 0) {
                m_steps[i].next.push_back(next);
                ++m_steps[next].reads;
            }
            readsItself = readsItself || (i == 0 && next == 0);
        }
    }
    return readsItself;
}

void FormulaRun::pass(const Step &from, Step &to) const
{
    const bool isInList = from.atom && from.atom->getPatchScrollAtom(from.atom);
    to.param |= from.param | (isInList ? 0 : OutsideList);
    to.row = std::max(to.row, isInList ? 0 : -1);
}

void FormulaRun::work(const Step &step) const
{
    CAtom *atom = step.atom;
    const AtomMap *names = atom ? atom->getProperVarMap(true) : nullptr; // nullptr: the widget has gone
    if (!names || !atom->getAttrib() || isWorking(*atom))
        return;
    s_working.push_back(atom);
    const auto done = qScopeGuard([] { s_working.pop_back(); });

    CAtom *list = atom->getPatchScrollAtom(atom);
    if (list && (step.param & OtherRows) && !(step.param & OutsideList))
        return;
    if (list) {
        RowScroll &rows = *list->asRowScroll();
        const int selected = rows.getSelectedIndex();
        const int row = m_changed.getScrollAtom() == list ? m_nChangedRow : selected;
        const bool isKnown = row >= 0 && (selected >= 0 || (step.param & InThisRow));
        const bool isForAll = !isKnown || (step.param & OutsideList);
        rows.content_RunOperate(atom, *names, isForAll ? "" : QString::number(row), false);
        return;
    }
    const QHash<QString, double> *parts = unseenParts(*atom);
    const Calculate formula(atom->getDBMaster(), atom->getAttrib()->getOperateObArray(), names, step.row,
                            parts ? parts->value(atom->getProperVar()) : 0);
    const QString before = atom->getContentString(false);
    atom->setContentString(Calculate::withoutZeros(formula.getResult()), true);
    atom->refresh();
    if (atom->getContentString(false) != before)
        follow(atom);
}

// Loads another record or the rows of a list when they depend on the widget. A key is loaded by whoever changes it,
// alone or with all that hangs on it.
void FormulaRun::follow(CAtom *atom) const
{
    Information *form = atom ? atom->getInformation() : nullptr;
    const bool isLoaded = m_changed.isLoadField() && (atom == m_steps[0].atom || !(m_steps[0].param & LoadedAlone));
    if (form && !isLoaded && atom->isDBIO() && !atom->getPatchScrollAtom(atom))
        form->DBIO(true, RecordOperation::Follow, atom, nullptr);
}
