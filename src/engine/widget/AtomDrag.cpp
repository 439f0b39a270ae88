#include "engine/widget/AtomDrag.h"

#include "engine/animation/motion/PathAnimation.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomList.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/touch/Pan.h"
#include "platform/touch/StrokeGesture.h"

#include <QLineF>

#include <algorithm>

namespace {

void moveBy(plat::View &view, QPointF way)
{
    PathAnimation::moveTo(view, view.state().position + way);
}

// The higher, the further in front.
qsizetype layerOf(const plat::View &view)
{
    const std::vector<plat::View *> &siblings = view.parentView()->views();
    return std::ranges::find(siblings, &view) - siblings.begin();
}

} // namespace

void AtomDrag::setEnabled(bool enabled)
{
    plat::View *view = enabled ? m_atom.getAtomView() : nullptr;
    if (view == m_pView)
        return;
    if (m_pView)
        m_pView->removeGesture(m_pPan);
    m_pView = view;
    m_pPan = view ? view->addGesture<plat::Pan>() : nullptr;
    if (!m_pPan)
        return;
    m_pPan->mayJoin = plat::StrokeGesture::isLongPress;
    m_pPan->onChange = [this, pan = m_pPan](plat::Gesture &) { onPanGesture(*pan); };
}

void AtomDrag::onPanGesture(plat::Pan &pan)
{
    const QPointer<plat::View> view = m_pView; // the form's handler may end the dragging, or remove the widget
    if (!view)
        return;
    if (pan.phase == plat::Gesture::Began) {
        PathAnimation::moveTo(*view, view->shown().position); // an animation may have led it there
        m_offset = view->frame().center() - storedCentre();
        return;
    }
    if (pan.phase == plat::Gesture::Changed) {
        moveBy(*view, pan.moved(view->parentView()));
        pan.setMoved({}, nullptr);
        return;
    }
    if (const CAtom *target = pan.phase == plat::Gesture::Ended ? findTarget(*view) : nullptr)
        m_atom.getDocument()->onCallMsgHandler(FormEvent::Dropped,
                                               CVarArrayX::arguments({m_atom.getProperVar(), target->getProperVar()}));
    if (view)
        moveBy(*view, storedCentre() + m_offset - view->frame().center());
}

// The front-most of the widgets whose centre is nearer than half the width of the dragged view.
CAtom *AtomDrag::findTarget(const plat::View &view) const
{
    const AtomList *page = m_atom.getAtomList();
    if (!page || !m_atom.getDocument())
        return nullptr;
    CAtom *target = nullptr;
    for (CAtom *other : *page) {
        const bool takesDrops = other != &m_atom && m_atom.getDocument()->isEnableDragEvent(other) &&
                                other->getAttrib() && !other->getAttrib()->isHidden();
        const plat::View *place = takesDrops && !other->isScrollBinded() ? other->getAtomView() : nullptr;
        if (!place || !place->parentView())
            continue;
        QPointF centre = place->frame().center();
        if (place->parentView() != view.parentView())
            centre = place->parentView()->map(centre, view.parentView());
        const bool isNear = QLineF(centre, view.frame().center()).length() < view.bounds().width() / 2;
        if (isNear && (!target || layerOf(*place) > layerOf(*target->getAtomView())))
            target = other;
    }
    return target;
}

QPointF AtomDrag::storedCentre() const
{
    return m_atom.getOriginalRectangle().getRect().center();
}
