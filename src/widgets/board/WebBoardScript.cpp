// The methods in which a board differs from other lists.

#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataRowServer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/board/PageControl.h"
#include "widgets/board/WebBoard.h"
#include "widgets/list/base/ListScript.h"

namespace {

enum { PreviousPage = 237, NextPage = 238 };

} // namespace

const ScriptAction<WebBoard> WebBoard::s_actions[] = {
    {44, MemberId::SelectedCount, &WebBoard::raw_CheckedCount},
    {46, MemberId::SelectedData, &WebBoard::raw_RowData},
    {65, PreviousPage, &WebBoard::raw_TurnPage},
    {66, NextPage, &WebBoard::raw_TurnPage},
};

ScriptResult WebBoard::action(int id, const CVarArrayX &args, VariantX &value)
{
    return findMember(s_actions, id) ? runAction(*this, s_actions, id, args, value)
                                     : RowBrowse::action(id, args, value);
}

ScriptResult WebBoard::raw_TurnPage(int id, const CVarArrayX &, VariantX &value)
{
    value = 0;
    const int page = paging().currentPage();
    const bool canTurn = id == PreviousPage ? page > 1 : !paging().isCounted() || page < paging().totalPage();
    if (!m_pPageControl || !canTurn)
        return ScriptResult::Done;
    Paging moved = paging();
    moved.goToPage(id == PreviousPage ? page - 1 : page + 1);
    onPageClick(moved);
    if (isInForm())
        raiseEvent(WidgetEvent::BoardPageChanged, CVarArrayX::arguments({paging().currentPage()}));
    return ScriptResult::Done;
}

ScriptResult WebBoard::raw_CheckedCount(const CVarArrayX &args, VariantX &value)
{
    value = args[1].toInt() == ListConstant::CheckedRows ? int(getSelectedIndices(RowMarks::Checked).size()) : -1;
    return ScriptResult::Done;
}

ScriptResult WebBoard::raw_RowData(const CVarArrayX &args, VariantX &value)
{
    value = 0;
    const int kind = args.argCount() < 1 ? ListConstant::SelectedRow : args[1].toInt();
    if (kind != ListConstant::SelectedRow && kind != ListConstant::CheckedRows)
        return ScriptResult::Done;
    const QStringList cells =
        getRowData(kind == ListConstant::SelectedRow ? getLastSelectedRow() : marks().lastChecked());
    const bool loadFieldsOnly = args.argCount() < 2 || args[2].toInt() == ListConstant::LoadFields;
    QStringList wanted;
    for (int column = 0; column < columnCount(); ++column) {
        if (!loadFieldsOnly || findBrowseAtomWithID(column)->isLoadField())
            wanted.append(cells.value(column, ""));
    }
    const std::shared_ptr<VxDataTable> table = makeDataTable(loadFieldsOnly);
    if (!cells.isEmpty())
        table->addRow(wanted);
    value.setValueWithCObjectX(std::make_shared<CDataRowServer>(table.get(), m_objDoc && m_objDoc->isEblSource()));
    return ScriptResult::Done;
}
