#pragma once

#include "engine/widget/CAtom.h"

struct ShapeText;

// The base of widgets that are drawn with a pen and a brush.
class Look : public CAtom
{
    STORED_CLASS(Look, CAtom)
public:
    void serialize(CArchiveX &archive) override;
    QString getContentString(bool includePrefix) const override;

    // Families of members for the tables of subclasses
    // Value, Title, BackColour, IsFilled, the two alignments and the format of numbers
    ScriptResult get_RectProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_RectProperty(int id, const CVarArrayX &args, const VariantX &value);
    // BorderColour, HasBorder, DashStyle, BorderWidth
    ScriptResult get_LineProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_LineProperty(int id, const CVarArrayX &args, const VariantX &value);

private:
    ShapeText *shapeText() const; // nullptr: its record has none

    QString m_strIncludedTabOrder = "";
};
