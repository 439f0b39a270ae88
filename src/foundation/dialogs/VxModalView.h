#pragma once

#include "platform/view/View.h"

// Covers the screen below the status bar, dims it and lets no touch through. The base of all dialogs.
class VxModalView : public plat::View
{
public:
    explicit VxModalView(const QRectF &frame);

    plat::View *hit(QPointF point) override;
    void touchBegan(const plat::Fingers &) override {}
    void touchMoved(const plat::Fingers &) override {}
    void touchEnded(const plat::Fingers &) override {}
    void touchCancelled(const plat::Fingers &) override {}

private:
    plat::View *m_pDimmingView;
};
