#include "widgets/shape/Oval.h"

const ScriptMember<Oval> Oval::s_members[] = {
    {0, 203, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {1, 279, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {2, 323, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {3, 431, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {4, 337, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {5, 338, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {6, 316, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {7, 286, &Oval::get_GdiProperty, &Oval::set_GdiProperty},
    {8, 287, nullptr, &Oval::set_GdiProperty},
    {9, 432, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {10, 263, &Oval::get_RectProperty, &Oval::set_RectProperty},
    {12, 288, &Oval::get_GdiProperty, &Oval::set_GdiProperty},
    {13, 426, &Oval::get_LineProperty, &Oval::set_LineProperty},
    {14, 427, &Oval::get_LineProperty, &Oval::set_LineProperty},
    {15, 428, &Oval::get_LineProperty, &Oval::set_LineProperty},
    {16, 429, &Oval::get_LineProperty, &Oval::set_LineProperty},
    {18, 302, &Oval::get_RefProperty, nullptr},
    {19, 303, &Oval::get_RefProperty, &Oval::set_RefProperty},
    {21, 305, &Oval::get_RefProperty, &Oval::set_RefProperty},
    {22, 251, &Oval::get_AtomProperty, &Oval::set_AtomProperty},
    {23, 300, &Oval::get_AtomProperty, &Oval::set_AtomProperty},
    {24, 301, &Oval::get_AtomProperty, &Oval::set_AtomProperty},
};

const ScriptAction<Oval> Oval::s_actions[] = {{25, 306, &Oval::raw_MoveAtom}};

ScriptResult Oval::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Oval::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Oval::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

bool Oval::hitTestEnded(const plat::Fingers &touches)
{
    Shape::hitTestEnded(touches);
    return true;
}

void Oval::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawOval(painter, rect, pen, brush);
}
