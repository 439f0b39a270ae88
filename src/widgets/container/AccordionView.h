#pragma once

#include "widgets/container/TabView.h"

class API_AccordionView;

// Stacks its pages under headers that open and close them. From the first change on the accordion is as high as its
// pages, and each page is as high as its widgets.
class AccordionView : public TabView
{
    STORED_CLASS(AccordionView, TabView)
public:
    void initControl() override;
    void drawItem() override {}
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    double openPageHeight(double) const override { return qInf(); } // whatever its widgets need
    void setScrollViewContentSize(QSizeF wanted) override;
    void showPage(int index) override;

protected:
    void buildPages() override;
    void changeTabViewPosition() override;

private:
    void addPage(int page);
    double getViewHeight(int page) const;
    void setViewHeight(double height);
    void changeContentSize();
    ScriptResult ignore(const CVarArrayX &, VariantX &) { return ScriptResult::Done; }

    static const ScriptAction<AccordionView> s_actions[];
    QPointer<API_AccordionView> m_accordion; // belongs to the widget's view
    bool m_bHasGrown = false;
};
