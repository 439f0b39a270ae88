#pragma once

class CAtom;
class CObArray;

// A widget has become higher by `diff`, or lower: the widgets of its list of BoundsStatus follow, and so does the room
// in which its form scrolls.
void growBy(CAtom &atom, const CObArray &boundsList, double diff);
