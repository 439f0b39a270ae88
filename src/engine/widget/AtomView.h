#pragma once

#include "platform/view/View.h"

class CAtom;

// The view of one widget: the widget draws it and takes its touches.
class AtomView : public plat::View
{
public:
    explicit AtomView(const QRectF &frame = {});

    CAtom *atom() const { return m_pAtom; }
    void setAtom(CAtom *atom) { m_pAtom = atom; } // nullptr when the widget goes first

    void refresh(const QRectF &rect) override;
    void touchBegan(const plat::Fingers &touches) override;
    void touchMoved(const plat::Fingers &touches) override;
    void touchEnded(const plat::Fingers &touches) override;
    void touchCancelled(const plat::Fingers &touches) override;

private:
    CAtom *m_pAtom = nullptr;
};
