#pragma once

class CAtom;
class CObArray;

// A widget has become higher by `diff`, or lower: the widgets of its list of BoundsStatus follow, and so does the room
// in which its form scrolls, or the pane that holds it.
void growBy(CAtom &atom, const CObArray &boundsList, double diff);
void growRoom(CAtom &atom, double diff); // only the room: the other widgets have followed
void fitPane(const CAtom &atom);         // after a change that leaves the other widgets where they are
