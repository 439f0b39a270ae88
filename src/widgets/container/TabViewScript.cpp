// What scripts read, write and call of a tab view.

#include "engine/widget/FontMember.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "widgets/container/TabBar.h"
#include "widgets/container/TabCarousel.h"
#include "widgets/container/TabView.h"
#include "widgets/container/TabViewAttrib.h"

namespace {

using Record = TabViewAttrib;

// The ids that s_members maps to its readers and writers; the handlers below tell their cases
// apart by them.
enum Member {
    PageFont = MemberId::Font,
    PageName = 447,
    Alignment = 449,
    SelectedPage = 450,
    TabWidth = 451,
    TabHeight = 452,
    PageCount = 454,
    PageColour = 455,
};

// What scripts call the edges, in the order of the record's alignments.
const QList<int> g_edges = {1095, 1096, 1089, 1090};

// Changes one trait of a tab's font on a copy and writes the copy back. A member that matches none
// of the cases leaves the item as it was.
void setFontMember(CTabPageItem &item, int member, const VariantX &value)
{
    Font font = item.font();
    if (const int bit = FontMember::styleBit(member)) {
        // Switches one bit and keeps the others: with style 1 and bit 2, true gives 3, and false
        // gives 1 again.
        font.setStyle(value.toBool() ? font.style() | bit : font.style() & ~bit);
    } else if (member == FontMember::Size) {
        font.setSize(value.toInt());
    } else if (member == FontMember::Name) {
        font.setName(value.toStringX());
    } else if (member == FontMember::Colour) {
        // The colour is kept in the item, not in the font, so the font goes back unchanged.
        item.setColorFore(Color(value.toInt()));
    }
    item.setFont(font);
}

} // namespace

// Each row names the methods that serve an id, so one handler can serve several ids and must tell
// them apart itself. PageFont has no reader. PageCount has a writer that ignores the value, as
// does the variable name.
const ScriptMember<TabView> TabView::s_members[] = {
    // short number, id, read, write
    {0, PageName, &TabView::get_TabPageProperty, &TabView::set_TabPageProperty},
    {6, PageColour, &TabView::get_TabPageProperty, &TabView::set_TabPageProperty},
    {7, PageFont, nullptr, &TabView::set_TabPageProperty},
    {8, Alignment, &TabView::get_TabViewProperty, &TabView::set_TabViewProperty},
    {9, TabWidth, &TabView::get_TabViewProperty, &TabView::set_TabViewProperty},
    {10, TabHeight, &TabView::get_TabViewProperty, &TabView::set_TabViewProperty},
    {12, SelectedPage, &TabView::get_TabViewProperty, &TabView::set_TabViewProperty},
    {13, PageCount, &TabView::get_TabViewProperty, &TabView::set_TabViewProperty},
    {14, MemberId::VariableName, &TabView::get_RefProperty, &TabView::set_TabViewProperty}, // cannot be changed
    {15, MemberId::ReferenceVariable, &TabView::get_RefProperty, &TabView::set_RefProperty},
    {17, MemberId::Place, &TabView::get_AtomProperty, &TabView::set_AtomProperty},
    {18, MemberId::Width, &TabView::get_AtomProperty, &TabView::set_AtomProperty},
    {19, MemberId::Height, &TabView::get_AtomProperty, &TabView::set_AtomProperty},
    {24, MemberId::Hidden, &TabView::get_GdiProperty, &TabView::set_GdiProperty},
};

const ScriptAction<TabView> TabView::s_actions[] = {{21, MemberId::Move, &TabView::raw_MoveAtom}};

ScriptResult TabView::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult TabView::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult TabView::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult TabView::set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (m_carousel) { // the extra room of a ring does not count as a shift
        // For a ring the view is larger than the widget. A frame from -50 to 350 goes back to 0 to
        // 300 around the same centre, so that the base class starts from the widget's own place;
        // changeTabViewPosition() adds the room again afterwards.
        QRectF own({0, 0}, size());
        own.moveCenter(m_atomView->frame().center());
        m_atomView->setFrame(own);
    }
    const ScriptResult result = Land::set_AtomProperty(id, args, value);
    if (m_tabTitleView) // another number of tabs may fit into a row
        m_tabTitleView->changeTabButtonPosition(size());
    // Comes after the layout of the tabs, because the page area is what the bar leaves over.
    changeTabViewPosition();
    return result;
}

ScriptResult TabView::raw_MoveAtom(const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = Land::raw_MoveAtom(args, value);
    // The pages, and a ring's extra room, are set up again around the place that the move has led
    // to.
    changeTabViewPosition();
    return result;
}

