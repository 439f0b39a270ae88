#pragma once

#include "foundation/dialogs/VxWaitView.h"

// Shows the busy indicator for as long as it lives.
class BusyIndicator
{
public:
    BusyIndicator() { m_pView->showWaitView(); }
    ~BusyIndicator() { m_pView->hideWaitView(); }
    Q_DISABLE_COPY(BusyIndicator)

private:
    VxWaitView *m_pView = VxWaitView::sharedInstance();
};
