// Touches, events and what animations and courses do with a widget.

#include "engine/animation/AnimationTrigger.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomList.h"
#include "engine/document/processing/ProcessEventInformation.h"
#include "engine/roles/AnimatedPicture.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "engine/widget/Information.h"
#include "engine/widget/MsgHandler.h"
#include "engine/widget/bases/LandAttrib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/TextBox.h"

#include <algorithm>

namespace {

// The view and the views directly in it.
void forViews(plat::View *view, const std::function<void(plat::View &)> &change)
{
    if (!view)
        return;
    change(*view);
    for (plat::View *inner : view->views())
        change(*inner);
}

} // namespace

// Touches

bool CAtom::hitTestBegan(const plat::Fingers &)
{
    return false;
}

bool CAtom::hitTestEnded(const plat::Fingers &touches)
{
    if (touches.isEmpty() || (m_pAttrib && m_pAttrib->isDisabled()))
        return false;
    const bool isHit = isScrollBinded() ? isTouched(touches) // the widget's view is that of the row
                                        : m_atomView && m_atomView->hit(touches.first().in(m_atomView->parentView()));
    if (!isHit) // the page asks all of its widgets
        return false;
    if (m_pInformation)
        m_pInformation->executeParentScriptEvent(this, WidgetEvent::Click);
    CAtom::onCheckTap();
    return false;
}

bool CAtom::isTouched(const plat::Fingers &touches) const
{
    return std::any_of(touches.begin(), touches.end(),
                       [this](const plat::Finger &touch) { return isAtomTouchContainsPoint(touch.in(m_mainView)); });
}

bool CAtom::takesTouch(const plat::Fingers &touches) const
{
    return m_pAttrib && !m_pAttrib->isDisabled() && !m_pAttrib->isHidden() && isTouched(touches);
}

void CAtom::longPressGesture(plat::Gesture &gesture)
{
    if (gesture.phase != plat::Gesture::Began)
        return;
    raiseEvent(WidgetEvent::LongPressed);
    playAnimation(AnimationTrigger::LongPress);
}

void CAtom::onCheckTap()
{
    playAnimation(AnimationTrigger::Tap);
    if (m_bPopupAutoClose)
        courseStudyVisible(true);
    m_bPopupAutoClose = false;
}

void CAtom::clickEffect(const plat::Finger &touch, plat::View *view) const
{
    constexpr double radius = 30, inFront = 999;
    if (const auto *attrib = getAttrib<LandAttrib>())
        clickEffect(touch, view, attrib->getEffectStyle(), radius, inFront);
}

void CAtom::clickEffect(const plat::Finger &touch, plat::View *view, int style, double radius, double zPosition)
{
    constexpr int Ripple = 1;
    if (style != Ripple || !view)
        return;
    const QPointF corner = touch.in(view)-QPointF(radius, radius) / 2;
    QPointer<plat::View> circle = view->add(QRectF(corner, QSizeF(radius, radius)));
    circle->setCorner(radius / 2);
    circle->setDepth(zPosition);
    circle->takesTouches = false;
    circle->setBackground(Qt::darkGray);
    const auto spread = [circle] {
        circle->setPose({.scaleX = 2.5, .scaleY = 2.5});
        circle->setAlpha(0);
        circle->setBackground(Qt::white);
    };
    plat::animate({.duration = 1, .curve = plat::Curve::EaseOut}, spread, [circle](bool) {
        if (circle)
            circle->remove();
    });
}

// Events

void CAtom::raiseEvent(int eventId)
{
    raiseEvent(eventId, {});
}

void CAtom::raiseEvent(int eventId, const CVarArrayX &args, const std::function<void()> &action)
{
    raise(Entry::Guarded, eventId, args, action);
}

void CAtom::raiseNestedEvent(int eventId)
{
    raiseNestedEvent(eventId, {});
}

void CAtom::raiseNestedEvent(int eventId, const CVarArrayX &args)
{
    raise(Entry::Nested, eventId, args, {});
}