// One page

CTabPageItem *TabView::tabPageItem(int page) const
{
    // The range check also covers a missing record, for which pageCount() is 0, so the record is
    // only touched when there is one. The pointer leads into the record's vector and holds only as
    // long as that isn't resized.
    return page >= 0 && page < pageCount() ? &getAttrib<Record>()->tabPageItem()[page] : nullptr;
}

ScriptResult TabView::get_TabPageProperty(int id, const CVarArrayX &args, VariantX &value)
{
    if (args.isEmpty())
        return ScriptResult::NotServed;
    if (!getAttrib<Record>())
        return ScriptResult::NoRecord;
    // Scripts count pages in their own way, and getRealIndex() turns that into a position from 0.
    // For a page that doesn't exist the call still succeeds, with the value left untouched.
    const CTabPageItem *item = tabPageItem(getRealIndex(args[1].toInt()));
    if (item && id == PageName)
        value.setValueWithString(item->tabName());
    return ScriptResult::Done;
}

ScriptResult TabView::set_TabPageProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    // The arguments are read from index 1: the page, and for a font also the trait to change,
    // which args[2] holds.
    if (args.argCount() < (id == PageFont ? 2 : 1))
        return ScriptResult::BadArguments;
    if (!getAttrib<Record>())
        return ScriptResult::NoRecord;
    const int page = getRealIndex(args[1].toInt());
    CTabPageItem *item = tabPageItem(page);
    // A page that doesn't exist is passed over without an error, so the script runs on.
    if (!item)
        return ScriptResult::Done;
    // Without a bar there is no button, and the change goes into the record alone.
    plat::Button *tab = m_tabTitleView ? m_tabTitleView->button(page) : nullptr;
    if (id == PageName) {
        item->setTabName(value.toStringX());
        if (tab)
            tab->setTitle(item->tabName());
    } else if (id == PageColour) {
        item->setColorBack(Color(value.toInt()));
        if (tab)
            tab->setBackground(item->colorBack().getColor());
    } else {
        setFontMember(*item, args[2].toInt(), value);
        if (tab) {
            // The bar is asked for the font only after the item has changed; the button then needs
            // a new layout, as its text may take up another size.
            tab->label().setFont(m_tabTitleView->getFont(page));
            tab->relayout();
        }
    }
    return ScriptResult::Done;
}

// The bar and the selection

ScriptResult TabView::get_TabViewProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<Record>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case Alignment:
        // The alignment is the position in g_edges: Left is 2 and gives 1089. A stored number
        // outside the list reads as the bottom edge, 1096, just as the layout treats it.
        value.setValueWithInt(g_edges.value(attrib->tabAlignment(), g_edges[Record::Bottom]));
        break;
    case SelectedPage:
        value.setValueWithInt(getRealReturnIndex(selectedPage()));
        break;
    case TabWidth:
        value.setValueWithInt(attrib->tabWidth());
        break;
    case TabHeight:
        value.setValueWithInt(attrib->tabHeight());
        break;
    case PageCount:
        value.setValueWithInt(pageCount());
        break;
    }
    return ScriptResult::Done;
}

ScriptResult TabView::set_TabViewProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<Record>();
    if (!attrib)
        return ScriptResult::Done;
    const int number = value.toInt();
    switch (id) {
    case SelectedPage:
        // The page must exist, and a selection during a running change is dropped. With NoSwipe it
        // goes through even then, so a handler of the page event can choose another page.
        if (tabPageItem(getRealIndex(number)) && (!m_bPaging || attrib->slidingStyle() == Record::NoSwipe))
            selectPage(getRealIndex(number));
        return ScriptResult::Done;
    case Alignment:
        // The reverse of the reading: 1090 is found at position 3, which is Right, and a number
        // that isn't in the list gives Bottom.
        attrib->setTabAlignment(g_edges.contains(number) ? int(g_edges.indexOf(number)) : Record::Bottom);
        if (m_tabTitleView)
            m_tabTitleView->select(selectedPage()); // each edge has its own pictures
        break;
    case TabWidth:
        attrib->setTabWidth(number);
        break;
    case TabHeight:
        attrib->setTabHeight(number);
        break;
    default:
        // Leaves before the layout below, since nothing has changed.
        return ScriptResult::Done; // what cannot be set is ignored
    }
    // The record already holds the new value here, and the tabs are arranged before the pages are
    // fitted to the bar.
    if (m_tabTitleView)
        m_tabTitleView->changeTabButtonPosition(size());
    if (id != TabWidth)
        changeTabViewPosition();
    return ScriptResult::Done;
}
