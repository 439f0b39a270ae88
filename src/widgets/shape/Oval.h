#pragma once

#include "widgets/shape/Shape.h"

// An ellipse with a text.
class Oval : public Shape
{
    STORED_CLASS(Oval, Look)
public:
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;
    Font textFont(const Font &font) const override { return {"", font.style(), font.size()}; } // the system's

private:
    static const ScriptMember<Oval> s_members[];
    static const ScriptAction<Oval> s_actions[];
};
