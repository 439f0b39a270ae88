#pragma once

#include "widgets/shape/Oval.h"

// A rectangle with rounded corners and a text.
class RoundSquare : public Oval
{
    STORED_CLASS(RoundSquare, Oval)
public:
    void serialize(CArchiveX &archive) override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;
    Font textFont(const Font &font) const override { return font; }

private:
    static const ScriptMember<RoundSquare> s_members[];
    static const ScriptAction<RoundSquare> s_actions[];
};
