#include "widgets/input/lookup/BindPopup.h"

#include "engine/data/query/ListQuery.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"

#include <QMap>
#include <QPainter>

BindPopup::~BindPopup()
{
    if (m_pDialog)
        m_pDialog->remove();
}

// Look

QImage BindPopup::searchSign(double size, const QColor &colour)
{
    return plat::drawn({size, size}, [&](QPainter &painter) {
        painter.scale(size / 16, size / 16);
        painter.setPen(QPen(colour, 1.8, Qt::SolidLine, Qt::RoundCap));
        painter.drawEllipse(QRectF(1.5, 1.5, 9, 9));
        painter.drawLine(QPointF(9.5, 9.5), QPointF(14, 14));
    });
}

void BindPopup::initControl()
{
    if (auto *button = makeControl<plat::Button>())
        button->takesTouches = false; // taps go to the widget
}

void BindPopup::drawItem()
{
    Virtual::drawItem();
    auto *button = control<plat::Button>();
    const auto *attrib = getAttrib<PopAttrib>();
    if (!button || !attrib)
        return;
    drawBorder();
    button->setBackground(attrib->getColorBack().getColor());
    button->setAlpha((attrib->isDisabled() ? 0.4 : 1) * attrib->getOpacity() / 100.0);
    button->label().setFont(getFont());
    button->setTitleColour(attrib->getColorFore().getColor());
    button->setTitle(attrib->getTitle());
    button->setIcon(attrib->getTitle().isEmpty() ? searchSign(20, plat::Colours::accent) : QImage());
}

// The dialog

bool BindPopup::takesInput() const
{
    return m_objDoc && getAttrib<PopAttrib>() && !getAttrib()->isDisabled();
}

bool BindPopup::hitTestEnded(const plat::Fingers &touches)
{
    Virtual::hitTestEnded(touches);
    if (!takesInput() || getAttrib()->isHidden() || !isTouched(touches))
        return false;
    clickEffect(touches.first(), getAtomView());
    openPopup();
    return true;
}

// Inputs open the dialog too, also when the button itself is hidden.
void BindPopup::openPopup()
{
    if (m_pDialog || !takesInput())
        return;
    m_objDoc->setSelectedAtom(nullptr); // ends an edit, whose event may do anything
    if (!takesInput() || !screen() || m_pDialog)
        return;
    const auto attrib = std::dynamic_pointer_cast<PopAttrib>(sharedAttrib());
    auto dialog = std::make_unique<PopupAtomView>(PopupAtomView::getDialogViewDefaultRect());
    dialog->setDelegate(this);
    dialog->setPopAttrib(attrib);
    const bool isLoaded = attrib->Kind() == 0 ? dialog->loadDataDB(*this) : dialog->loadDataMemory();
    if (!isLoaded || dialog->allRows().isEmpty()) {
        plat::show({.text = plat::Bundle::text("No Data for Work"), .buttons = {plat::Bundle::text("OK")}});
        return;
    }
    m_rows = dialog->allRows();
    m_nRowId = boundList() ? boundList()->idOfRow(rowIndex()) : 0;
    m_pDialog = dialog.get();
    screenView()->insert(dialog.release());
}

void BindPopup::popupDidClose()
{
    raiseEvent(WidgetEvent::PopupEnded, CVarArrayX::arguments({true, QString("")}));
}

void BindPopup::popupDataShouldReturn(const QString &row)
{
    const QStringList fields = m_pDialog->chosenRow(); // a field may hold a "$"
    m_pDialog->remove();
    if (!m_objDoc)
        return;
    const RowScroll *list = m_nRowId == 0 ? nullptr : boundList();
    const int place = list ? list->rowOfId(m_nRowId) : rowIndex(); // the row may have moved meanwhile
    if (list && place < 0)
        return;
    m_objDoc->PMVariable().setAt(QStringLiteral("선택값"), row);                   // "chosen value"
    m_objDoc->PMVariable().setAt(QStringLiteral("검색결과"), QStringLiteral("1")); // "search result"
    bool isTaken = false;
    raiseEvent(WidgetEvent::PopupRowChosen, CVarArrayX::arguments({row}), [&] {
        isTaken = true;
        fillBoundWidgets(fields, place);
    });
    if (isTaken)
        raiseEvent(WidgetEvent::PopupEnded, CVarArrayX::arguments({false, row}));
}

// The bound widgets

RowScroll *BindPopup::boundList() const
{
    for (const CAtom *atom : getBindedAtom()) {
        if (atom->isScrollBinded())
            return atom->getRowScroll();
    }
    return nullptr;
}

std::vector<std::shared_ptr<CAtom>> BindPopup::boundWidgets(int row) const
{
    std::vector<std::shared_ptr<CAtom>> widgets;
    for (CAtom *atom : getBindedAtom()) {
        RowScroll *list = atom->isScrollBinded() ? atom->getRowScroll() : nullptr;
        CAtom *column = list ? list->findAtom(atom->getProperVar(), row) : nullptr;
        widgets.push_back(shared(column ? column : atom));
        widgets.back()->setRowIndex(row);
    }
    return widgets;
}

