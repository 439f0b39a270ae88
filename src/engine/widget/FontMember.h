#pragma once

// The argument by which a script says which part of a widget's font it reads or sets.
namespace FontMember {

enum Member { Size = 1127, Bold, Italic, Underline, StrikeThrough, Name, Colour };

// The style bit of the four members that are on or off; 0 for others.
constexpr int styleBit(int member)
{
    return member >= Bold && member <= StrikeThrough ? 1 << (member - Bold) : 0;
}

} // namespace FontMember
