#pragma once

class BoundsStatus;
class CAtom;
class CObArray;

// Moves and resizes the widgets that are bound to one whose size has changed. Made for one change.
class BoundsStatusManager
{
public:
    // Heights only; for pictures, panels, lists and texts.
    void changeBoundStatus(CAtom *atom, const CObArray &array, double diff);
    void changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff);

    // Heights and widths, for inputs. Answers the greatest extent of the widgets.
    double changeBoundStatus(CAtom *atom, const CObArray &array, double diff, bool reverse);
    double changeBoundStatus(CAtom *atom, const BoundsStatus &boundStatus, double diff, bool reverse);
};
