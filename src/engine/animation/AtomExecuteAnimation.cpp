/*
 * Runs the jobs of named widgets in a series, pass by pass. play() leads to playAtomExecute(),
 * which fills the first list. actionAtomExecute() starts the next widget through execute() and
 * leaves while a report is due; that report calls it again.
 */
#include "engine/animation/AtomExecuteAnimation.h"

#include "engine/animation/AtomExecuteAnimationAttrib.h"
#include "foundation/io/VxLog.h"

#include <algorithm>

AtomExecuteAnimation::AtomExecuteAnimation(std::shared_ptr<AtomExecuteAnimationAttrib> attrib)
    : AnimationBase(attrib), m_record(*attrib)
{}

void AtomExecuteAnimation::play()
{
    m_calls.cancelAll();
    if (m_record.nBeginTime > 0)
        m_calls.after(m_record.nBeginTime, [this] { playAtomExecute(); });
    else
        playAtomExecute();
}

void AtomExecuteAnimation::playAtomExecute()
{
    m_nRepeatCount = qMax(m_record.nPlayCount, 1);
    m_bAwaitsReport = false;
    // Reports still due from an earlier start carry a lower step and are ignored.
    ++m_nStep;
    beginPass();
    actionAtomExecute();
}

void AtomExecuteAnimation::beginPass()
{
    m_listExecuteAtom.clear();
    for (const QString &name : m_record.m_strAtomPropervar.split(',')) {
        CAtom *atom = m_record.pTargetAtom ? m_record.pTargetAtom->findAtom<CAtom>(name) : nullptr;
        if (atom && std::ranges::find(m_listExecuteAtom, atom, &WeakPointer<CAtom>::get) == m_listExecuteAtom.end())
            m_listExecuteAtom.append(atom);
    }
    // A play count of 3 leaves 2 after the first pass has begun; without widgets it becomes 0,
    // which ends the loop.
    m_nRepeatCount = m_listExecuteAtom.isEmpty() ? 0 : m_nRepeatCount - 1;
}

// Works in a loop, since widgets may report their end from inside their job, for any number of passes.
void AtomExecuteAnimation::actionAtomExecute()
{
    // A report from inside a job lands here; the outer loop then goes on.
    if (m_bAdvancing)
        return;
    m_bAdvancing = true;
    while (!isAnimationExit() && !m_bAwaitsReport && (!m_listExecuteAtom.isEmpty() || m_nRepeatCount > 0)) {
        if (m_listExecuteAtom.isEmpty())
            beginPass();
        else if (CAtom *atom = m_listExecuteAtom.takeFirst())
            execute(atom);
    }
    m_bAdvancing = false;
    if (isAnimationExit() || m_bAwaitsReport)
        return;
    didFinshAnimation();
    VxLog::info("AtomExecuteAnimation didFinishAnimation");
}

void AtomExecuteAnimation::execute(CAtom *atom)
{
    // Set before the job starts, since that may report at once.
    m_bAwaitsReport = true;
    atom->setAtomExecuteAnimation([this, alive = weak_from_this(), step = ++m_nStep] {
        // The order matters: m_nStep may be read only while the object lives.
        if (alive.expired() || step != m_nStep)
            return;
        m_bAwaitsReport = false;
        actionAtomExecute();
    });
    atom->actionAtomExecute(nullptr);
}
