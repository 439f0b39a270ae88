#include "widgets/value/slider/Slider.h"

#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/controls/Slider.h"
#include "widgets/value/ValueMemberId.h"
#include "widgets/value/slider/SliderAttrib.h"

#include <numbers>

namespace {

// Keeps the slider along the upper or the left edge of the widget.
class SliderHolder : public plat::View
{
public:
    explicit SliderHolder(Qt::Orientation direction) : m_bUpright(direction == Qt::Vertical)
    {
        if (m_bUpright)
            slider->setPose({.turnZ = -std::numbers::pi / 2});
    }

    void layout() override
    {
        constexpr double thickness = 20;
        const double length = m_bUpright ? bounds().height() : bounds().width();
        const QPointF middle(length / 2, thickness / 2);
        slider->setBounds({0, 0, length, thickness});
        slider->setPosition(m_bUpright ? middle.transposed() : middle);
    }

    plat::Slider *const slider = add<plat::Slider>();

private:
    bool m_bUpright;
};

} // namespace

void Slider::setContentString(const QString &text, bool changeFlag)
{
    const int value = clamped(text);
    if (value != Kiss::toInt32(getContentString(false))) {
        takeValue(value);
        Touch::setContentString(text, changeFlag);
        m_strTakenContent = getContentString(false);
        refresh();
        raiseEvent(WidgetEvent::ValueChanged);
    } else if (value != shownValue() && !text.isEmpty()) {
        takeValue(value); // an empty content counts as 0 wherever the thumb stands
    }
    onRunOperate();
}

void Slider::initControl()
{
    m_strTakenContent.clear();
    if (auto *attrib = getAttrib<SliderAttrib>())
        makeSlider(*attrib);
}

void Slider::drawItem()
{
    Touch::drawItem();
    const auto *attrib = getAttrib<SliderAttrib>();
    if (!attrib || !control())
        return;
    takeContent();
    control()->takesTouches = !attrib->isDisabled();
    if (!attrib->isHidden())
        drawSlider(*attrib);
}

// The control

void Slider::makeSlider(SliderAttrib &attrib)
{
    attrib.setBackColor(attrib.barColor);
    if (!makeControl<SliderHolder>(direction()))
        return;
    slider()->onChange = [this](plat::Slider &) {
        selectTouchedRow(*this);
        onChangeSandglassSlider();
    };
    setControlScale(attrib.scale());
    setControlValue(m_prevValue.value_or(attrib.value));
}

void Slider::drawSlider(const SliderAttrib &attrib)
{
    const QColor colour = attrib.getColorBack().getColor();
    slider()->setTints(colour, trackColour(colour), attrib.getColorFore().getColor());
    const QString content = getContentString(false);
    if (content.isEmpty())
        return;
    setControlValue(Kiss::toInt32(content));
    onChangeSandglassSlider(); // brings a content that is out of range back into the range
}

Scale Slider::controlScale() const
{
    const auto *attrib = getAttrib<SliderAttrib>();
    return attrib ? attrib->scale() : Scale();
}

void Slider::setControlScale(const Scale &scale)
{
    slider()->setRange(scale.minValue, scale.maxValue);
}

double Slider::controlValue() const
{
    return slider()->value();
}

void Slider::setControlValue(double value)
{
    slider()->setValue(value);
}

plat::Slider *Slider::slider() const
{
    return control<SliderHolder>()->slider;
}

// The value

void Slider::onChangeSandglassSlider()
{
    setContentString(QString::number(shownValue()), true);
}

void Slider::setLimit(SliderAttrib &attrib, int id, int number)
{
    if (!attrib.setLimit(id, number))
        return;
    if (control())
        setControlScale(attrib.scale());
    if (clamped(m_strTakenContent) != shownValue()) { // the old range may have cut the content
        m_strTakenContent.clear();
        takeContent();
    }
}

int Slider::clamped(const QString &text) const
{
    return int((control() ? controlScale() : Slider::controlScale()).clamp(Kiss::toInt32(text)));
}

