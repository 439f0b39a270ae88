#pragma once

class CAtom;
class CVarArrayX;
class VariantX;

// A script has hidden or disabled a group of widgets, or undone that: this does the same to one of its members. `id` is
// MemberId::Hidden or Disabled.
void setGroupFlag(CAtom &member, int id, const CVarArrayX &args, const VariantX &value);
