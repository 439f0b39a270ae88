#include "widgets/value/RatingBar.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "widgets/value/RatingBarAttrib.h"
#include "widgets/value/StarView.h"

void RatingBar::setContentString(const QString &text, bool changeFlag)
{
    if (Kiss::toDouble(text) == Kiss::toDouble(getContentString(false)))
        return;
    Touch::setContentString(text, changeFlag);
    refresh();
    const auto noAction = [] {}; // with an action, a handler that answers below 0 leaves out the steps after it
    raiseEvent(WidgetEvent::ValueChanged, {}, noAction);
    playAnimation(AnimationTrigger::Rating);
}

void RatingBar::initControl()
{
    const auto *attrib = getAttrib<RatingBarAttrib>();
    auto *stars = attrib ? makeControl<StarView>(attrib->numStars()) : nullptr;
    if (!stars)
        return;
    stars->onChange = [this](double value) {
        selectTouchedRow(*this);
        setContentString(QString::number(value, 'f', 6), true);
        onRunOperate();
    };
    const QSizeF size(stars->bounds().height(), stars->bounds().height());
    stars->setImages(getPicture(attrib->checkImageKey(), size), getPicture(attrib->uncheckImageKey(), size));
}

void RatingBar::drawItem()
{
    Touch::drawItem();
    const auto *attrib = getAttrib<RatingBarAttrib>();
    auto *stars = control<StarView>();
    if (!attrib || !stars)
        return;
    stars->takesTouches = !attrib->isDisabled();
    stars->setColours(attrib->getColorFore().getColor(), attrib->borderOrGrey().getColor());
    stars->setBackground(attrib->getColorBack().getColor());
    stars->setValue(rating());
}

// What the stars show: none for a number that they cannot show.
double RatingBar::rating() const
{
    const auto *attrib = getAttrib<RatingBarAttrib>();
    const double value = Kiss::toDouble(getContentString(false));
    return attrib && value >= 0 && value <= attrib->numStars() ? value : 0;
}

// Scripts

const ScriptMember<RatingBar> RatingBar::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &RatingBar::get_RatingBarProperty, &RatingBar::set_RatingBarProperty},
    {1, MemberId::Hidden, &RatingBar::get_GdiProperty, &RatingBar::set_GdiProperty},
    {2, MemberId::Disabled, &RatingBar::get_GdiProperty, &RatingBar::set_GdiProperty},
    {3, MemberId::BackColour, &RatingBar::get_WindowProperty, &RatingBar::set_WindowProperty},
    {4, MemberId::BorderColour, &RatingBar::get_WindowProperty, &RatingBar::set_WindowProperty},
    {5, MemberId::Place, &RatingBar::get_AtomProperty, &RatingBar::set_AtomProperty},
    {6, MemberId::Width, &RatingBar::get_AtomProperty, &RatingBar::set_AtomProperty},
    {7, MemberId::Height, &RatingBar::get_AtomProperty, &RatingBar::set_AtomProperty},
    {8, MemberId::TextColour, nullptr, &RatingBar::set_WindowProperty},
};

ScriptResult RatingBar::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult RatingBar::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult RatingBar::get_RatingBarProperty(int, const CVarArrayX &, VariantX &value)
{
    value.setValueWithInt(int(rating()));
    return ScriptResult::Done;
}

ScriptResult RatingBar::set_RatingBarProperty(int, const CVarArrayX &, const VariantX &value)
{
    setContentString(value.toStringX(), true);
    return ScriptResult::Done;
}
