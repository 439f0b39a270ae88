/*
 * Counts in items where a plain row scroll counts in rows, because several items share a line: a
 * record of 4 lines with 3 items each gives a page row count of 12.
 */
#pragma once

#include "engine/widget/ScriptMember.h"
#include "widgets/scroll/Scrollable.h"

// A row scroll whose lines show several rows side by side.
class MatrixScroll : public Scrollable
{
    STORED_CLASS(MatrixScroll, Scrollable)
public:
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

    int getPageRowCount() const override { return wantedRows(); }
    int lineCount() const override;
    // Lines can offer more places than there are rows, so the last places may stay empty.
    bool hasItem(int row) const override { return row < m_rows.size(); }
    RowItem::Options itemOptions() const override { return {.isRow = false}; }

private:
    static const ScriptMember<MatrixScroll> s_members[];
};
