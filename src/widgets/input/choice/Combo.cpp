/*
 * Stores a value and shows the text that belongs to it, both taken from rows of the form {value,
 * text}. The rows lie in the attribute record under the statement that fetched them: inside a list
 * each row may have its own statement, elsewhere the key is "". rows() loads them on first need,
 * rowOf() finds the one for a value, and openList() offers them in a popup whose answer comes back
 * through selectedSimplePopupRow().
 */
#include "widgets/input/choice/Combo.h"

#include "engine/data/query/ListQuery.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/VxDataTable.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "widgets/input/ValueView.h"
#include "widgets/input/text/VxInputControl.h"

Combo::~Combo()
{
    // The popup hangs in the screen's view and has this widget as its delegate, so it must not
    // outlive it.
    if (m_pList)
        m_pList->remove();
}

// The value

void Combo::setContentString(const QString &text, bool changeFlag)
{
    Entry::setContentString(text, changeFlag);
    // Outdated rows have to go before the refresh, as drawing looks up the text.
    findText();
    refresh();
}

bool Combo::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Entry::clearContent(isLoadFieldEmpty, isNotClearValue);
    refresh();
    return isCleared;
}

void Combo::loadEnding()
{
    findText();
    refresh();
}

// The rows

const ComboAttrib::Rows &Combo::rows() const
{
    // Static, because a reference to it is returned.
    static const ComboAttrib::Rows none;
    auto *attrib = getAttrib<ComboAttrib>();
    if (!attrib)
        return none;
    const QString statement = statementOfRow();
    if (!attrib->rows(statement) && !loadRows(statement))
        attrib->setRows({}, statement); // or the server would be asked again at each drawing
    // Never null here: the rows were there, or loadRows() or the line above has just stored some
    // under this statement.
    return *attrib->rows(statement);
}

QString Combo::statementOfRow() const
{
    const auto *attrib = getAttrib<ComboAttrib>();
    // Needs the record to be there; the callers check it first.
    return isScrollBinded() && attrib->hasQuery() ? ListQuery(*this, attrib->listSqlIndex()).statement() : "";
}

bool Combo::loadRows(const QString &statement) const
{
    auto *attrib = getAttrib<ComboAttrib>();
    if (!attrib->hasQuery()) {
        attrib->setRows(attrib->memoryRows(), statement);
        return true;
    }
    const auto table = ListQuery(*this, attrib->listSqlIndex()).open();
    if (!table)
        return false;
    ComboAttrib::Rows rows = ListQuery::rowsOf(*table);
    // Brings each row to exactly two entries, which rowOf() and displayValue() index without
    // checking. {"01  ", "Paris"} becomes {"01", "Paris"}, and a single column serves as value and
    // text. The value is trimmed so that it matches the field's.
    for (QStringList &row : rows)
        row = {StringLib::trimRight(row.value(0)), row.value(row.size() > 1 ? 1 : 0)};
    attrib->setRows(rows, statement);
    return true;
}

const QStringList *Combo::rowOf(const QString &value) const
{
    // The pointer leads into the record's rows and holds only until they are replaced; that is why
    // the search runs again after a reload.
    const auto find = [&]() -> const QStringList * {
        const ComboAttrib::Rows &all = rows();
        const auto found = std::ranges::find(all, value, [](const QStringList &row) { return row[0]; });
        return found == all.end() ? nullptr : &*found;
    };
    const QStringList *row = find();
    auto *attrib = getAttrib<ComboAttrib>();
    if (row || !attrib || !attrib->hasQuery() || !isScrollBinded())
        return row;
    const QString statement = statementOfRow();
    return attrib->takeOld(statement) && loadRows(statement) ? find() : nullptr;
}

QString Combo::displayValue() const
{
    const QString value = getContentString(false);
    const auto *attrib = getAttrib<ComboAttrib>();
    if (value.isEmpty() && isScrollBinded() && attrib && attrib->hasQuery())
        return ""; // or the server would be asked for each empty row
    const QStringList *row = rowOf(value);
    // A value without a row is shown as it is.
    return row ? row->at(1) : value;
}

// Drops rows that lack the value: their query may depend on values that have changed since.
void Combo::findText()
{
    auto *attrib = getAttrib<ComboAttrib>();
    const QString value = getContentString(false);
    // The check of rows("") keeps rowOf() from loading rows just for this test. After the drop the
    // next call of rows() fetches them again.
    if (attrib && attrib->hasQuery() && !isScrollBinded() && attrib->rows("") && !value.isEmpty() && !rowOf(value))
        attrib->dropRows();
}

