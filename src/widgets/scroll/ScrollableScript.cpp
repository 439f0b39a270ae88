// What scripts do with a scroll as a whole.

#include "engine/document/VudirERer.h"
#include "engine/widget/Growth.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/TableLayout.h"

namespace {

enum Id {
    Load = 345,
    HasValidRow = 420,
    PageRow = 440,
    ValidRowCount = 442,
    Unused = 443,
    TouchedColumn = 444,
    TouchedVariable = 445,
};

enum RowState { Inserted = 1134, Changed = 1136 };

// A row and a variable, in either order.
struct CellArguments
{
    explicit CellArguments(const CVarArrayX &args)
    {
        const bool isNameFirst = args[1].type() == VariantX::String;
        name = args[isNameFirst ? 1 : 2].toStringX();
        row = args[isNameFirst ? 2 : 1].toInt();
    }

    QString name;
    int row;
};

} // namespace

const ScriptMember<Scrollable> Scrollable::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty},
    {1, MemberId::DataSource, &Scrollable::get_FieldProperty, nullptr},
    {2, MemberId::Table, &Scrollable::get_FieldProperty, nullptr},
    {3, MemberId::Field, &Scrollable::get_FieldProperty, nullptr},
    {4, AllRow, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty},
    {5, PageRow, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty},
    {6, MemberId::Hidden, &Scrollable::get_GdiProperty, &Scrollable::set_GdiProperty},
    {9, MemberId::VariableName, &Scrollable::get_RefProperty, nullptr},
    {10, MemberId::ReferenceVariable, &Scrollable::get_RefProperty, &Scrollable::set_RefProperty},
    {15, ValidRowCount, &Scrollable::get_ScrollProperty, nullptr},
    {16, Unused, &Scrollable::get_ScrollProperty, nullptr},
    {17, MemberId::InsertMode, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty}, // of a row
    {18, MemberId::SelectedIndex, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty},
    {19, TouchedColumn, &Scrollable::get_ScrollProperty, nullptr},
    {20, TouchedVariable, &Scrollable::get_ScrollProperty, nullptr},
    {21, MemberId::SelectedData, &Scrollable::get_ScrollProperty, nullptr},
    {37, MemberId::Where, &Scrollable::get_ScrollProperty, &Scrollable::set_ScrollProperty},
};

const ScriptAction<Scrollable> Scrollable::s_actions[] = {
    {23, Load, &Scrollable::raw_ScrollAction},
    {24, MemberId::ClearRows, &Scrollable::raw_ScrollAction},
    {25, MemberId::RunFormulas, &Scrollable::raw_ScrollAction},
    {26, MemberId::DeleteRow, &Scrollable::raw_ScrollAction},
    {32, HasValidRow, &Scrollable::raw_ScrollAction},
    {34, MemberId::Clear, &Scrollable::raw_ScrollAction},
    {35, MemberId::OpenPopup, &Scrollable::raw_ScrollAction},
};

ScriptResult Scrollable::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Scrollable::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Scrollable::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Scrollable::get_ScrollProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ScrollAttrib *attrib = record();
    if (!attrib)
        return ScriptResult::NoRecord;
    const CAtom *touched = m_objDoc ? m_objDoc->selectedScrollColAtom() : nullptr;
    const QString touchedName = touched ? touched->getProperVar() : "";
    switch (id) {
    case MemberId::Value:
        if (args.argCount() >= 2) {
            const CellArguments cell(args);
            getCellProperty(cell.name, rowOrSelected(cell.row), id, value);
        }
        break;
    case AllRow:
        value = attrib->allRow();
        break;
    case PageRow:
        value = getPageRowCount();
        break;
    case ValidRowCount:
        value = getValidRowCount();
        break;
    case MemberId::InsertMode: {
        if (const ScriptResult result = checkRowArgument(args); result != ScriptResult::Done)
            return result;
        const ScrollRow *row = m_rows.at(getRealIndex(args[1].toInt()));
        const RowFlag::Letter letter = row ? row->shown.letter : RowFlag::New;
        if (letter == RowFlag::Inserted || letter == RowFlag::Changed)
            value.setValueWithInt(letter == RowFlag::Inserted ? Inserted : Changed);
        else
            value.setValueWithString("");
        break;
    }
    case MemberId::SelectedIndex:
        value = getRealReturnIndex(m_nRowSel);
        break;
    case TouchedColumn:
        value = qMax(getRealReturnIndex(m_columns.columnOf(touchedName) - 1), 0);
        break;
    case TouchedVariable:
        value = touchedName;
        break;
    case MemberId::SelectedData:
        value = getData(m_nRowSel, touchedName, false);
        break;
    case MemberId::Where:
        value = m_strFilterWhere;
        break;
    }
    return ScriptResult::Done;
}

