/*
 * Every method here reports its name to notBuilt() and leaves the count, the width and the view
 * pointers as they are. The three that return a pointer return null.
 */
#include "foundation/VxWaitView.h"

#include "platform/NotBuilt.h"

// Gives a null pointer and creates no indicator.
VxWaitView *VxWaitView::sharedInstance()
{
    notBuilt("VxWaitView::sharedInstance");
    return {};
}

void VxWaitView::showWaitView()
{
    notBuilt("VxWaitView::showWaitView");
}

void VxWaitView::hideWaitView()
{
    notBuilt("VxWaitView::hideWaitView");
}

void VxWaitView::setIsGif(bool)
{
    notBuilt("VxWaitView::setIsGif");
}

// Returns null without looking at m_pWaitView.
plat::Spinner *VxWaitView::waitView() const
{
    notBuilt("VxWaitView::waitView");
    return {};
}

plat::ImageView *VxWaitView::waitImageView() const
{
    notBuilt("VxWaitView::waitImageView");
    return {};
}

void VxWaitView::initWaitView()
{
    notBuilt("VxWaitView::initWaitView");
}

void VxWaitView::initWaitImageView()
{
    notBuilt("VxWaitView::initWaitImageView");
}

void VxWaitView::centre()
{
    notBuilt("VxWaitView::centre");
}
