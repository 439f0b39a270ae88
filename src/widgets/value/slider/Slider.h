#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"
#include "widgets/value/Scale.h"

#include <optional>

class SliderAttrib;

namespace plat {
class Slider;
} // namespace plat

// A whole number of a data field, set by dragging a thumb along a line.
class Slider : public Touch
{
    STORED_CLASS(Slider, Touch)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    virtual Qt::Orientation direction() const { return Qt::Horizontal; }

    // What differs with the kind of control. All but makeSlider() are called only while there is a control.
    virtual void makeSlider(SliderAttrib &attrib);
    virtual void drawSlider(const SliderAttrib &attrib);
    virtual Scale controlScale() const;
    virtual void setControlScale(const Scale &scale);
    virtual double controlValue() const;
    virtual void setControlValue(double value);

    virtual ScriptResult set_SliderProperty(int id, const CVarArrayX &args, const VariantX &value);
    void onChangeSandglassSlider(); // the control's value becomes the content
    void setLimit(SliderAttrib &attrib, int id, int number);

private:
    plat::Slider *slider() const;
    int clamped(const QString &text) const;
    int shownValue() const;
    void takeValue(int value);
    void takeContent();
    ScriptResult get_SliderProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_SliderAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Slider> s_members[];
    static const ScriptAction<Slider> s_actions[];
    std::optional<int> m_prevValue; // for a control that is made anew
    QString m_strTakenContent;      // tells a content that a loaded record has brought
};

// A slider that stands upright, with its minimum at the bottom.
class VerticalSlider : public Slider
{
    STORED_CLASS(VerticalSlider, Slider)
protected:
    Qt::Orientation direction() const override { return Qt::Vertical; }
};
