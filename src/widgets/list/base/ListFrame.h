#pragma once

#include "platform/drawing/Picture.h"
#include "platform/scroll/Table.h"
#include "widgets/list/base/BrowseAtom.h"

class LandAttrib;

// The base of the views of lists: a header over a table, which scroll sideways together, and columns at the left that
// only scroll up and down. A subclass puts its titles into the headers, and answers rowCount() and cell() for both
// tables. The widget makes it with makeControl(). All rows here are view rows.
class ListFrame : public plat::View, public plat::TableOwner
{
public:
    struct Measures
    {
        double headerHeight = 0; // 0: no header
        double rowHeight = 44;
        double contentWidth = 0; // of all columns, the fixed ones too; the content gets at least the frame's width
        double fixedWidth = 0;   // 0: no fixed columns
    };
    enum class Press { Tap, DoubleTap, Long };

    static constexpr QColor SelectedColour{225, 230, 232};
    static constexpr QColor LineColour{230, 230, 230};
    static constexpr double TextInset = 4;

    ListFrame();
    ~ListFrame() override;

    // The height of a line with a text of that size, made higher by a share.
    static double lineHeight(int pixelSize, int extraPercent);
    static QRectF textFrame(const QRectF &cell); // without the insets
    // The picture lies above the title, and holds only an edge and the arrow.
    static plat::Picture headerPicture(BrowseAtom::SortOrder order);
    static plat::Picture checkPicture(bool isChecked);

    const Measures &measures() const { return m_measures; }
    void setMeasures(const Measures &measures); // reloads the rows
    double contentWidth() const;
    void follow(const LandAttrib &attrib); // border, background, whether the rows take touches; for drawItem()

    plat::View *header() const { return m_pHeader; } // as wide as the content
    plat::View *fixedHeader() const { return m_pFixedHeader; }
    plat::Table *table() const { return m_pTable; }
    plat::Table *fixedTable() const { return m_pFixedTable; } // lies over the left part of table()
    void clearHeaders();
    void reload(); // at the next layout; the rows stay where they are scrolled to
    void reloadRow(int row);
    void showCell(const QRectF &cell); // a place in the table

    // Tells of presses on rows from now on: of a tap when no second one follows, of a long press when it begins.
    void watchPresses(const std::function<void(int row, Press press)> &onPress);

    void layout() override;
    double rowHeight(plat::Table &, int) override { return m_measures.rowHeight; }
    void scrolled(plat::ScrollView &view) override;

private:
    bool hasFixedColumns() const { return m_measures.fixedWidth > 0; }
    void placeScrollBar();

    Measures m_measures;
    // All belong to this view.
    plat::ScrollView *m_pHeaderStrip;
    plat::View *m_pHeader;
    plat::ScrollView *m_pBody;
    plat::Table *m_pTable;
    plat::View *m_pFixedHeader;
    plat::Table *m_pFixedTable;
};
