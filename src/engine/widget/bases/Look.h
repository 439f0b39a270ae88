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
    ScriptResult get_RectProperty(int id, const CVarArrayX &args, VariantX &value); // 203, 263, 279, 316, 323, 337,
    ScriptResult set_RectProperty(int id, const CVarArrayX &args, const VariantX &value); // 338, 431, 432
    ScriptResult get_LineProperty(int id, const CVarArrayX &args, VariantX &value);       // 426 to 429
    ScriptResult set_LineProperty(int id, const CVarArrayX &args, const VariantX &value);

private:
    ShapeText *shapeText() const; // nullptr: its record has none

    QString m_strIncludedTabOrder = "";
};