void CAtom::raise(Entry entry, int eventId, const CVarArrayX &args, const std::function<void()> &action)
{
    if (eventId == WidgetEvent::Click)
        plat::TextBox::leaveAll(nullptr); // the handler may read or save what has been typed
    if (processEvent(Processing::Before, eventId) != Processing::Cancelled) {
        const int result = entry == Entry::Guarded ? MsgHandler::CALL_MSG_HANDLER(this, eventId, args)
                                                   : onCallMsgHandler(eventId, args);
        if (action && result >= 0)
            action();
        if (!action || result >= 0)
            processEvent(Processing::After, eventId);
    }
    // A list names the widget to its handler. Buttons need no name: their row is enough.
    const bool isButton = action && eventId == WidgetEvent::Click;
    if (isButton || !getProperVar().isEmpty())
        raiseInRow(eventId);
}

// The list hears of the event too, even of one that was cancelled.
void CAtom::raiseInRow(int eventId)
{
    if (!isScrollBinded())
        return;
    CAtom *list = getScrollAtom();
    if (list->processEvent(Processing::Before, eventId) == Processing::Cancelled)
        return;
    list->asRowScroll()->callMagHandler(this, eventId, -1);
    list->processEvent(Processing::After, eventId);
}

int CAtom::processEvent(int phase, int eventId)
{
    if (!m_pInformation)
        return 1;
    return m_pInformation->processEvent(phase, eventId, getCurrentInfo(phase, eventId));
}

int CAtom::onCallMsgHandler(int eventId, const CVarArrayX &args)
{
    if (!m_objDoc)
        return 0;
    VariantX result = 0;
    if (FormEvent::contains(eventId)) {
        m_objDoc->callMsgHandler(QStringLiteral("IM%1").arg(eventId), args, result);
        return result.toInt();
    }
    m_objDoc->callMsgHandler(QStringLiteral("%1_%2").arg(m_nScrIndex).arg(eventId), args, result);
    const int group = getScrIndexOfGroupAtomList();
    if (group != -1)
        m_objDoc->callMsgHandler(QStringLiteral("%1_%2").arg(group).arg(eventId),
                                 CVarArrayX::arguments({getProperVar()}), result);
    return result.toInt();
}

const CObArray *CAtom::getCurrentInfo(int phase, int eventId) const
{
    return ProcessEventInformation::getCurrentInfo(m_oaProcessing.get(), phase, eventId);
}

int CAtom::getScrIndexOfGroupAtomList() const
{
    const auto *group = dynamic_cast<const AnimationGroup *>(m_pAtominAnimationGroup.get());
    const bool isMember = group && group->groupAtomNameListForSerialize().contains(getProperVar());
    return isMember ? m_pAtominAnimationGroup->getScriptIndex() : -1;
}

// Animations

void CAtom::playAnimation(int triggerDetail)
{
    if (m_objDoc)
        m_objDoc->playAnimationWithTriggerAtom(this, triggerDetail);
}

void CAtom::playEmphasisAnimation()
{
    if (m_objDoc)
        m_objDoc->playEmphasisAnimationWithJustAtom(this);
}

void CAtom::stopEmphasisAnimation(bool pause)
{
    if (m_objDoc)
        m_objDoc->stopEmphasisAnimationWithJustAtom(this, pause);
}

void CAtom::atomExecuteComplte()
{
    if (const auto next = std::exchange(m_atomExecuteAnimation, {}))
        next();
}

void CAtom::autoDisableMediaAtom(const CAtom *atom)
{
    const AtomList *page = getAtomList();
    if (!page)
        return;
    const std::vector<WeakPointer<CAtom>> others(page->begin(), page->end()); // stopping raises events
    for (const WeakPointer<CAtom> &other : others) {
        if (!other || other == atom)
            continue;
        if (auto *picture = dynamic_cast<AnimatedPicture *>(other.get()))
            picture->stopVoices();
        else
            other->stopSounds();
    }
}

// Courses

bool CAtom::courseStudyVisible(bool hidden)
{
    forViews(m_atomView, [hidden](plat::View &view) { view.setHidden(hidden); });
    if (hidden) {
        stopEmphasisAnimation();
    } else {
        refreshControlHidden(false);
        m_calls.after(0.1, [this] {
            if (m_atomView && !m_atomView->isHidden()) // the effect would show a hidden widget again
                playEmphasisAnimation();
        });
    }
    return false;
}

bool CAtom::courseStudyExecute(CAtom *)
{
    forViews(m_atomView, [](plat::View &view) { view.setHidden(false); });
    return true;
}

bool CAtom::courseStudyNext(CAtom *)
{
    forViews(m_atomView, [](plat::View &view) { view.takesTouches = true; });
    return true;
}
