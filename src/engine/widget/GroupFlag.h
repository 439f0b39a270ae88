#pragma once

class CAtom;
class CVarArrayX;
class VariantX;

// Hides or disables one member of a group as a script has just done with the whole group, or undoes that. `id` is
// MemberId::Hidden or Disabled.
void setGroupFlag(CAtom &member, int id, const CVarArrayX &args, const VariantX &value);
