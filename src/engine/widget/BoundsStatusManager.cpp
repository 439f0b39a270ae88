/*
 * Carries a change of size from widget to widget. A public call walks a list of BoundsStatus
 * entries and finds the widget each one names; a step then moves or grows that widget and may walk
 * its own list with the same diff. m_pOrigin and m_done last as long as the object and end the
 * recursion when lists lead back to a widget. The overloads with three arguments act on heights,
 * those with four on heights and widths. The latter give a widget bound to a list a new cell
 * rectangle in place of a new view frame.
 */
#include "engine/widget/BoundsStatusManager.h"

#include "engine/animation/AnimationBase.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/BoundsStatus.h"
#include "engine/widget/CAtom.h"
#include "platform/view/View.h"

#include <algorithm>
#include <cmath>

namespace {

// Widgets without a record, or whose record has no such list, share one empty list, so callers can
// loop without a test.
const CObArray &ownList(const CAtom &atom)
{
    static const CObArray none;
    const Attrib *attrib = atom.getAttrib();
    const CObArray *list = attrib ? attrib->oaBoundsStatus() : nullptr;
    return list ? *list : none;
}

CAtom *findOnForm(const CAtom &atom, const QString &name)
{
    return atom.getDocument() ? atom.getDocument()->getAtomByVaName(name) : nullptr;
}

// In a list of changing rows the widget that stands in the same row as the one that has changed.
CAtom *findBound(const CAtom &atom, const QString &name)
{
    // isA answers false for nullptr, so a widget outside a list is looked up by name on the form.
    const CAtom *list = atom.getScrollAtom();
    if (!isA(list, AtomKind::ExtensionScroll))
        return findOnForm(atom, name);
    RowScroll *rows = atom.getRowScroll();
    const int columns = rows->getCurrentColumn();
    // With 3 columns row 7 stands in column 7 % 3 = 1. The test for 0 avoids a division by zero.
    const int shownColumn = columns == 0 ? atom.rowIndex() : atom.rowIndex() % columns;
    return rows->getAtomAtRowIndex(atom.rowIndex(), shownColumn, rows->findColumn(name));
}

void moveView(const CAtom &atom, double right, double down)
{
    if (plat::View *view = atom.getAtomView())
        view->setFrame(view->frame().translated(right, down));
}

// Neither side goes below 0: a height of 30 with a change of -50 gives 0.
void growView(const CAtom &atom, double width, double height)
{
    plat::View *view = atom.getAtomView();
    if (!view)
        return;
    QRectF frame = view->frame();
    frame.setSize({qMax(0.0, frame.width() + width), qMax(0.0, frame.height() + height)});
    view->setFrame(frame);
}

QRectF viewFrame(const CAtom &atom)
{
    const plat::View *view = atom.getAtomView();
    return view ? view->frame() : QRectF();
}

// Widgets beside the form are out of sight, and stay there.
void markChanged(CAtom &atom)
{
    atom.setDoBoundsStatus(atom.isContainedAtomInView() || atom.canMoveOutOfBound());
}

// Keeps the entries that move a widget. moveRight passes on these alone, so that the followers
// shift but do not grow.
CObArray getLocateBoundsStatus(const CObArray &array)
{
    CObArray moving;
    for (const QVariant &entry : array.nsArray()) {
        const auto *status = objectCast<BoundsStatus>(entry);
        if (status &&
            (status->boundStatus() == BoundsStatus::MoveDown || status->boundStatus() == BoundsStatus::MoveRight))
            moving.add(entry);
    }
    return moving;
}

} // namespace

// The widget that has changed, and what has had its change, stay as they are.
bool BoundsStatusManager::isDone(const CAtom *atom, int status)
{
    // insert tests and marks in one go, so this may be asked once per step, just before acting.
    // The key holds the status too: a widget that has moved down may still grow, but a second
    // MoveDown for it is refused.
    return atom == m_pOrigin || !m_done.insert({atom, status}).second;
}

void BoundsStatusManager::changeGroup(CAtom *group, const BoundsStatus &boundStatus, double diff)
{
    // Members and group take the step with three arguments, even when the call comes from the
    // overload for widths, so only MoveDown and GrowHeight have an effect on them.
    for (CAtom *member : AnimationBase::getAnimationTargets(group))
        changeBoundStatus(member, boundStatus, diff);
    changeBoundStatus(group, boundStatus, diff);
}

