#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"

#include <optional>

class RangeSliderAttrib;

// A start and an end between two limits, set by dragging two thumbs. Only scripts read them: it has no data field.
class RangeSlider : public Touch
{
    STORED_CLASS(RangeSlider, Touch)
public:
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    struct Range
    {
        double start = 0;
        double end = 0;
        bool operator==(const Range &) const = default;
    };
    virtual Qt::Orientation direction() const { return Qt::Horizontal; }
    Range scriptRange(const RangeSliderAttrib &attrib) const; // what scripts read

    // What differs with the kind of control. All but makeSlider() are called only while there is a control.
    virtual void makeSlider(RangeSliderAttrib &attrib);
    virtual Range controlRange() const;
    virtual void showLimits(const RangeSliderAttrib &attrib);
    // `range` is where the thumbs stand, with what a script has just written.
    virtual void showRange(const RangeSliderAttrib &attrib, Range range);

    void onChangeSandglassSlider();

private:
    void keepInRow(Range range);
    ScriptResult get_RangeSliderProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_RangeSliderProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<RangeSlider> s_members[];
    static const ScriptAction<RangeSlider> s_actions[];
    std::optional<Range> m_prevRange; // from the first drag on; only in lists drags change the record
};
