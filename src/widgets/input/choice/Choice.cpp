/*
 * Draws a state picture with a title and serves the title and the state to scripts. The derived
 * class supplies the state, the picture's name and the way a script's wish is carried out;
 * drawItem() asks for the state anew at each drawing, so nothing here stores it. Members that are
 * not in the table below are passed on to Entry.
 */
#include "widgets/input/choice/Choice.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

#include <QHash>

namespace {

constexpr double Edge = 4;  // points around picture and title
constexpr double Side = 25; // of the picture
constexpr int Unchecked = 1191, Checked = 1192;

// One for all widgets: forms have many, and the files hold the pictures much larger.
QImage smallPicture(const QString &name)
{
    // Kept by name and made again when the device's scale differs from the picture's. At a scale
    // of 3 it is 75 pixels wide, and the pixel ratio set below makes it count as 25 points.
    static QHash<QString, QImage> pictures;
    QImage &picture = pictures[name];
    const double scale = plat::Device::current().scale;
    if (picture.isNull() || picture.devicePixelRatio() != scale) {
        picture = plat::Bundle::image(name).scaledToWidth(qRound(Side * scale), Qt::SmoothTransformation);
        picture.setDevicePixelRatio(scale);
    }
    return picture;
}

} // namespace

void Choice::setRunmode()
{
    Entry::setRunmode();
    prepareSerialSearch();
}

void Choice::initControl()
{
    if (auto *button = makeControl<plat::Button>())
        button->takesTouches = false; // the button only shows: a list row hears of touches too
}

void Choice::drawItem()
{
    Entry::drawItem();
    auto *button = control<plat::Button>();
    const auto *attrib = getAttrib<LabelAttrib>();
    if (!button || !attrib)
        return;
    drawBorder();
    button->setBackground(attrib->getColorBack().getColor());
    // Opacity is in percent and being disabled multiplies it: 50 on a disabled widget gives 0.4 *
    // 50 / 100 = 0.2.
    button->setAlpha((attrib->isDisabled() ? 0.4 : 1) * attrib->getOpacity() / 100.0);
    button->setIcon(smallPicture(pictureName(isCheckedStatus())));
    button->setIconLast(attrib->getRightToLeft());
    button->setAlign(attrib->getTitle().isEmpty() ? Qt::AlignCenter : attrib->alignment());
    // The gap goes on the sides where picture and title meet, 4 + 8 = 12 points against 4 outside,
    // and the two margins change places when the picture comes last. Without a title there is no
    // gap, or the centred picture would sit off the middle.
    const double gap = attrib->getTitle().isEmpty() ? 0 : 8;
    const QMarginsF first(Edge, 0, Edge + gap, 0), second(Edge + gap, 0, Edge, 0);
    button->setInsets(attrib->getRightToLeft() ? first : second, attrib->getRightToLeft() ? second : first);
    button->label().setLines(0);
    button->label().setFont(getFont());
    button->setTitleColour(attrib->getColorFore().getColor());
    button->setTitle(attrib->getTitle());
}

// Scripts

const ScriptMember<Choice> Choice::s_members[] = {
    {9, MemberId::Title, &Choice::get_LabelProperty, &Choice::set_LabelProperty},
    {33, MemberId::Checked, &Choice::get_Checked, &Choice::set_Checked},
};

ScriptResult Choice::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = readMember(*this, s_members, id, args, value);
    // Only NotServed goes on to the base; any other result, a failure included, is final.
    return result == ScriptResult::NotServed ? Entry::getProperty(id, args, value) : result;
}

ScriptResult Choice::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = writeMember(*this, s_members, id, args, value);
    return result == ScriptResult::NotServed ? Entry::setProperty(id, args, value) : result;
}

ScriptResult Choice::get_Checked(int, const CVarArrayX &, VariantX &value)
{
    if (!getAttrib())
        return ScriptResult::NoRecord;
    // Scripts read 1192 or 1191 here, though set_Checked() also takes 1 and 0.
    value.setValueWithInt(isCheckedStatus() ? Checked : Unchecked);
    return ScriptResult::Done;
}

ScriptResult Choice::set_Checked(int, const CVarArrayX &, const VariantX &value)
{
    if (!getAttrib())
        return ScriptResult::NoRecord;
    // Other numbers change nothing and still report Done.
    const int wanted = value.toInt();
    const bool wasChecked = isCheckedStatus();
    if (wanted == 1 || wanted == Checked)
        setByScript(true);
    else if (wanted == 0 || wanted == Unchecked)
        setByScript(false);
    else if (wanted == -1) // turns the state round
        setByScript(!wasChecked);
    // The state is read again rather than taken from the number, so setting a checked box to
    // checked starts no search.
    if (isCheckedStatus() != wasChecked)
        serialSearch();
    return ScriptResult::Done;
}