// The design of a list's rows has no control.
int Slider::shownValue() const
{
    return control() ? int(controlValue()) : clamped(getContentString(false));
}

void Slider::takeValue(int value)
{
    m_prevValue = value;
    if (control())
        setControlValue(value);
    auto *attrib = getAttrib<SliderAttrib>();
    if (attrib && !isScrollBinded()) // the rows of a list share the record, and new ones begin with its value
        attrib->value = value;
}

// A record that is loaded only fills the field.
void Slider::takeContent()
{
    const QString content = getContentString(false);
    if (content == m_strTakenContent)
        return;
    m_strTakenContent = content;
    takeValue(clamped(content)); // an emptied content counts as 0
}

// Scripts

const ScriptMember<Slider> Slider::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {1, MemberId::Title, nullptr, &Slider::set_SliderProperty},
    {2, MemberId::Minimum, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {3, MemberId::Maximum, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {4, ValueMemberId::Unused, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {5, ValueMemberId::Step, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {6, MemberId::Position, &Slider::get_SliderProperty, &Slider::set_SliderProperty},
    {8, MemberId::Hidden, &Slider::get_GdiProperty, &Slider::set_GdiProperty},
    {9, MemberId::Vanish, &Slider::get_GdiProperty, &Slider::set_GdiProperty},
    {10, MemberId::Disabled, &Slider::get_GdiProperty, &Slider::set_GdiProperty},
    {11, MemberId::BackColour, &Slider::get_WindowProperty, &Slider::set_WindowProperty},
    {12, MemberId::Font, &Slider::get_GdiProperty, &Slider::set_GdiProperty},
    {13, MemberId::VariableName, &Slider::get_RefProperty, nullptr},
    {14, MemberId::ReferenceVariable, &Slider::get_RefProperty, &Slider::set_RefProperty},
    {15, MemberId::Place, &Slider::get_AtomProperty, &Slider::set_AtomProperty},
    {16, MemberId::Width, &Slider::get_AtomProperty, &Slider::set_AtomProperty},
    {17, MemberId::Height, &Slider::get_AtomProperty, &Slider::set_AtomProperty},
};

const ScriptAction<Slider> Slider::s_actions[] = {
    {18, ValueMemberId::PerformStep, &Slider::raw_SliderAction},
    {19, ValueMemberId::Reset, &Slider::raw_SliderAction},
    {20, MemberId::Move, &Slider::raw_MoveAtom},
    {22, MemberId::Redraw, &Slider::raw_LandAction},
};

ScriptResult Slider::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    takeContent();
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Slider::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    takeContent();
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Slider::action(int id, const CVarArrayX &args, VariantX &value)
{
    takeContent();
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Slider::get_SliderProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<SliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::Value || (id == MemberId::Position && isScrollBinded()))
        value.setValueWithInt(shownValue());
    else
        attrib->getMember(id, value);
    return ScriptResult::Done;
}

ScriptResult Slider::set_SliderProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<SliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    switch (id) {
    case MemberId::Value:
    case MemberId::Position:
        if (Slider::controlScale().contains(number)) {
            attrib->value = number;
            setContentString(QString::number(number), true);
        }
        return ScriptResult::Done;
    case MemberId::Minimum:
    case MemberId::Maximum:
        setLimit(*attrib, id, number);
        break;
    case ValueMemberId::Step:
        attrib->step = number;
        break;
    }
    onChangeSandglassSlider();
    return ScriptResult::Done;
}

ScriptResult Slider::raw_SliderAction(int id, const CVarArrayX &, VariantX &)
{
    auto *attrib = getAttrib<SliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (isScrollBinded())
        attrib->value = shownValue();
    attrib->runAction(id);
    if (control())
        setControlValue(attrib->value);
    setContentString(QString::number(control() ? shownValue() : attrib->value), true);
    return ScriptResult::Done;
}
