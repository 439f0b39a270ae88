#pragma once

#include "widgets/container/TabView.h"

// Shows one page of its form in a pane that scrolls as far as the widgets of that page reach.
class ScrollViewAtom : public TabView
{
    STORED_CLASS(ScrollViewAtom, TabView)
public:
    void initControl() override { changeTabViewPosition(); }
    void drawItem() override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    plat::ScrollView *scrollView() const override;
    void setScrollViewContentSize(QSizeF wanted) override;

protected:
    void buildPages() override;
    void changeTabViewPosition() override;

private:
    void fitContent();

    QPointer<plat::ScrollView> m_scrollView; // belongs to the page's view
    QSizeF m_wanted;                         // as a widget of the page last asked for
};
