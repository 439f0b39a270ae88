#include "widgets/input/Entry.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Colours.h"
#include "platform/view/View.h"

#include <QScopedValueRollback>

namespace {

constexpr QColor DisabledText(142, 142, 147);
constexpr QColor DisabledBack(242, 242, 247);
constexpr QColor MissingBorder(255, 59, 48);

} // namespace

QString Entry::getContentString(bool includePrefix) const
{
    return StringLib::trimRight(Touch::getContentString(includePrefix));
}

bool Entry::takesInput() const
{
    const Attrib *attrib = getAttrib();
    return m_objDoc && attrib && !attrib->isDisabled() && !attrib->isReadOnly() && !attrib->isHidden();
}

bool Entry::select()
{
    if (!takesInput())
        return false;
    if (!showPageOf(*this) || !takesInput())
        return false;
    m_objDoc->setSelectedAtom(this); // the widget before gives up the focus, and its script may do anything then
    if (!takesInput() || m_objDoc->selectedAtom() != this)
        return false;
    selectTouchedRow(*this);
    return true;
}

bool Entry::isTapped(const plat::Fingers &touches)
{
    Touch::hitTestEnded(touches);
    if (!takesInput() || !isTouched(touches))
        return false;
    clickEffect(touches.first(), getAtomView());
    return true;
}

void Entry::changeByUser(const QString &text)
{
    const QString before = getContentString(false);
    setContentString(text, true);
    if (getContentString(false) != before)
        nextMovement();
}

void Entry::nextMovement()
{
    occurEvent(RequestCause::Edit);
    if (isLoadField()) // without the load a save would write the values of another record under this key
        onLoadAllField();
    if (m_objDoc)
        onRunOperate();
}

// An event whose handler sets the value itself would never come to an end.
void Entry::valueChanged()
{
    if (m_bIsTelling)
        return;
    const QScopedValueRollback telling(m_bIsTelling, true);
    raiseNestedEvent(WidgetEvent::ValueChanged);
}

void Entry::openPopup()
{
    CAtom *popup = isBindedPopup() ? getAtomtoPatchOccur() : nullptr;
    if (!popup)
        return;
    if (isScrollBinded())
        popup->setRowIndex(rowIndex());
    VariantX none;
    popup->action(MemberId::OpenPopup, {}, none);
}

// The next widget

void Entry::moveNextTabAtom()
{
    resignAtom(nullptr);
    if (!m_objDoc)
        return;
    CMapStringToStringX &variables = m_objDoc->PMVariable();
    variables.setAt(QStringLiteral("탭번호"), QString::number(getOrder())); // "tab number"
    variables.setAt(QStringLiteral("탭이동유형"), QStringLiteral("1"));     // "kind of move"
    variables.setAt(QStringLiteral("키값"), getContentString(false));       // "key value"
    bool isCancelled = true;
    raiseEvent(WidgetEvent::NextWidget, {}, [&isCancelled] { isCancelled = false; });
    if (isCancelled || !m_objDoc)
        return;
    if (isScrollBinded())
        focusNextInRow();
    else
        focusNextInOrder();
}

// To the next input of the row, or else of the next row.
void Entry::focusNextInRow()
{
    RowScroll &list = *getRowScroll();
    const QString name = getProperVar();
    const int row = rowIndex();
    QStringList names;
    for (const CAtom *column : list.getScrollBindedAtom())
        names << column->getProperVar();
    for (const QString &next : names.sliced(names.indexOf(name) + 1)) {
        if (!m_objDoc)
            return;
        CAtom *atom = list.findAtom(next, row);
        if (atom && atom != this && atom->becomeFirstResponder())
            return;
    }
    if (!m_objDoc)
        return;
    list.setSelectedIndex(row);
    if (CAtom *atom = list.getNextRowFocusAtom(false, getScrollAtom()))
        atom->becomeFirstResponder();
}

void Entry::focusNextInOrder()
{
    std::vector<std::shared_ptr<CAtom>> seen{shared(static_cast<CAtom *>(this))}; // events may remove these widgets
    while (m_objDoc) {
        CAtom *next = m_objDoc->getNextOrderAtom(seen.back().get());
        const auto isNext = [next](const std::shared_ptr<CAtom> &atom) { return atom.get() == next; };
        if (!next || std::any_of(seen.begin(), seen.end(), isNext))
            return;
        seen.push_back(shared(next));
        CAtom *target = next->isScrollBinded() ? next->getRowScroll()->getNextRowFocusAtom(false, next) : next;
        if (target && target->becomeFirstResponder())
            return;
    }
}

// Look

