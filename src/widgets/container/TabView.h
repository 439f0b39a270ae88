#pragma once

#include "engine/roles/TabPages.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"

class CTabPageItem;
class LightDMTView;
class TabBar;
class TabCarousel;
class TabViewAnimationView;
class VxUIView;

// Shows further pages of its form, one at a time, with a bar of tabs along one edge. It is also the base of the other
// widgets that show pages. A `page` counts from 0 among its own, an `index` is a position in the form's page list.
class TabView : public Land, public TabPages
{
    STORED_CLASS(TabView, Land)
public:
    int selectedPage() const { return m_nSelectedTabIndex - tabGroupIndex(); }
    TabBar *tabBar() const; // nullptr: this kind has none

    void setRunmode() override;
    void drawItem() override;
    void loadEnding() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult raw_MoveAtom(const CVarArrayX &args, VariantX &value) override;
    TabPages *asTabPages() override { return this; }

    int tabGroupIndex() const override;
    int tabPageCount() const override { return m_nTakenPages; }
    QList<CAtom *> atomListInTabView() const override;
    void showPage(int index) override;

protected:
    virtual void buildPages();             // once, when the form starts; the widget has its view and its record then
    virtual void changeTabViewPosition();  // after a change of place, size or bar
    int pageCount() const;                 // the pages that the record names
    void takePages(int count, int passed); // from the form's page cursor, which moves on by `passed`
    VxUIView *addPageView(plat::View &parent, int page, const QRectF &frame); // with the widgets of one taken page
    QRectF getTabViewRect() const;                                            // the widget without its bar
    void setNeedsDisplayInTabView();
    QSizeF size() const;
    plat::View *borderView() const { return m_pBorder; }
    QList<CAtom *> atomsOnPage(int page) const;
    QSizeF widgetsExtent() const; // the widget's size, or more where the rectangles on it reach further
    QSizeF paneExtent() const; // of the widgets that scroll in it by now: they grow and move without their rectangles
    void grow(double diff);    // after the widget has grown: moves those that its record names
    static QRectF notNegative(const QRectF &rect) { return {rect.topLeft(), rect.size().expandedTo({0, 0})}; }

    // A call-back for a view. The view may outlast its widget, and the script that runs may remove the widget.
    template <class Call> static auto whileThere(TabView *widget, Call call)
    {
        return [widget = WeakPointer<TabView>(widget), call](auto &&...args) {
            if (widget)
                call(args...);
        };
    }

private:
    void makeAtomListInTabView(LightDMTView &page);
    void buildPager(const std::vector<plat::View *> &pages);
    QRectF getTabViewCorrectRect(const QRectF &area) const;
    QPointF ringShift() const;

    void showTabView(int page);        // the page's tab was tapped
    void detectSwipeGesture(int step); // 1: to the next page, -1: to the one before
    void carouselTurned(int page);
    void selectPage(int page);
    void movePager(int page);
    void changeView(int page);
    void endEditing(int page);
    void doScript(int page, int previous, bool isBefore);

    CTabPageItem *tabPageItem(int page) const; // nullptr: no such page
    ScriptResult get_TabPageProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_TabPageProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_TabViewProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_TabViewProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<TabView> s_members[];
    static const ScriptAction<TabView> s_actions[];

    // All of these belong to the widget's view. There is one pager at most: the animation view or the carousel.
    QPointer<TabBar> m_tabTitleView;
    QPointer<TabViewAnimationView> m_pAniView;
    QPointer<TabCarousel> m_carousel;
    QPointer<plat::View> m_pBorder;

    std::vector<WeakPointer<CAtom>> m_atomListInTabView;
    int m_nTakenPages = 0;
    int m_nSelectedTabIndex = 0;
    bool m_bStarted = false;
    bool m_bPaging = false;  // a change of page is under way, and others are dropped
    bool m_touchTap = false; // the change of page began with a tap on a tab
    bool m_bTelling = false; // event 67 is under way
};