// The column has values alone. The texts of the rows stay.
void Combo::setBufferData(const VxDataTable &table, int colIndex)
{
    auto *attrib = getAttrib<ComboAttrib>();
    if (!attrib)
        return;
    ComboAttrib::Rows rows;
    for (const QString &cell : table.getColumn(colIndex)) {
        const QString value = StringLib::trimRight(cell);
        // Looked up while the old rows are still in place, since setRows() below replaces them. A
        // value that was not known becomes its own text.
        const QStringList *known = rowOf(value);
        rows << (known ? *known : QStringList{value, value});
    }
    attrib->setRows(rows, "");
    refresh();
}

void Combo::beginItems()
{
    auto *attrib = getAttrib<ComboAttrib>();
    // The first call of a filling drops the items inserted earlier and the following ones keep
    // what has been added since. drawItem() ends the filling by resetting the flag.
    if (attrib && !std::exchange(m_bIsFilling, true))
        attrib->dropInserted();
}

void Combo::addMemoryHelpItem(const QString &text, int row)
{
    // A negative row starts no filling, so earlier items stay.
    if (row >= 0)
        beginItems();
    if (auto *attrib = getAttrib<ComboAttrib>())
        attrib->insertMemory(text, row);
}

// Look

void Combo::initControl()
{
    prepareSerialSearch();
    makeControl<ValueView>();
}

void Combo::drawItem()
{
    Entry::drawItem();
    m_bIsFilling = false;
    auto *view = control<ValueView>();
    const auto *attrib = getAttrib<ComboAttrib>();
    if (!view || !attrib)
        return;
    drawFrame(NoMark);
    view->setSign(takesInput() ? VxInputControl::menuSign() : QImage());
    view->label().setAlign(attrib->alignment());
    view->label().setFont(getFont());
    view->label().setColour(textColour());
    view->label().setText(displayValue());
}

// Choosing

bool Combo::hitTestEnded(const plat::Fingers &touches)
{
    if (!isTapped(touches))
        return false;
    // Click is raised even if openList() then refuses because the widget takes no input.
    raiseEvent(WidgetEvent::Click);
    openList();
    return true;
}

bool Combo::becomeFirstResponder()
{
    return openList();
}

void Combo::openPopup()
{
    if (isBindedPopup()) {
        Entry::openPopup();
        return;
    }
    openList();
}

bool Combo::openList()
{
    // A list that is already open counts as success and is not built twice.
    if (m_pList)
        return true;
    const auto *attrib = select() && screen() ? getAttrib<ComboAttrib>() : nullptr;
    if (!attrib)
        return false;
    const bool isAsked = attrib->hasQuery() && ListQuery(*this, attrib->listSqlIndex()).exists();
    // Each opening asks the query afresh instead of using the stored rows, and a failed load
    // offers an empty list rather than old rows. m_offered is a copy, so the row number that comes
    // back still fits if the record's rows change meanwhile.
    m_offered = !isAsked || loadRows(statementOfRow()) ? rows() : ComboAttrib::Rows();
    m_pList = screenView()->add<SimplePopupView>(SimplePopupView::getDialogViewDefaultRect());
    m_pList->setTitle(attrib->getTitle().isEmpty() ? plat::Bundle::text("Input_choose") : attrib->getTitle(), "");
    QStringList texts;
    for (const QStringList &row : std::as_const(m_offered))
        texts << row[1];
    m_pList->setList(texts);
    m_pList->setDelegate(this);
    return true;
}

bool Combo::resignAtom(CAtom *)
{
    if (m_pList)
        m_pList->remove();
    // openList() takes a set pointer for an open list.
    m_pList.clear();
    return true;
}

void Combo::selectedSimplePopupRow(int row)
{
    // A row number out of range gives an empty entry and so changes nothing.
    const QStringList chosen = m_offered.value(row);
    resignAtom(nullptr);
    // Asked again, because the widget may have been disabled while the list was open.
    if (chosen.isEmpty() || !takesInput())
        return;
    // The value is stored, not the text that was picked; the search and the event come after it
    // and find it in place.
    changeByUser(chosen[0]);
    serialSearch();
    raiseEvent(WidgetEvent::SelectionChanged);
}
