/*
 * Keeps a table of texts that has no visible part: the cells lie in one VxDataTable, and scripts
 * reach it through numbered members and actions. getProperty, setProperty and action take an id
 * with its arguments, and two static tables hold the handlers to which such ids can lead. An
 * Address carries the place that the arguments name.
 */
#pragma once

#include "engine/roles/StructDataWidgets.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/list/rows/TableEdits.h"

// A table of texts that services fill and that the form's script reads and writes. It shows nothing.
class StructureGrid : public Land, public StructDataTable
{
    STORED_CLASS(StructureGrid, Land)
public:
    void setRunmode() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void setData(const QString &text, int rowIndex, const QString &itemName) override;
    void limitRows(int count) override;

private:
    struct Address : TableEdits::Place
    {
        bool hasUnknownName = false; // the place has -1 for an unknown name
    };

    int mode() const;
    // The result is an index, so a caller must allow for a name that no item has.
    int itemIndex(const QString &name) const;
    Address addressOf(const CVarArrayX &args) const;
    void initDataTable();
    // No list at all and an empty list are different values of cells, so callers must not swap one
    // for the other.
    bool setRowData(int row, std::optional<QStringList> cells, bool isInsertMode);
    void setColumnData(int column, const QStringList &cells);

    ScriptResult get_Value(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Value(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_RowCount(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_ColumnCount(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Action(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<StructureGrid> s_members[];
    static const ScriptAction<StructureGrid> s_actions[];
    VxDataTable m_dataTable;
};
