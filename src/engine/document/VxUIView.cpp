/*
 * Shows the background of a page and hands touches on to that page. drawBackgroundProperty()
 * chooses colour and picture and keeps the picture in m_picture, from which paint() later draws.
 * Without a page, nothing is drawn and touches are dropped.
 */
#include "engine/document/VxUIView.h"

#include "engine/document/LightDMTView.h"
#include "engine/document/VudirERer.h"
#include "foundation/Draw.h"
#include "foundation/GDIMgr.h"

void VxUIView::drawBackgroundColor()
{
    if (m_pPage)
        setBackground(m_pPage->getViewAttrib()->getViewColor().getColor());
}

void VxUIView::drawBackgroundProperty()
{
    drawBackgroundColor();
    // The old picture goes first, so that paint() draws none if the page has no image now.
    m_picture = {};
    const GDIMgr *images = m_pPage ? m_pPage->getGDIManager() : nullptr;
    if (images && m_pPage->getViewAttrib()->isBackgroundImage()) {
        if (ObjectImage *image = images->getImage(m_pPage->getViewAttrib()->imageKey())) {
            // The pixel data is made at first use; getImage() then gets the size that the view has
            // at this moment.
            if (image->imageData().isNull())
                image->initObjectGDI();
            m_picture = image->getImage(bounds().size());
        }
    }
    redraw();
}

void VxUIView::paint(QPainter &painter)
{
    if (!m_pPage || m_picture.isNull())
        return;
    const int display = m_pPage->getViewAttrib()->imgDisplay();
    Draw::drawImage(&painter, m_picture, bounds(), display == 0 ? 1 : 32, display);
}

void VxUIView::touchBegan(const plat::Fingers &fingers)
{
    if (m_pPage)
        m_pPage->hitTestBegan(fingers);
}

void VxUIView::touchEnded(const plat::Fingers &fingers)
{
    static constexpr int touchOnPage = 11;
    const QPointer<VxUIView> self = this; // a widget may close the form
    if (m_pPage)
        m_pPage->hitTestEnded(fingers);
    // self must be tested first: m_pPage belongs to this view and cannot be read once the view is
    // gone.
    if (self && m_pPage)
        m_pPage->getDocument()->playAnimationWithTriggerDetailType(touchOnPage);
}
