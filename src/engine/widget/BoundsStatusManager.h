#pragma once

#include <set>
#include <utility>

class BoundsStatus;
class CAtom;
class CObArray;

// Moves and resizes the widgets that are bound to one whose size has changed, and those bound to them. Made for one
// change, in which each widget moves once and grows once, however the widgets name each other.
class BoundsStatusManager
{
public:
    // Heights only; for pictures, panels, lists and texts.
    void changeBoundStatus(CAtom *atom, const CObArray &array, double diff);

    // Heights and widths, for inputs. Answers the greatest extent of the widgets.
    double changeBoundStatus(CAtom *atom, const CObArray &array, double diff, bool reverse);

private:
    void changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff);
    double changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff, bool reverse);
    double changeHeight(CAtom &atom, double diff);
    double moveDown(CAtom &atom, double diff);
    double changeWidth(CAtom &atom, double diff);
    double moveRight(CAtom &atom, double diff);

    bool isDone(const CAtom *atom, int status);
    void changeGroup(CAtom *group, const BoundsStatus &boundStatus, double diff);

    const CAtom *m_pOrigin = nullptr; // the widget whose size has changed
    std::set<std::pair<const CAtom *, int>> m_done;
};
