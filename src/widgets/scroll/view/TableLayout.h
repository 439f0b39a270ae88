#pragma once

#include "engine/widget/CAtom.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TableOwner.h"
#include "widgets/scroll/view/RowLayout.h"

class Scrollable;

// Lines below each other, each with the same number of items. Lines that are wider than this view scroll sideways.
class TableLayout : public plat::ScrollView, public RowLayout, private plat::TableOwner
{
public:
    TableLayout(Scrollable &scroll, double itemWidth, int itemsInLine);

    plat::Table &table() const { return *m_pTable; }

    void setContentWidth(double width); // the width that scrolls sideways; a new frame sets the width of the lines
    void reloadLine(int line);          // call it when the line's height has changed

    void setFrame(const QRectF &frame) override;
    void layout() override;

    void reload() override;
    RowItem *shownItem(int row) const override;
    QList<RowItem *> shownItems() const override;
    QList<int> visibleLines() const override { return m_pTable->visibleRows(); }
    void showRow(int row) override;

private:
    class Line;

    int rowCount(plat::Table &) override;
    double rowHeight(plat::Table &, int line) override;
    plat::Cell *cell(plat::Table &table, int line) override;
    void dragBegan(plat::ScrollView &view) override;
    void scrolled(plat::ScrollView &view) override;
    void dragEnded(plat::ScrollView &view, bool rollsOn) override;
    void rollingEnded(plat::ScrollView &) override;

    WeakPointer<Scrollable> m_pScroll;
    double m_dItemWidth;
    int m_nItemsInLine;
    plat::Table *m_pTable; // a view inside this one
};