// Heights only

void BoundsStatusManager::changeBoundStatus(CAtom *atom, const CObArray &array, double diff)
{
    // Set by the first call and kept through the recursion, where atom is a follower and no longer
    // the widget that changed.
    if (!m_pOrigin)
        m_pOrigin = atom;
    for (const BoundsStatus *entry : array.all<BoundsStatus>()) {
        CAtom *bound = findOnForm(*atom, entry->properVar());
        if (dynamic_cast<AnimationGroup *>(bound))
            changeGroup(bound, *entry, diff);
        else if (bound)
            changeBoundStatus(bound, *entry, diff);
    }
}

void BoundsStatusManager::changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff)
{
    if (isDone(atom, boundStatus.boundStatus()))
        return;
    markChanged(*atom);
    const bool passesOn = isOneOf(atom, {AtomKind::Input, AtomKind::Picture});
    // A widget bound to a list matches neither branch with MoveDown: it does not move here, nor
    // does it pass the change on.
    if (boundStatus.boundStatus() == BoundsStatus::MoveDown && !atom->isScrollBinded()) {
        moveView(*atom, 0, diff);
        if (atom->doBoundsStatus() && isOneOf(atom, {AtomKind::Square, AtomKind::Radio, AtomKind::Check, AtomKind::Scan,
                                                     AtomKind::Picture, AtomKind::Combo})) {
            // For widgets that markChanged has just flagged, the original rectangle goes along
            // with the view. int drops the fraction: a top of 100 with a diff of 25.5 becomes 125.
            VxRectangle loaded = atom->getOriginalRectangleForBoundsStatus();
            loaded.setTop(int(loaded.Top() + diff));
            loaded.setBottom(int(loaded.Bottom() + diff));
            atom->setOriginalRectangleForBoundsStatus(loaded);
        }
        if (passesOn)
            changeBoundStatus(atom, ownList(*atom), diff);
    } else if (boundStatus.boundStatus() == BoundsStatus::GrowHeight) {
        VxRectangle rect = atom->getRectangleForBoundsStatus();
        rect.setHeight(qMax(0, int(rect.Height() + diff)));
        atom->setRectangleForBoundsStatus(rect);
        if (plat::View *view = atom->isScrollBinded() ? nullptr : atom->getAtomView()) {
            const QRectF frame = view->frame();
            // The height comes from the rectangle, already cut to a whole number of at least 0, so
            // that view and rectangle agree.
            view->setFrame({frame.topLeft(), QSizeF(frame.width(), rect.Height())});
        }
        atom->initControl();
        // The fourth argument picks the overload for widths, so from here on entries with
        // GrowWidth and MoveRight act too.
        if (passesOn)
            changeBoundStatus(atom, ownList(*atom), diff, false);
    }
}

// Heights and widths

double BoundsStatusManager::changeBoundStatus(CAtom *atom, const CObArray &array, double diff, bool reverse)
{
    if (!m_pOrigin)
        m_pOrigin = atom;
    // Starting at 0 keeps the answer from being negative. It covers the widgets of this list
    // alone: groups do not count, and what the followers' own lists answer is dropped. An extent
    // of 120.8 is answered as 120.
    double extent = 0;
    for (const BoundsStatus *entry : array.all<BoundsStatus>()) {
        CAtom *bound = findBound(*atom, entry->properVar());
        if (dynamic_cast<AnimationGroup *>(bound))
            changeGroup(bound, *entry, diff);
        else if (bound)
            extent = qMax(extent, changeBoundStatus(bound, *entry, diff, reverse));
    }
    return std::trunc(extent);
}

// The last argument tells the overloads apart, and its value has no effect. The answer is a size
// after growing and a place after a move, save for a list cell that moves down, which answers its
// height.
double BoundsStatusManager::changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff, bool)
{
    if (isDone(atom, boundStatus.boundStatus()))
        return 0;
    markChanged(*atom);
    switch (boundStatus.boundStatus()) {
    case BoundsStatus::GrowHeight:
        return changeHeight(*atom, diff);
    case BoundsStatus::MoveDown:
        return moveDown(*atom, diff);
    case BoundsStatus::GrowWidth:
        return changeWidth(*atom, diff);
    case BoundsStatus::MoveRight:
        return moveRight(*atom, diff);
    }
    return 0;
}

