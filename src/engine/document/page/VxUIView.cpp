#include "engine/document/page/VxUIView.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/GDIMgr.h"

void VxUIView::drawBackgroundColor()
{
    if (!m_pPage)
        return;
    const bool hasColor = m_pPage->getViewAttrib()->getViewColor().getAlpha() != 0;
    setBackground(ownOrMaster(hasColor)->getViewAttrib()->getViewColor().getColor());
}

void VxUIView::drawBackgroundProperty()
{
    drawBackgroundColor();
    m_picture = {};
    const LightDMTView *page = m_pPage ? ownOrMaster(m_pPage->getViewAttrib()->isBackgroundImage()) : nullptr;
    const GDIMgr *images = page ? page->getGDIManager() : nullptr;
    if (images && page->getViewAttrib()->isBackgroundImage()) {
        m_nDisplay = page->getViewAttrib()->imgDisplay();
        if (ObjectImage *image = images->getImage(page->getViewAttrib()->imageKey())) {
            image->prepare();
            m_picture = image->getImage(bounds().size());
        }
    }
    redraw();
}

void VxUIView::paint(QPainter &painter)
{
    if (!m_pPage || m_picture.isNull())
        return;
    Draw::drawImage(&painter, m_picture, bounds(), m_nDisplay == 0 ? 1 : 32, m_nDisplay);
}

void VxUIView::touchBegan(const plat::Fingers &fingers)
{
    if (m_pPage)
        m_pPage->hitTestBegan(fingers);
}

void VxUIView::touchEnded(const plat::Fingers &fingers)
{
    const QPointer<VxUIView> self = this; // a widget may close the form
    if (m_pPage)
        m_pPage->hitTestEnded(fingers);
    if (self && m_pPage)
        m_pPage->getDocument()->playAnimationWithTriggerDetailType(AnimationTrigger::PageTouch);
}

const LightDMTView *VxUIView::ownOrMaster(bool isOwn) const
{
    const auto master = isOwn ? nullptr : m_master.lock();
    return master ? master->getFirstView() : m_pPage;
}
