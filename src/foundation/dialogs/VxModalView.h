#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

namespace plat {
class Controller;
}

// Covers the screen below the status bar, dims it and lets no touch through. The base of all dialogs.
class VxModalView : public plat::View, public plat::BackKeyTaker
{
public:
    explicit VxModalView(const QRectF &frame);

    // Where the dialogs of a form belong: the view that fills the screen, also when the form shows inside another one.
    static plat::View *placeFor(plat::Controller &form);

    void backKeyPressed() override { remove(); } // a dialog that tells somebody of its end does that here
    plat::View *hit(QPointF point) override;
    void touchBegan(const plat::Fingers &) override {}
    void touchMoved(const plat::Fingers &) override {}
    void touchEnded(const plat::Fingers &) override {}
    void touchCancelled(const plat::Fingers &) override {}

private:
    plat::View *m_pDimmingView;
};
