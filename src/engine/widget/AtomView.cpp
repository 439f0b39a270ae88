/*
 * Hands drawing, long presses and ended touches on to the widget, and does nothing while m_pAtom
 * is null.
 */
#include "engine/widget/AtomView.h"

#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "platform/touch/LongPress.h"

AtomView::AtomView(const QRectF &frame) : View(frame)
{
    // The lambda reads m_pAtom anew at each event, since the widget is set after the view is built
    // and may be cleared before the view goes.
    addGesture<plat::LongPress>()->onChange = [this](plat::Gesture &gesture) {
        if (m_pAtom)
            m_pAtom->longPressGesture(gesture);
    };
}

void AtomView::refresh(const QRectF &rect)
{
    if (!m_pAtom || !m_pAtom->needsRefresh(rect) || isA(m_pAtom, AtomKind::AdvertiseAtom)) // ads draw by themselves
        return;
    m_pAtom->drawItem();
}

// The widget hears only of touches that end.

void AtomView::touchBegan(const plat::Fingers &) {}

void AtomView::touchMoved(const plat::Fingers &) {}

void AtomView::touchEnded(const plat::Fingers &touches)
{
    if (m_pAtom)
        m_pAtom->hitTestEnded(touches);
}

void AtomView::touchCancelled(const plat::Fingers &) {}
