#pragma once

#include <QList>

class CAtom;

// What a form asks of a widget that shows pages of the form inside itself.
class TabPages
{
public:
    virtual ~TabPages() = default;

    virtual int tabGroupIndex() const = 0; // position of its first page in the form's page list
    virtual int tabPageCount() const = 0;  // the pages that it has really taken
    virtual QList<CAtom *> atomListInTabView() const = 0;
    virtual bool isSlidingView() const { return false; } // a drawer
};
