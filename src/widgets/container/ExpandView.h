#pragma once

#include "widgets/container/TabView.h"

#include <array>
#include <optional>

// Two pages, one above the other. A tap on the head gives the body room for all its widgets, or takes that back.
class ExpandView : public TabView
{
    STORED_CLASS(ExpandView, TabView)
public:
    void drawItem() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    double openPageHeight(double) const override { return qInf(); } // whatever its widgets need
    void setScrollViewContentSize(QSizeF wanted) override;
    void showPage(int index) override;

protected:
    void buildPages() override;
    void changeTabViewPosition() override;

private:
    int bodyPage() const; // -1: its record is of no known type
    QRectF getExpandViewRect(int page) const;
    double getMaxBottomOfAtoms(int page) const;
    int missingHeight() const; // of the body, for all its widgets; negative: it has more than they need
    void onActionForViewTap(int page);
    ScriptResult expandView(const CVarArrayX &args, VariantX &value);
    ScriptResult collapseView(const CVarArrayX &args, VariantX &value);
    bool expand();
    void collapse();
    void setGrowth(std::optional<int> growth);

    static const ScriptAction<ExpandView> s_actions[];
    std::array<QPointer<plat::View>, 2> m_pages; // belong to the widget's view
    bool m_bExpandState = false;                 // the next tap collapses
    std::optional<int> m_growth;                 // beyond the designed height; none: all is as designed
};