ScriptResult Scrollable::set_ScrollProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    ScrollAttrib *attrib = record();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value: {
        if (args.argCount() != 2)
            return ScriptResult::BadArguments;
        const CellArguments cell(args);
        const int row = rowOrSelected(cell.row);
        if (value.type() == VariantX::EngineObject) { // a picture
            setCellValue(cell.name, row, value);
            break;
        }
        setContentString(value.toStringX(), cell.name, row);
        VariantX unused;
        runCellAction(cell.name, row, MemberId::RunFormulas, unused);
        break;
    }
    case AllRow:
        if (value.toInt() < attrib->pageRow() || !attrib->setAllRow(value.toInt()))
            return ScriptResult::OutOfRange;
        addMissingRows();
        break;
    case PageRow:
        if (value.toInt() > attrib->allRow())
            return ScriptResult::OutOfRange;
        attrib->setPageRow(value.toInt());
        if (auto *table = control<TableLayout>()) {
            for (plat::View *view : {static_cast<plat::View *>(table), getAtomView()})
                view->setFrame({view->frame().topLeft(), QSizeF(view->frame().width(), visibleHeight())});
            fitPane(*this);
        }
        break;
    case MemberId::InsertMode: {
        if (const ScriptResult result = checkRowArgument(args); result != ScriptResult::Done)
            return result;
        ScrollRow *row = m_rows.at(getRealIndex(args[1].toInt()));
        if (row && (value.toInt() == Inserted || value.toInt() == Changed))
            row->setLetter(value.toInt() == Inserted ? RowFlag::Inserted : RowFlag::Changed);
        break;
    }
    case MemberId::SelectedIndex:
        setSelectedIndex(getRealIndex(value.toInt()));
        break;
    case MemberId::Where:
        m_strFilterWhere = value.toStringX();
        break;
    }
    return ScriptResult::Done;
}

ScriptResult Scrollable::get_FieldProperty(int id, const CVarArrayX &, VariantX &value)
{
    const ScrollAttrib *attrib = record();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::DataSource)
        value = attrib->getDBIndex();
    else
        value = id == MemberId::Table ? attrib->getTableName(false) : attrib->getFieldName();
    return ScriptResult::Done;
}

ScriptResult Scrollable::raw_ScrollAction(int id, const CVarArrayX &args, VariantX &value)
{
    if (!record())
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Clear:
    case MemberId::ClearRows:
        clearContent(true, false);
        clearAttrib();
        m_nRowSel = m_nMarkedRow = -1;
        runFormulas(FormulaRun::OtherRows);
        break;
    case MemberId::RunFormulas:
    case MemberId::OpenPopup: {
        if (args.argCount() < 2)
            return ScriptResult::BadArguments;
        const CellArguments cell(args);
        return runCellAction(cell.name, cell.row, id, value);
    }
    case Load:
        if (loadRecord(-1) != -1 && m_objDoc)
            m_objDoc->calculateAll(); // as after each load of the form
        break;
    case MemberId::DeleteRow:
        value = deleteRowWithIndex(rowArgument(args));
        break;
    case HasValidRow:
        value = getValidRowCount() > 0;
        break;
    }
    return ScriptResult::Done;
}

int Scrollable::rowArgument(const CVarArrayX &args) const
{
    const int row = args.argCount() > 0 ? getRealIndex(args[1].toInt()) : -1;
    return row < 0 ? m_nRowSel : row;
}

int Scrollable::rowOrSelected(int scriptRow) const
{
    return scriptRow == -1 ? m_nRowSel : getRealIndex(scriptRow);
}

ScriptResult Scrollable::checkRowArgument(const CVarArrayX &args) const
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const int row = getRealIndex(args[1].toInt());
    return row < 0 || row >= record()->allRow() ? ScriptResult::OutOfRange : ScriptResult::Done;
}
