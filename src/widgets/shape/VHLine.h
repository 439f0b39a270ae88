#pragma once

#include "widgets/shape/StraightLine.h"

// A level or upright line, whose view is as thick as its pen.
class VHLine : public StraightLine
{
    STORED_CLASS(VHLine, StraightLine)
public:
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    QLineF getRectLinePosition() const override;

private:
    // Judged by the edges: a rectangle without height or width is given a small one when it is read.
    bool isLevel() const { return m_original_rc.Top() == m_original_rc.Bottom(); }
    bool isUpright() const { return m_original_rc.Left() == m_original_rc.Right(); }
    void setAtomViewSize(double thickness);

    static const ScriptMember<VHLine> s_members[];
};
