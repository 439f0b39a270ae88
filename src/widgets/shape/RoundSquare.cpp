#include "widgets/shape/RoundSquare.h"

#include "engine/widget/Attrib.h"
#include "foundation/CArchiveX.h"

const ScriptMember<RoundSquare> RoundSquare::s_members[] = {
    {0, 203, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {1, 279, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {2, 323, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {3, 431, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {7, 286, &RoundSquare::get_GdiProperty, &RoundSquare::set_GdiProperty},
    {8, 287, nullptr, &RoundSquare::set_GdiProperty},
    {9, 432, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {10, 263, &RoundSquare::get_RectProperty, &RoundSquare::set_RectProperty},
    {12, 288, &RoundSquare::get_GdiProperty, &RoundSquare::set_GdiProperty},
    {13, 426, &RoundSquare::get_LineProperty, &RoundSquare::set_LineProperty},
    {14, 427, &RoundSquare::get_LineProperty, &RoundSquare::set_LineProperty},
    {15, 428, &RoundSquare::get_LineProperty, &RoundSquare::set_LineProperty},
    {16, 429, &RoundSquare::get_LineProperty, &RoundSquare::set_LineProperty},
    {18, 302, &RoundSquare::get_RefProperty, nullptr},
    {19, 303, &RoundSquare::get_RefProperty, &RoundSquare::set_RefProperty},
    {21, 305, &RoundSquare::get_RefProperty, &RoundSquare::set_RefProperty},
    {22, 251, &RoundSquare::get_AtomProperty, &RoundSquare::set_AtomProperty},
    {23, 300, &RoundSquare::get_AtomProperty, &RoundSquare::set_AtomProperty},
    {24, 301, &RoundSquare::get_AtomProperty, &RoundSquare::set_AtomProperty},
    {26, 272, &RoundSquare::get_GdiProperty, &RoundSquare::set_GdiProperty},
};

const ScriptAction<RoundSquare> RoundSquare::s_actions[] = {{25, 306, &RoundSquare::raw_MoveAtom}};

ScriptResult RoundSquare::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult RoundSquare::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult RoundSquare::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void RoundSquare::serialize(CArchiveX &archive)
{
    Oval::serialize(archive);
    if (archive.isStored())
        return;
    const int width = archive.toInt();
    m_szArc = VxSize(width, archive.toInt());
}

// Unlike the other shapes it casts no shadow.
void RoundSquare::drawItem()
{
    Oval::drawItem();
    if (m_atomView && m_pAttrib && m_pAttrib->shadow())
        m_atomView->setShadow(0, {});
}

void RoundSquare::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawRoundSquare(painter, rect, pen, brush, m_szArc);
}
