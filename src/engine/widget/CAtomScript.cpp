// The script members that all widgets have in common.

#include "engine/document/VudirERer.h"
#include "engine/document/page/OperateList.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/FontMember.h"
#include "engine/widget/Growth.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/LandAttrib.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/TextBox.h"

#include <algorithm>

namespace {

enum Edge { Left = 1089, Right = 1090, Top = 1095, Bottom = 1096 };

// Scripts may ask for any number. This is far beyond all screens, and places can still be added to each other.
constexpr int Farthest = 100'000'000;

int sum(int first, int second)
{
    return int(std::clamp<qint64>(qint64(first) + second, -Farthest, Farthest));
}

// Where the view would stand if nothing had turned or scaled it.
QRectF uprightFrame(const plat::View &view)
{
    plat::State state = view.state();
    state.pose.turnX = state.pose.turnY = state.pose.turnZ = 0;
    state.pose.scaleX = state.pose.scaleY = 1;
    return state.frame();
}

ObjectFont *fontOf(const Attrib &attrib)
{
    return attrib.getFont(attrib.getGDIKey(Attrib::FontKind));
}

// Other widgets may use the same entry of the form's fonts: the changed one gets an entry of its own.
void changeFont(Attrib &attrib, const std::function<void(Font &, Color &)> &change)
{
    const ObjectFont *before = fontOf(attrib);
    if (!before)
        return;
    Font font = before->getFont();
    Color colour = before->getColor();
    change(font, colour);
    const auto after = std::make_shared<ObjectFont>();
    after->setFont(font);
    after->setColor(colour);
    attrib.setGDIKeyWithKind(Attrib::FontKind, attrib.getKeyFromFont(after));
}

void setFontMember(Attrib &attrib, int member, const VariantX &value)
{
    changeFont(attrib, [&](Font &font, Color &colour) {
        const int bit = FontMember::styleBit(member);
        if (bit)
            font.setStyle(value.toBool() ? font.style() | bit : font.style() & ~bit);
        else if (member == FontMember::Size)
            font.setSize(value.toInt());
        else if (member == FontMember::Name)
            font.setName(value.toStringX());
        else if (member == FontMember::Colour)
            colour = Color(value.toInt());
    });
    auto *land = dynamic_cast<LandAttrib *>(&attrib);
    if (member == FontMember::Colour && land)
        land->setForeColor(Color(value.toInt()));
}

void getFontMember(const Attrib &attrib, int member, VariantX &value)
{
    const ObjectFont *entry = fontOf(attrib);
    if (!entry)
        return;
    const Font &font = entry->getFont();
    const int bit = FontMember::styleBit(member);
    if (bit)
        value.setValueWithInt(font.style() & bit ? 1 : 0);
    else if (member == FontMember::Size)
        value.setValueWithInt(font.size());
    else if (member == FontMember::Name)
        value.setValueWithString(font.name());
    else if (member == FontMember::Colour)
        value.setValueWithInt(entry->getColor().toArgb());
}

} // namespace

ScriptResult CAtom::getProperty(int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::NotHandled;
}

ScriptResult CAtom::setProperty(int id, const CVarArrayX &, const VariantX &)
{
    VxLog::debug(QString::number(id));
    return ScriptResult::NotHandled;
}

// Scripts that compute a widget's name read its properties as methods.
ScriptResult CAtom::action(int id, const CVarArrayX &args, VariantX &value)
{
    return getProperty(id, args, value);
}

// Visibility and font

ScriptResult CAtom::get_GdiProperty(int id, const CVarArrayX &args, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Disabled:
        value.setValueWithInt(m_pAttrib->isDisabled());
        return ScriptResult::Done;
    case MemberId::TextColour: {
        if (args.argCount() < 1)
            return ScriptResult::BadArguments;
        const ObjectFont *font = fontOf(*m_pAttrib);
        value.setValueWithInt(font ? font->getColor().toArgb() : 0);
        return ScriptResult::Done;
    }
    case MemberId::Hidden:
        value.setValueWithInt(m_pAttrib->isHidden());
        return ScriptResult::Done;
    case MemberId::Vanish:
        value.setValueWithInt(m_pAttrib->vanish());
        return ScriptResult::Done;
    case MemberId::Font:
        if (args.argCount() < 1)
            return ScriptResult::BadArguments;
        getFontMember(*m_pAttrib, args[1].toInt(), value);
        return ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

ScriptResult CAtom::set_GdiProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Disabled:
        m_pAttrib->setDisabled(value.toBool());
        break;
    case MemberId::TextColour:
        changeFont(*m_pAttrib, [&](Font &, Color &colour) { colour = Color(value.toInt()); });
        break;
    case MemberId::Hidden: // -1: the other way round
        m_pAttrib->setHidden(value.toInt() == -1 ? !m_pAttrib->isHidden() : value.toBool());
        if (!m_pAttrib->isHidden())
            fitPane(*this);
        break;
    case MemberId::Vanish:
        m_pAttrib->setVanish(value.toBool());
        break;
    case MemberId::Font:
        if (args.argCount() < 1)
            return ScriptResult::BadArguments;
        setFontMember(*m_pAttrib, args[1].toInt(), value);
        break;
    default:
        return ScriptResult::NotServed;
    }
    refresh();
    if (m_atomView && m_atomView->isHidden())
        plat::TextBox::leaveAll(m_atomView); // the user must not type on out of his sight
    return ScriptResult::Done;
}

// Position and size

