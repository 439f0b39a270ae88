#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"

#include <QLineF>

// What both kinds of lines do: draw one stroke with the form's pen, and answer scripts.
class StraightLine : public Look
{
    STORED_CLASS(StraightLine, Look)
public:
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    virtual QLineF getRectLinePosition() const; // within the control; here from one stored corner to the other

private:
    void draw(QPainter &painter, const QRectF &rect) const;

    static const ScriptMember<StraightLine> s_members[];
    static const ScriptAction<StraightLine> s_actions[];
};
