#pragma once

#include "engine/widget/WeakPointer.h"
#include "host/ClosableScreen.h"

class Action;
class CAtom;

// The chart that a button makes of a list's rows, on a screen of its own.
class ChartViewController : public ClosableScreen
{
public:
    static void open(Action &button); // of the list that the button names

    ChartViewController(CAtom &list, Action &button);

    int orientations() const override { return Landscape; }

private:
    void fill(plat::View &room) override;

    WeakPointer<CAtom> m_pList;
    WeakPointer<Action> m_pButton;
};
