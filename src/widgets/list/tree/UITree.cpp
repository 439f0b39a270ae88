/*
 * Shows the nodes of a Tree as table rows, with a folding button indented by level and a label for
 * each column that has a value. The tree keeps the nodes and the selection: cells read them
 * through shownNodes() and selectedNode(), and presses go back to the tree as row numbers. Nothing
 * shows until draw() has set the font size, since rowCount() answers 0 and rebuild() returns
 * before that. rebuild() then lays out the columns, from which both the captions and the cells
 * take their places.
 */
#include "widgets/list/tree/UITree.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "widgets/list/report/UIReportBrowseTableCell.h"
#include "widgets/list/rows/CellText.h"
#include "widgets/list/tree/Tree.h"

#include <cmath>

namespace {

constexpr double Indent = 20; // of each level
constexpr double CaptionIndent = 20;

class UITreeTableViewCell : public UIReportBrowseTableCell
{
public:
    using UIReportBrowseTableCell::UIReportBrowseTableCell;

    plat::Button *expandButton = content->add<plat::Button>();
};

// A node without children loses its button picture only once it has been found empty. Until then
// it looks closed, as opening it may still bring children.
plat::Picture expandPicture(const TreeNode &node)
{
    if (!node.hasChildNodes() && node.isFoundEmpty())
        return {};
    return plat::Bundle::image(node.hasChildNodes() && node.isOpenedStatus() ? "ic_tree_expand" : "ic_tree_collapse");
}

void showText(plat::Label &label, const QString &text, int pixelSize, const Color &colour, const QRectF &place)
{
    label.setFont(plat::systemFont(pixelSize));
    label.setColour(colour.getColor());
    label.setText(text);
    label.setFrame(ListFrame::textFrame(place));
}

} // namespace

UITree::UITree(Tree &tree) : m_tree(tree)
{
    setBackground(Qt::white);
    watchPresses([&tree](int row, Press press) {
        // A long press leaves the selection alone. For the other presses the row is selected
        // first, so the event already meets the new selection.
        if (press != Press::Long)
            tree.selectRow(row);
        tree.doProcessMangerForTouch(press == Press::Tap         ? WidgetEvent::Click
                                     : press == Press::DoubleTap ? WidgetEvent::DoubleClick
                                                                 : WidgetEvent::LongPressed,
                                     row);
    });
    header()->addGesture<plat::Tap>()->onChange = [&tree](const plat::Gesture &) {
        if (VudirERer *form = tree.getDocument())
            form->setSelectedAtom(&tree);
    };
}

void UITree::draw(const QRectF &place, const QFont &font)
{
    // Taken before setFrame(), after which both sizes would be equal. A mere move does not
    // rebuild.
    const bool isResized = place.size() != frame().size();
    if (place != frame())
        setFrame(place);
    follow(attrib());
    // pixelSize() is -1 for a font set in points, and 0 is kept to mean not drawn yet, hence at
    // least 1.
    if (const int size = std::max(1, font.pixelSize()); size != m_nPixelSize || isResized) {
        m_nPixelSize = size;
        rebuild();
    }
}

void UITree::rebuild()
{
    if (m_nPixelSize == 0)
        return;
    const double height = lineHeight(m_nPixelSize, 50);
    // The layout comes first, because the measures and the captions are taken from it.
    m_columns = ColumnLayout(m_tree.getColumnList(), {});
    setMeasures({.headerHeight = height, .rowHeight = height, .contentWidth = m_columns.contentWidth()});
    // makeHeaderColumn() only adds, so without this the old captions would stay below the new
    // ones.
    clearHeaders();
    makeHeaderColumn();
}

// The tree must have changed its shown nodes before this call, since rowCount() and cell() read
// them from there.
void UITree::showFolding(int row, int addedRows)
{
    // With rows of 50 in a view of 400, 8 rows are animated and 9 are reloaded at once.
    if (std::abs(addedRows) * measures().rowHeight > bounds().height()) { // too many to watch
        reload();
    } else {
        for (int i = 1; i <= addedRows; ++i)
            table()->rowAdded(row + i, true);
        // Removes from the bottom up, so the numbers of the rows still to go stay valid: -3 takes
        // row + 3, row + 2, row + 1.
        for (int i = -addedRows; i >= 1; --i)
            table()->rowRemoved(row + i, true);
        // The folded row itself stays, but its button needs the other picture.
        reloadRow(row);
    }
    if (addedRows != 0)
        table()->showRow(row, plat::Table::Middle, true);
}

