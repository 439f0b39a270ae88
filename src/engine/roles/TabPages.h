#pragma once

#include <QList>
#include <QSizeF>

class CAtom;

// What a form asks of a widget that shows pages of the form inside itself.
class TabPages
{
public:
    virtual ~TabPages() = default;

    virtual int tabGroupIndex() const = 0; // position of its first page in the form's page list
    virtual int tabPageCount() const = 0;  // the pages that it has really taken
    virtual QList<CAtom *> atomListInTabView() const = 0;
    virtual bool isSlidingView() const { return false; }            // a drawer
    virtual double openPageHeight(double now) const { return now; } // of a page that may be closed, and is `now` high
    // A widget on a page needs that much room; -1 or 0: no demand in that direction. Only kinds that scroll give it.
    virtual void setScrollViewContentSize(QSizeF) {}
    virtual void showPage(int index) = 0; // a page of the form's page list; does nothing when it shows already
};

// Has the tab views around a widget turn to its page, and other containers open when it is out of sight, which raises
// their events. false: one of them is hidden.
bool showPageOf(CAtom &atom);