void BindPopup::fillBoundWidgets(const QStringList &fields, int row)
{
    const std::vector<std::shared_ptr<CAtom>> bound = boundWidgets(row); // events may remove these widgets
    QMap<int, Touch *> keys; // by table: the last changed load field of each record
    for (size_t i = 0; i < bound.size() && i < size_t(fields.size()); ++i) {
        CAtom &atom = *bound[i];
        if (!atom.getDocument())
            continue;
        atom.setRowIndex(row); // a list may have used the widget for another row since
        const QString before = atom.getContentString(false);
        atom.setContentString(fields[qsizetype(i)], true);
        if (auto *key = dynamic_cast<Touch *>(&atom);
            key && atom.isLoadField() && atom.getContentString(false) != before)
            keys[atom.getTableIndex()] = key;
        if (atom.getDocument())
            atom.onRunOperate();
        if (auto *land = dynamic_cast<Land *>(&atom); land && atom.getDocument())
            land->serialSearch();
    }
    for (Touch *key : std::as_const(keys)) {
        if (key->getDocument()) // without the load a save would write the values of another record under this key
            key->onLoadAllField();
    }
}

const QList<QStringList> &BindPopup::rows()
{
    if (m_rows)
        return *m_rows;
    const auto *attrib = getAttrib<PopAttrib>();
    if (attrib->Kind() != 0)
        m_rows = attrib->memoryRows();
    else if (const auto table = attrib->query(*this).open())
        m_rows = ListQuery::rowsOf(*table);
    static const QList<QStringList> s_none; // without an answer: the next record asks again
    return m_rows ? *m_rows : s_none;
}

void BindPopup::loadEnding()
{
    const std::vector<std::shared_ptr<CAtom>> bound = boundWidgets(rowIndex());
    const auto isOwn = [](const std::shared_ptr<CAtom> &atom) { return !atom->isDBIO(); };
    if (!getAttrib<PopAttrib>() || bound.empty() || std::none_of(bound.begin() + 1, bound.end(), isOwn))
        return;
    const QString value = bound[0]->getContentString(false);
    QStringList found;
    if (!value.isEmpty()) {
        for (const QStringList &row : rows()) {
            if (StringLib::trimRight(row.value(0)) == value) {
                found = row;
                break;
            }
        }
    }
    // Without such a row the widgets are emptied: what they show belongs to the record before.
    for (size_t i = 1; i < bound.size(); ++i) {
        const QString text = found.value(qsizetype(i), "");
        if (isOwn(bound[i]) && bound[i]->getContentString(false) != text)
            bound[i]->setContentString(text, false);
    }
}

void BindPopup::onFormView(const QString &values)
{
    if (!getAttrib())
        return;
    const QStringList pieces = values.split(QStringLiteral("$$"));
    std::vector<std::shared_ptr<CAtom>> carriers;
    for (const CAtom *atom : getBindedAtom()) {
        if (!dynamic_cast<const Touch *>(atom))
            continue;
        const auto carrier = std::make_shared<CAtom>();
        carrier->getAttrib()->setProperVar(atom->getProperVar());
        carrier->setDisplayData(pieces.value(qsizetype(carriers.size())));
        carriers.push_back(carrier);
    }
    callReference(getAttrib()->modelName(), carriers);
}

// Scripts

const ScriptMember<BindPopup> BindPopup::s_members[] = {
    // short number, id, read, write
    {21, MemberId::Hidden, &BindPopup::get_GdiProperty, &BindPopup::set_GdiProperty},
    {22, MemberId::Vanish, &BindPopup::get_GdiProperty, &BindPopup::set_GdiProperty},
    {23, MemberId::Disabled, &BindPopup::get_GdiProperty, &BindPopup::set_GdiProperty},
    {24, MemberId::BackColour, &BindPopup::get_WindowProperty, &BindPopup::set_WindowProperty},
    {25, MemberId::Font, &BindPopup::get_GdiProperty, &BindPopup::set_GdiProperty},
    {26, MemberId::VariableName, &BindPopup::get_RefProperty, &BindPopup::set_RefProperty}, // cannot be changed
    {27, MemberId::ReferenceVariable, &BindPopup::get_RefProperty, &BindPopup::set_RefProperty},
    {29, MemberId::Formula, &BindPopup::get_RefProperty, &BindPopup::set_RefProperty},
    {31, MemberId::Width, &BindPopup::get_AtomProperty, &BindPopup::set_AtomProperty},
    {32, MemberId::Height, &BindPopup::get_AtomProperty, &BindPopup::set_AtomProperty},
    {-1, MemberId::Place, &BindPopup::get_AtomProperty, &BindPopup::set_AtomProperty},
    {-1, MemberId::TextColour, &BindPopup::get_WindowProperty, &BindPopup::set_WindowProperty},
    {-1, MemberId::BorderStyle, &BindPopup::get_WindowProperty, &BindPopup::set_WindowProperty},
    {-1, MemberId::BorderColour, &BindPopup::get_WindowProperty, &BindPopup::set_WindowProperty},
};

const ScriptAction<BindPopup> BindPopup::s_actions[] = {
    {35, MemberId::Move, &BindPopup::raw_MoveAtom},
    {39, MemberId::Redraw, &BindPopup::raw_Redraw},
    {-1, MemberId::OpenPopup, &BindPopup::raw_Popup},
};

ScriptResult BindPopup::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult BindPopup::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult BindPopup::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult BindPopup::raw_Redraw(const CVarArrayX &, VariantX &value)
{
    refresh();
    value.setValueWithBool(true);
    return ScriptResult::Done;
}

ScriptResult BindPopup::raw_Popup(const CVarArrayX &, VariantX &)
{
    openPopup();
    return ScriptResult::Done;
}