ScriptResult CAtom::get_AtomProperty(int id, const CVarArrayX &args, VariantX &value)
{
    switch (id) {
    case MemberId::Width:
        value.setValueWithInt(m_original_rc.Width());
        return ScriptResult::Done;
    case MemberId::Height:
        value.setValueWithInt(m_original_rc.Height());
        return ScriptResult::Done;
    case MemberId::Place:
        break;
    default:
        return ScriptResult::NotServed;
    }
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    switch (args[1].toInt()) {
    case Left:
        value.setValueWithInt(m_original_rc.Left());
        break;
    case Right:
        value.setValueWithInt(m_original_rc.Right());
        break;
    case Top:
        value.setValueWithInt(m_original_rc.Top());
        break;
    case Bottom:
        value.setValueWithInt(m_original_rc.Bottom());
        break;
    }
    return ScriptResult::Done;
}

ScriptResult CAtom::set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const int number = sum(value.toInt(), 0);
    VxRectangle rect = m_original_rc;
    if (id == MemberId::Width) {
        rect.setWidth(number);
        rect.setRight(sum(rect.Left(), number));
    } else if (id == MemberId::Height) {
        rect.setHeight(number);
        rect.setBottom(sum(rect.Top(), number));
    } else if (id != MemberId::Place) {
        return ScriptResult::NotServed;
    } else if (args.argCount() < 1) {
        return ScriptResult::BadArguments;
    } else {
        switch (args[1].toInt()) {
        case Left:
            rect.setLeft(number);
            rect.setRight(sum(number, rect.Width()));
            break;
        case Right: // scripts count on it: the number is added to the size, and the edge itself stays
            rect.setWidth(sum(rect.Width(), number));
            break;
        case Top:
            rect.setTop(number);
            rect.setBottom(sum(number, rect.Height()));
            break;
        case Bottom:
            rect.setHeight(sum(rect.Height(), number));
            break;
        }
    }
    // The view may stand elsewhere than designed, as below an input that has grown. Only the edge that is set goes back.
    QPointF shift = m_atomView ? uprightFrame(*m_atomView).topLeft() - place().topLeft() : QPointF();
    if (id == MemberId::Place && args[1].toInt() == Left)
        shift.setX(0);
    if (id == MemberId::Place && args[1].toInt() == Top)
        shift.setY(0);
    m_original_rc = rect;
    placeAnew();
    if (m_atomView)
        m_atomView->setPosition(m_atomView->state().position + shift);
    stopEmphasisAnimation(false);
    if (!isScrollBinded())
        initControl();
    fitPane(*this);
    return ScriptResult::Done;
}

ScriptResult CAtom::raw_MoveAtom(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() <= 1)
        return ScriptResult::BadArguments;
    if (!getAtomView())
        return ScriptResult::Done;
    VxRectangle &rect = m_original_rc;
    rect.setLeft(sum(rect.Left(), args[1].toInt()));
    rect.setRight(sum(rect.Right(), args[1].toInt()));
    rect.setTop(sum(rect.Top(), args[2].toInt()));
    rect.setBottom(sum(rect.Bottom(), args[2].toInt()));
    place();
    // The view moves from where it stands, maybe below an input that has grown. In list rows a widget has no own view.
    if (m_atomView)
        m_atomView->setPosition(m_atomView->state().position + QPointF(args[1].toInt(), args[2].toInt()));
    else
        refreshControl();
    refresh(); // the widget may have stood beside the form, where widgets are hidden
    fitPane(*this);
    return ScriptResult::Done;
}

// References and formula

ScriptResult CAtom::get_RefProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::VariableName)
        value.setValueWithString(m_pAttrib->getProperVar());
    else if (id == MemberId::ReferenceVariable)
        value.setValueWithString(m_pAttrib->getRefProperVar());
    else if (id == MemberId::Formula)
        value.setValueWithString(m_pAttrib->getOperate());
    return ScriptResult::Done;
}

ScriptResult CAtom::set_RefProperty(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QStringLiteral("set_RefProperty - %1").arg(id));
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::ReferenceVariable:
        m_pAttrib->setRefProperVar(value.toStringX());
        return ScriptResult::Done;
    case MemberId::FormName:
        m_pAttrib->setModelName(value.toStringX());
        return ScriptResult::Done;
    case MemberId::Formula:
        m_pAttrib->setOperate(value.toStringX());
        makeAtomOperate();
        if (m_objDoc)
            m_objDoc->getOperateList()->addOperateInfo(this);
        return ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

// Other members

ScriptResult CAtom::get_BaseProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    if (id != MemberId::Draggable)
        return ScriptResult::NotServed;
    value.setValueWithBool(m_Enabledrag);
    return ScriptResult::Done;
}

ScriptResult CAtom::set_BaseProperty(int id, const CVarArrayX &, const VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    if (id != MemberId::Draggable)
        return ScriptResult::NotServed;
    m_Enabledrag = value.toBool();
    return ScriptResult::Done;
}

// Scripts may set this one id, and nothing comes of it.
ScriptResult CAtom::set_NULL_EX(int id, const CVarArrayX &, const VariantX &)
{
    return id == MemberId::ColumnVariable ? ScriptResult::Done : ScriptResult::NotServed;
}

// Some scripts count from 1, the engine from 0.
int CAtom::getRealIndex(int index) const
{
    return index > 0 && m_objDoc && m_objDoc->isEblSource() ? index - 1 : index;
}

int CAtom::getRealReturnIndex(int index) const
{
    return index >= 0 && m_objDoc && m_objDoc->isEblSource() ? sum(index, 1) : index;
}
