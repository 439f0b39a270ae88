#pragma once

#include "widgets/container/TabView.h"

namespace plat {
class Pan;
} // namespace plat

class SlidingViewAttrib;

// A drawer: one page in a panel that lies over the form at an edge of the screen, and is dragged open and shut.
// The widget's view measures in points of the screen, the page inside it in units of the form.
class SlidingView : public TabView
{
    STORED_CLASS(SlidingView, TabView)
public:
    ~SlidingView() override;

    void initControl() override { m_bScrollAble = false; }
    void drawItem() override;
    void refresh() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    plat::ScrollView *scrollView() const override;

    bool isSlidingView() const override { return true; }
    double openPageHeight(double now) const override;
    void setScrollViewContentSize(QSizeF wanted) override;
    void showPage(int index) override;

protected:
    void buildPages() override;
    void changeTabViewPosition() override;

private:
    const SlidingViewAttrib &record() const;
    void makeSlidingView();
    void distributeWidgets();
    void setBackgroundImage();
    void makeCover(plat::View &root);
    void showCover();

    bool isHorizontalorVertical() const; // true: at the left or right edge
    QSizeF openSize() const;
    QRectF getSlidingViewRect(int state) const;
    QRectF scrollFrame(QSizeF panel) const;
    void setPanelFrame(const QRectF &frame);

    void onPanGesture(plat::Pan &pan);
    void scrollScrollView(QPointF moved, QPointF speed);
    void expandViewWithPoint(QPointF moved);
    void setViewPosition();
    void startSlidingAnimation(int state);
    ScriptResult raw_Slide(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptAction<SlidingView> s_actions[];
    QPointer<plat::View> m_SlidingView;      // the page's view; belongs to the widget's
    QPointer<plat::ScrollView> m_scrollView; // in the page's view, between the menu areas
    QPointer<plat::View> m_pPicture;         // in the scroll view, behind the widgets
    QPointer<plat::View> m_backgroundView;   // the cover; belongs to the form's root view
    QSizeF m_screen;
    double m_dInitialScale = 1;
    double m_dTopMenu = 0;
    double m_dBottomMenu = 0;
    int m_nCurrentState = 0;
    bool m_bScrollAble = false; // a drag moves the content and not the panel
};
