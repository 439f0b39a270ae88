#include "widgets/shape/Square.h"

#include "widgets/shape/SquareAttrib.h"

const ScriptMember<Square> Square::s_members[] = {
    {0, 203, &Square::get_RectProperty, &Square::set_RectProperty},
    {1, 279, &Square::get_RectProperty, &Square::set_RectProperty},
    {2, 323, &Square::get_RectProperty, &Square::set_RectProperty},
    {3, 431, &Square::get_RectProperty, &Square::set_RectProperty},
    {4, 337, &Square::get_RectProperty, &Square::set_RectProperty},
    {5, 338, &Square::get_RectProperty, &Square::set_RectProperty},
    {6, 316, &Square::get_RectProperty, &Square::set_RectProperty},
    {7, 286, &Square::get_GdiProperty, &Square::set_GdiProperty},
    {8, 287, nullptr, &Square::set_GdiProperty},
    {9, 432, &Square::get_RectProperty, &Square::set_RectProperty},
    {10, 263, &Square::get_RectProperty, &Square::set_RectProperty},
    {12, 288, &Square::get_GdiProperty, &Square::set_GdiProperty},
    {13, 426, &Square::get_LineProperty, &Square::set_LineProperty},
    {14, 427, &Square::get_LineProperty, &Square::set_LineProperty},
    {15, 428, &Square::get_LineProperty, &Square::set_LineProperty},
    {16, 429, &Square::get_LineProperty, &Square::set_LineProperty},
    {18, 302, &Square::get_RefProperty, nullptr},
    {19, 303, &Square::get_RefProperty, &Square::set_RefProperty},
    {21, 305, &Square::get_RefProperty, &Square::set_RefProperty},
    {22, 251, &Square::get_AtomProperty, &Square::set_AtomProperty},
    {23, 300, &Square::get_AtomProperty, &Square::set_AtomProperty},
    {24, 301, &Square::get_AtomProperty, &Square::set_AtomProperty},
    {26, 272, &Square::get_GdiProperty, &Square::set_GdiProperty},
};

const ScriptAction<Square> Square::s_actions[] = {{25, 306, &Square::raw_MoveAtom}};

ScriptResult Square::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Square::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Square::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void Square::setContentString(const QString &text, bool)
{
    if (auto *attrib = getAttrib<SquareAttrib>())
        attrib->shapeText()->title = text;
    refresh();
}

void Square::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawRectangle(painter, rect, pen, brush);
}
