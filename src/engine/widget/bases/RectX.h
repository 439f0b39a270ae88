#pragma once

#include "engine/widget/bases/Visual.h"

#include <QFont>
#include <QImage>

// The base of labelled widgets and of those that other widgets are bound to. It helps their drawItem().
class RectX : public Visual
{
    STORED_CLASS(RectX, Visual)
public:
    // A family of members for the tables of subclasses
    // BackColour, TextColour, BorderStyle, BorderColour
    ScriptResult get_WindowProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_WindowProperty(int id, const CVarArrayX &args, const VariantX &value);

protected:
    void drawBorder();                             // of the control, with its corners
    QFont getFont() const;                         // of the record
    QImage getPicture(int key, QSizeF size) const; // from the form's drawing resources, for that size; null: none
};
