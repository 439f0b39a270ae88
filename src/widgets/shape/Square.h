#pragma once

#include "widgets/shape/Shape.h"

// A rectangle with a text, such as a title of the form.
class Square : public Shape
{
    STORED_CLASS(Square, Look)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;

private:
    static const ScriptMember<Square> s_members[];
    static const ScriptAction<Square> s_actions[];
};
