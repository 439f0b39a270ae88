#include "widgets/value/progress/Gauge.h"

#include "foundation/graphics/Draw.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/value/ValueMemberId.h"
#include "widgets/value/progress/GaugeAttrib.h"

namespace {

struct GaugeView : plat::View
{
    std::function<void(QPainter &)> draw;
    void paint(QPainter &painter) override { draw(painter); }
};

} // namespace

void Gauge::initControl()
{
    auto *view = makeControl<GaugeView>();
    if (!view)
        return;
    view->takesTouches = false;
    view->draw = [this, view](QPainter &painter) {
        if (const auto *attrib = getAttrib<GaugeAttrib>())
            paint(painter, view->bounds(), *attrib);
    };
}

void Gauge::drawItem()
{
    See::drawItem();
    if (auto *view = control())
        view->redraw();
}

void Gauge::drawCaption(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib, const QString &text)
{
    constexpr int centred = 1;
    if (const ObjectFont *font = attrib.getFont(attrib.getFontKey()))
        Draw::drawText(&painter, rect, text, Font("", font->getFont().style(), font->getFont().size()),
                       font->getColor().getColor(), centred, Draw::Middle);
}

// Scripts

const ScriptMember<Gauge> Gauge::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {1, MemberId::Title, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {2, MemberId::Minimum, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {3, MemberId::Maximum, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {4, ValueMemberId::Unused, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {5, ValueMemberId::Step, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {6, MemberId::Position, &Gauge::get_ProgProperty, &Gauge::set_ProgProperty},
    {8, MemberId::Hidden, &Gauge::get_GdiProperty, &Gauge::set_GdiProperty},
    {12, MemberId::Font, &Gauge::get_GdiProperty, &Gauge::set_GdiProperty},
    {13, MemberId::VariableName, &Gauge::get_RefProperty, nullptr},
    {14, MemberId::ReferenceVariable, &Gauge::get_RefProperty, &Gauge::set_RefProperty},
    {16, MemberId::Width, &Gauge::get_AtomProperty, &Gauge::set_AtomProperty},
    {17, MemberId::Height, &Gauge::get_AtomProperty, &Gauge::set_AtomProperty},
};

const ScriptAction<Gauge> Gauge::s_actions[] = {
    {18, ValueMemberId::PerformStep, &Gauge::raw_ProgAction},
    {19, ValueMemberId::Reset, &Gauge::raw_ProgAction},
    {20, MemberId::Move, &Gauge::raw_MoveAtom},
    {22, MemberId::Redraw, &Gauge::raw_LandAction},
};

ScriptResult Gauge::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Gauge::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Gauge::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Gauge::get_ProgProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<GaugeAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::Title)
        value.setValueWithString(attrib->progTitle);
    else
        attrib->getMember(id, value);
    return ScriptResult::Done;
}

ScriptResult Gauge::set_ProgProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<GaugeAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    const int clamped = int(attrib->scale().clamp(number));
    switch (id) {
    case MemberId::Value:
    case MemberId::Position:
        attrib->value = clamped;
        break;
    case ValueMemberId::Step:
        attrib->step = clamped;
        break;
    case MemberId::Title:
        if (!value.toStringX().isEmpty())
            attrib->progTitle = value.toStringX();
        break;
    case MemberId::Minimum:
    case MemberId::Maximum:
        attrib->setLimit(id, number); // the new limit shows with the next value
        return ScriptResult::Done;
    default:
        return ScriptResult::Done;
    }
    refresh();
    return ScriptResult::Done;
}

ScriptResult Gauge::raw_ProgAction(int id, const CVarArrayX &, VariantX &)
{
    auto *attrib = getAttrib<GaugeAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    attrib->runAction(id);
    refresh();
    return ScriptResult::Done;
}