void Entry::drawFrame(Mark mark)
{
    plat::View *view = control();
    const auto *attrib = getAttrib<LandAttrib>();
    if (!view || !attrib)
        return;
    drawBorder();
    if (mark != NoMark)
        view->setBorder(2, mark == Missing ? MissingBorder : plat::Colours::accent);
    const QColor back = attrib->getColorBack().getColor();
    const bool isGreyed = attrib->isDisabled() && back == QColor(Qt::white);
    view->setBackground(isGreyed ? DisabledBack : back);
}

QColor Entry::textColour() const
{
    const auto *attrib = getAttrib<LandAttrib>();
    return !attrib || attrib->isDisabled() ? DisabledText : attrib->getColorFore().getColor();
}

// Scripts

const ScriptMember<Entry> Entry::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Entry::get_Value, &Entry::set_Value},
    {1, MemberId::DataSource, &Entry::get_FieldProperty, nullptr},
    {2, MemberId::Table, &Entry::get_FieldProperty, nullptr},
    {3, MemberId::Field, &Entry::get_FieldProperty, nullptr},
    {4, MemberId::FieldType, &Entry::get_FieldProperty, nullptr},
    {5, MemberId::FieldLength, &Entry::get_FieldProperty, &Entry::set_FieldProperty},
    {6, MemberId::NeedsValue, &Entry::get_FieldProperty, &Entry::set_FieldProperty},
    {7, MemberId::NeedsValueInRows, &Entry::get_FieldProperty, &Entry::set_FieldProperty},
    {8, MemberId::InsertMode, &Entry::get_FieldProperty, &Entry::set_FieldProperty},
    {21, MemberId::Hidden, &Entry::get_GdiProperty, &Entry::set_GdiProperty},
    {22, MemberId::Vanish, &Entry::get_GdiProperty, &Entry::set_GdiProperty},
    {23, MemberId::Disabled, &Entry::get_GdiProperty, &Entry::set_GdiProperty},
    {24, MemberId::BackColour, &Entry::get_WindowProperty, &Entry::set_WindowProperty},
    {25, MemberId::Font, &Entry::get_GdiProperty, &Entry::set_GdiProperty},
    {26, MemberId::VariableName, &Entry::get_RefProperty, &Entry::set_RefProperty}, // cannot be changed
    {27, MemberId::ReferenceVariable, &Entry::get_RefProperty, &Entry::set_RefProperty},
    {29, MemberId::Formula, &Entry::get_RefProperty, &Entry::set_RefProperty},
    {31, MemberId::Width, &Entry::get_AtomProperty, &Entry::set_AtomProperty},
    {32, MemberId::Height, &Entry::get_AtomProperty, &Entry::set_AtomProperty},
    {-1, MemberId::Place, &Entry::get_AtomProperty, &Entry::set_AtomProperty},
    {-1, MemberId::TextColour, &Entry::get_WindowProperty, &Entry::set_WindowProperty},
    {-1, MemberId::BorderStyle, &Entry::get_WindowProperty, &Entry::set_WindowProperty},
    {-1, MemberId::BorderColour, &Entry::get_WindowProperty, &Entry::set_WindowProperty},
};

const ScriptAction<Entry> Entry::s_actions[] = {
    {35, MemberId::Move, &Entry::raw_MoveAtom},      {36, MemberId::RunFormulas, &Entry::raw_ExecOperate},
    {38, MemberId::RunDatabase, &Entry::raw_ExecDB}, // load, save or delete the record
    {39, MemberId::Redraw, &Entry::raw_LandAction},  {-1, MemberId::Focus, &Entry::raw_Focus},
    {-1, MemberId::OpenPopup, &Entry::raw_Popup},
};

ScriptResult Entry::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Entry::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Entry::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Entry::get_Value(int, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<InputScndAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (attrib->isFormatData())
        value.setValueWithString(shownText());
    else
        setReturnValue(getContentString(true), value);
    return ScriptResult::Done;
}

ScriptResult Entry::set_Value(int, const CVarArrayX &, const VariantX &value)
{
    if (!getAttrib())
        return ScriptResult::NoRecord;
    const QString before = getContentString(false);
    setContentString(value.toStringX(), true);
    if (getContentString(false) != before)
        serialSearch();
    return ScriptResult::Done;
}

ScriptResult Entry::raw_Focus(const CVarArrayX &, VariantX &value)
{
    value.setValueWithBool(becomeFirstResponder());
    return ScriptResult::Done;
}

ScriptResult Entry::raw_Popup(const CVarArrayX &, VariantX &)
{
    openPopup();
    return ScriptResult::Done;
}
