#pragma once

#include "platform/view/View.h"

#include <QImage>

class LightDMTView;
class VudirERer;

// The root view of a form's page, or of one of its menu areas: background below, widgets above. Touches that no widget
// view has taken go to the page.
class VxUIView : public plat::View
{
public:
    explicit VxUIView(const QRectF &frame = {}) : plat::View(frame) {}

    LightDMTView *getDMTView() const { return m_pPage; }
    void setDMTView(LightDMTView *page) { m_pPage = page; } // nullptr when the form is gone
    bool isMenuArea() const { return m_bIsMenuArea; }
    void setIsMenuArea(bool isMenuArea) { m_bIsMenuArea = isMenuArea; }
    void setPageMaster(const std::shared_ptr<VudirERer> &master) { m_master = master; }

    void drawBackgroundColor();    // the page's colour
    void drawBackgroundProperty(); // and its picture

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &) override {}
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &) override {}

private:
    const LightDMTView *ownOrMaster(bool isOwn) const;

    LightDMTView *m_pPage = nullptr;
    std::weak_ptr<VudirERer> m_master; // in a book: its colour and picture show where the page has none
    bool m_bIsMenuArea = false;
    QImage m_picture;   // of the page; none in most forms
    int m_nDisplay = 0; // how the picture is laid out
};