int UITree::rowCount(plat::Table &)
{
    return m_nPixelSize == 0 ? 0 : int(m_tree.shownNodes().size());
}

plat::Cell *UITree::cell(plat::Table &rows, int row)
{
    const QString kind = QStringLiteral("UITreeTableViewCell");
    auto *cell = static_cast<UITreeTableViewCell *>(rows.used(kind));
    if (!cell) {
        cell = new UITreeTableViewCell(kind);
        // Cells are used again for other rows, so the row is read from the cell at the tap and not
        // captured here.
        cell->expandButton->onTap = [this, cell](plat::Button &) { m_tree.expandButtonTapped(cell->row); };
    }
    const TreeNode &node = *m_tree.shownNodes()[row];
    const double height = measures().rowHeight;
    cell->setBackground(&node == m_tree.selectedNode() ? SelectedColour : QColor(Qt::transparent));
    cell->setPatches({{{0, height - 1, contentWidth(), 1}, LineColour}});
    // Level 1 begins at 20 - 15 = 5 and level 2 at 25. In a row 50 high the button is 40 wide, so
    // at level 1 the text starts at 45.
    const QRectF button(Indent * node.level() - 15, 5, height - 10, height - 10);
    cell->expandButton->setFrame(button);
    cell->expandButton->setBack(expandPicture(node));

    const std::vector<ColumnLayout::Place> &places = m_columns.places();
    // The root item has nothing but a title, which must not stand in a hidden column.
    const bool isTitle = node.dataRow().size() == 1;
    // If column 0 is hidden and column 1 comes first, a title still shows its value 0 there.
    const auto valueAt = [&](const ColumnLayout::Place &place) {
        return isTitle && place.column == places.front().column ? 0 : place.column;
    };
    // A row shorter than the columns gets fewer labels: 2 values in 4 shown columns make 2. Label
    // i then belongs to places[i], which relies on the places standing in column order.
    cell->setLabelCount(std::ranges::count_if(
        places, [&](const ColumnLayout::Place &place) { return valueAt(place) < node.dataRow().size(); }));
    for (size_t i = 0; i < cell->labels().size(); ++i) {
        const BrowseAtom &column = *m_tree.findBrowseAtomWithID(places[i].column);
        plat::Label &label = *cell->labels()[i];
        showText(label, CellText::getTextBydataType(m_tree.shownValue(node, valueAt(places[i])), column), m_nPixelSize,
                 attrib().getColorFore(), placeOf(places[i], std::floor(button.right())));
        label.setAlign((i == 0 ? Qt::AlignLeft : column.alignment()) | Qt::AlignVCenter);
    }
    return cell;
}

const BrowseAttrib &UITree::attrib() const
{
    // Not tested for null; the constructor requires a tree that has its record.
    return *m_tree.getAttrib<BrowseAttrib>();
}

// The first column begins behind the indent, and the last one reaches to the edge.
QRectF UITree::placeOf(const ColumnLayout::Place &column, double indent) const
{
    QRectF place = column.frame(measures().rowHeight);
    if (column.column == m_columns.places().back().column)
        place.setRight(std::max(place.right(), contentWidth()));
    // A deep indent stops at the right edge of the column, so the width can shrink to 0 but not
    // below: for a column ending at 100, an indent of 125 gives 100.
    if (column.column == m_columns.places().front().column)
        place.setLeft(std::min(indent, place.right()));
    return place;
}

void UITree::makeHeaderColumn()
{
    header()->setBackground(attrib().headerBackgroundColor().getColor());
    const int size = attrib().headerFont() ? attrib().headerFont()->toQFont().pixelSize() : m_nPixelSize;
    for (const ColumnLayout::Place &place : m_columns.places()) {
        const BrowseAtom &column = *m_tree.findBrowseAtomWithID(place.column);
        // Added before the title, so that the text lies above the picture. The picture fills the
        // caption without an indent.
        header()->add<plat::ImageView>(placeOf(place, 0), headerPicture(BrowseAtom::Unsorted));
        auto *title = header()->add<plat::Label>();
        showText(*title, column.label(), size, attrib().headerFontColor(), placeOf(place, CaptionIndent));
        title->setAlign((place.left == 0 ? Qt::AlignLeft : column.alignment()) | Qt::AlignVCenter);
    }
}
