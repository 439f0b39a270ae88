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
constexpr double CaptionGap = 20;

class UITreeTableViewCell : public UIReportBrowseTableCell
{
public:
    using UIReportBrowseTableCell::UIReportBrowseTableCell;

    plat::Button *expandButton = content->add<plat::Button>();
};

plat::Picture expandPicture(const TreeNode &node)
{
    if (!node.hasChildNodes() && node.isFoundEmpty())
        return {};
    return plat::Bundle::image(node.hasChildNodes() && node.isOpenedStatus() ? "ic_tree_expand" : "ic_tree_collapse");
}

// Answers the label's frame, which is as wide as the text.
QRectF showText(plat::Label &label, const QString &text, int pixelSize, const Color &colour, double left, double height)
{
    label.setFont(plat::systemFont(pixelSize));
    label.setColour(colour.getColor());
    label.setText(text);
    const double width = text.isEmpty() ? 0 : std::ceil(label.textSize().width()) + ListFrame::TextInset;
    label.setFrame({left + ListFrame::TextInset, 0, width, height});
    return {left, 0, width + ListFrame::TextInset, height};
}

} // namespace

UITree::UITree(Tree &tree) : m_tree(tree)
{
    setBackground(Qt::white);
    watchPresses([&tree](int row, Press press) {
        const CAtom::Stay stay(&tree);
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
    if (place != frame())
        setFrame(place);
    follow(attrib());
    if (const int size = std::max(1, font.pixelSize()); size != m_nPixelSize) {
        m_nPixelSize = size;
        rebuild();
    }
}

void UITree::rebuild()
{
    if (m_nPixelSize == 0)
        return;
    const double height = lineHeight(m_nPixelSize, 50);
    setMeasures({.headerHeight = height, .rowHeight = height, .contentWidth = getWidth()});
    clearHeaders();
    makeHeaderColumn();
}

void UITree::showFolding(int row, int addedRows)
{
    if (std::abs(addedRows) * measures().rowHeight > bounds().height()) { // too many to watch
        reload();
    } else {
        for (int i = 1; i <= addedRows; ++i)
            table()->rowAdded(row + i, true);
        for (int i = -addedRows; i >= 1; --i)
            table()->rowRemoved(row + i, true);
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
        cell->expandButton->onTap = [this, cell](plat::Button &) { m_tree.expandButtonTapped(cell->row); };
    }
    const TreeNode &node = *m_tree.shownNodes()[row];
    const double height = measures().rowHeight;
    cell->setBackground(&node == m_tree.selectedNode() ? SelectedColour : QColor(Qt::transparent));
    cell->setPatches({{{0, height - 1, contentWidth(), 1}, LineColour}});
    const QRectF button(Indent * node.level() - 15, 5, height - 10, height - 10);
    cell->expandButton->setFrame(button);
    cell->expandButton->setBack(expandPicture(node));

    QStringList texts;
    for (int i = 0; i < m_tree.columnCount() && i < node.dataRow().size(); ++i) {
        if (const BrowseAtom &column = *m_tree.findBrowseAtomWithID(i); column.isShown())
            texts.append(CellText::getTextBydataType(node.dataRow()[i], column));
    }
    cell->setLabelCount(texts.size());
    double right = 0;
    for (qsizetype i = 0; i < texts.size(); ++i) { // each keeps the distance that the first has from the edge
        const double left = std::floor(right + button.right());
        right = showText(*cell->labels()[i], texts[i], m_nPixelSize, attrib().getColorFore(), left, height).right();
    }
    return cell;
}

const BrowseAttrib &UITree::attrib() const
{
    return *m_tree.getAttrib<BrowseAttrib>();
}

double UITree::getWidth() const
{
    double width = 0;
    for (const auto &column : m_tree.getColumnList())
        width += column->isShown() && !column->isParent() ? column->width() : 0;
    return width;
}

void UITree::makeHeaderColumn()
{
    header()->setBackground(attrib().headerBackgroundColor().getColor());
    const int size = attrib().headerFont() ? attrib().headerFont()->toQFont().pixelSize() : m_nPixelSize;
    double left = CaptionGap;
    for (const auto &column : m_tree.getColumnList()) {
        if (!column->isShown())
            continue;
        auto *edge = header()->add<plat::ImageView>(QRectF(), headerPicture(BrowseAtom::Unsorted));
        edge->setFrame(showText(*header()->add<plat::Label>(), column->label(), size, attrib().headerFontColor(), left,
                                measures().headerHeight));
        left = edge->frame().right() + CaptionGap;
    }
}
