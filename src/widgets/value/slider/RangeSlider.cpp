#include "widgets/value/slider/RangeSlider.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/value/ValueMemberId.h"
#include "widgets/value/slider/RangeSliderAttrib.h"
#include "widgets/value/slider/TamselSlider.h"

void RangeSlider::initControl()
{
    if (auto *attrib = getAttrib<RangeSliderAttrib>())
        makeSlider(*attrib);
}

void RangeSlider::drawItem()
{
    Touch::drawItem();
    const auto *attrib = getAttrib<RangeSliderAttrib>();
    if (!attrib || !control())
        return;
    control()->takesTouches = !attrib->isDisabled();
    if (auto *slider = control<TamselSlider>())
        slider->setColours(attrib->getColorBack().getColor(), attrib->getColorFore().getColor());
    if (!isScrollBinded())
        return;
    showLimits(*attrib); // the control may have shown another row
    const Range shown = controlRange();
    if (int(shown.start) != attrib->startValue || int(shown.end) != attrib->endValue)
        showRange(*attrib, {double(attrib->startValue), double(attrib->endValue)});
    m_prevRange = controlRange();
}

RangeSlider::Range RangeSlider::scriptRange(const RangeSliderAttrib &attrib) const
{
    return m_prevRange.value_or(Range{double(attrib.startValue), double(attrib.endValue)});
}

void RangeSlider::makeSlider(RangeSliderAttrib &attrib)
{
    attrib.setBackColor(attrib.barColor);
    auto *slider = makeControl<TamselSlider>(direction());
    if (!slider)
        return;
    slider->onChange = [this] {
        selectTouchedRow(*this);
        onChangeSandglassSlider();
    };
    showLimits(attrib);
    showRange(attrib, scriptRange(attrib));
}

RangeSlider::Range RangeSlider::controlRange() const
{
    const auto *slider = control<TamselSlider>();
    return {slider->lowValue(), slider->highValue()};
}

void RangeSlider::showLimits(const RangeSliderAttrib &attrib)
{
    control<TamselSlider>()->setScale({double(attrib.minValue), double(attrib.maxValue)});
}

void RangeSlider::showRange(const RangeSliderAttrib &, Range range)
{
    control<TamselSlider>()->setValues(range.start, range.end);
}

void RangeSlider::onChangeSandglassSlider()
{
    if (m_prevRange == controlRange())
        return;
    m_prevRange = controlRange();
    if (isScrollBinded())
        keepInRow(*m_prevRange);
    raiseEvent(WidgetEvent::ValueChanged);
    onRunOperate();
}

// The slider goes on to show other rows. A write gives the present row a record of its own.
void RangeSlider::keepInRow(Range range)
{
    const bool isDisabled = getAttrib()->isDisabled();
    getRowScroll()->cellPropertyChange(getProperVar(), rowIndex(), MemberId::Disabled, isDisabled);
    if (auto *attrib = getAttrib<RangeSliderAttrib>()) {
        attrib->startValue = int(range.start);
        attrib->endValue = int(range.end);
    }
}

// Scripts

const ScriptMember<RangeSlider> RangeSlider::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &RangeSlider::get_RangeSliderProperty, &RangeSlider::set_RangeSliderProperty},
    {2, MemberId::Minimum, &RangeSlider::get_RangeSliderProperty, &RangeSlider::set_RangeSliderProperty},
    {3, MemberId::Maximum, &RangeSlider::get_RangeSliderProperty, &RangeSlider::set_RangeSliderProperty},
    {4, ValueMemberId::Start, &RangeSlider::get_RangeSliderProperty, &RangeSlider::set_RangeSliderProperty},
    {5, MemberId::End, &RangeSlider::get_RangeSliderProperty, &RangeSlider::set_RangeSliderProperty},
    {6, MemberId::Hidden, &RangeSlider::get_GdiProperty, &RangeSlider::set_GdiProperty},
    {7, MemberId::Disabled, &RangeSlider::get_GdiProperty, &RangeSlider::set_GdiProperty},
    {8, MemberId::BackColour, &RangeSlider::get_WindowProperty, &RangeSlider::set_WindowProperty},
    {9, MemberId::Place, &RangeSlider::get_AtomProperty, &RangeSlider::set_AtomProperty},
    {10, MemberId::Width, &RangeSlider::get_AtomProperty, &RangeSlider::set_AtomProperty},
    {11, MemberId::Height, &RangeSlider::get_AtomProperty, &RangeSlider::set_AtomProperty},
};

const ScriptAction<RangeSlider> RangeSlider::s_actions[] = {{12, MemberId::Move, &RangeSlider::raw_MoveAtom}};

ScriptResult RangeSlider::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult RangeSlider::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult RangeSlider::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult RangeSlider::get_RangeSliderProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<RangeSliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Minimum:
        value.setValueWithInt(attrib->minValue);
        break;
    case MemberId::Maximum:
        value.setValueWithInt(attrib->maxValue);
        break;
    case ValueMemberId::Start:
        value.setValueWithInt(int(scriptRange(*attrib).start));
        break;
    case MemberId::End:
        value.setValueWithInt(int(scriptRange(*attrib).end));
        break;
    }
    return ScriptResult::Done;
}

ScriptResult RangeSlider::set_RangeSliderProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<RangeSliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    const bool isInside = attrib->minValue <= number && number <= attrib->maxValue;
    Range range = scriptRange(*attrib);
    const bool isLimit = id == MemberId::Minimum || id == MemberId::Maximum;
    if (isLimit)
        (id == MemberId::Minimum ? attrib->minValue : attrib->maxValue) = number;
    else if (id == ValueMemberId::Start && isInside && number <= attrib->endValue)
        range.start = attrib->startValue = number;
    else if (id == MemberId::End && isInside && number >= attrib->startValue)
        range.end = attrib->endValue = number;
    else
        return ScriptResult::Done;

    if (!control())
        return ScriptResult::Done;
    if (isLimit)
        showLimits(*attrib);
    else
        showRange(*attrib, range);
    if (m_prevRange)
        m_prevRange = controlRange();
    return ScriptResult::Done;
}
