/*
 * Takes two script properties of a matrix to their setters and counts its lines.
 */
#include "widgets/scroll/MatrixScroll.h"

#include "engine/widget/MemberId.h"
#include "widgets/scroll/ScrollAttrib.h"

const ScriptMember<MatrixScroll> MatrixScroll::s_members[] = {
    // short number, id, read, write
    {6, MemberId::Hidden, nullptr, &MatrixScroll::set_GdiProperty},
    {10, MemberId::ReferenceVariable, nullptr, &MatrixScroll::set_RefProperty},
};

ScriptResult MatrixScroll::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

int MatrixScroll::lineCount() const
{
    const int items = record() ? record()->allColumn() : 0;
    // Rounds up: 7 built rows at 3 in a line need (7 + 2) / 3 = 3 lines, or more if the record
    // asks for more. The test for 0 also prevents a division by zero.
    return items == 0 ? 0 : qMax((builtContent() + items - 1) / items, record()->allRow());
}