double BoundsStatusManager::changeHeight(CAtom &atom, double diff)
{
    // In a list the new cell is worked out from the original rectangle. Elsewhere the current one
    // is changed, and a height below 0 becomes 0.
    if (atom.isScrollBinded()) {
        VxRectangle cell = atom.getOriginalRectangleForBoundsStatus();
        cell.setHeight(int(cell.Height() + diff));
        cell.setBottom(int(cell.Bottom() + diff));
        atom.setAtomRectangleToScroll(cell);
    } else {
        growView(atom, 0, diff);
        VxRectangle rect = atom.getRectangleForBoundsStatus();
        rect.setHeight(qMax(0, int(rect.Height() + diff)));
        atom.setRectangleForBoundsStatus(rect);
    }
    // A Square answers from its rectangle and so needs no view. For others the frame is read after
    // initControl, and a widget without a view answers 0.
    if (isA(&atom, AtomKind::Square)) {
        atom.refreshControl();
        return atom.getRectangleForBoundsStatus().Height();
    }
    atom.initControl();
    return viewFrame(atom).height();
}

double BoundsStatusManager::moveDown(CAtom &atom, double diff)
{
    // This branch returns early, so a cell that moves down does not pass the move on, not even an
    // Input.
    if (atom.isScrollBinded()) {
        VxRectangle cell = atom.getOriginalRectangleForBoundsStatus();
        cell.setTop(int(cell.Top() + diff));
        cell.setBottom(int(cell.Bottom() + diff));
        atom.setAtomRectangleToScroll(cell);
        atom.initControl();
        return atom.getRectangleForBoundsStatus().Height();
    }
    moveView(atom, 0, diff);
    if (isA(&atom, AtomKind::Input))
        changeBoundStatus(&atom, ownList(atom), diff, false);
    return viewFrame(atom).top();
}

double BoundsStatusManager::changeWidth(CAtom &atom, double diff)
{
    if (atom.isScrollBinded()) {
        VxRectangle cell = atom.getOriginalRectangleForBoundsStatus();
        cell.setWidth(int(cell.Width() + diff));
        cell.setRight(int(cell.Right() + diff));
        atom.setAtomRectangleToScroll(cell);
    } else {
        growView(atom, diff, 0);
        VxRectangle rect = atom.getRectangleForBoundsStatus();
        rect.setWidth(qMax(0, int(rect.Width() + diff)));
        atom.setRectangleForBoundsStatus(rect);
    }
    // Squares return before the passing on. An Input gets as far as its own list, and its
    // followers then change by the same diff.
    if (isOneOf(&atom, {AtomKind::Square, AtomKind::RoundSquare})) {
        atom.refreshControl();
        return atom.getRectangleForBoundsStatus().Width();
    }
    atom.initControl();
    if (isA(&atom, AtomKind::Input))
        changeBoundStatus(&atom, ownList(atom), diff, false);
    return viewFrame(atom).width();
}

double BoundsStatusManager::moveRight(CAtom &atom, double diff)
{
    if (!atom.isScrollBinded()) {
        moveView(atom, diff, 0);
        if (isA(&atom, AtomKind::Input))
            changeBoundStatus(&atom, getLocateBoundsStatus(ownList(atom)), diff, false);
        return viewFrame(atom).left() + diff;
    }
    VxRectangle cell = atom.getOriginalRectangleForBoundsStatus();
    cell.setLeft(int(cell.Left() + diff));
    cell.setRight(int(cell.Right() + diff));
    atom.setAtomRectangleToScroll(cell);
    // These kinds get refreshControl in place of initControl. Unlike in moveDown, an Input in a
    // list passes its move on as well.
    if (isOneOf(&atom, {AtomKind::Square, AtomKind::RoundSquare, AtomKind::Input}))
        atom.refreshControl();
    else
        atom.initControl();
    if (isA(&atom, AtomKind::Input))
        changeBoundStatus(&atom, getLocateBoundsStatus(ownList(atom)), diff, false);
    return cell.Right();
}
