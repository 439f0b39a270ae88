/*
 * Shows a grid as a table of fixed columns beside a scrolling one, with a single text box laid
 * over the cell being edited. The constructor works out the column places once, and the header,
 * rows, taps and text box take their geometry from them. A tap on a text goes through onTextTap(),
 * which selects and then begins the edit; when the box is left, onEditingDidEnd() stores the text.
 * Spots hold view rows, while marks, checks and edited values go by data rows, so the row is
 * converted before those are used.
 */
#include "widgets/list/grid/UIDBGridExAtom.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Handler.h"
#include "platform/touch/Tap.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/DBGridExAttrib.h"
#include "widgets/list/grid/GridTableViewCell.h"

namespace {

constexpr int DefaultWidth = 75;
constexpr double SortArrowWidth = 30;
constexpr double CheckBoxSize = 25;

enum class CellKind { Text, CheckBox, Empty };

// The data type is tested first, so an image column stays empty even if its kind is that of a
// check box.
CellKind kindOf(const BrowseAtom &column)
{
    constexpr int checkColumn = 2;
    if (column.dataType() == u"image")
        return CellKind::Empty;
    return column.ColumnKind() == checkColumn ? CellKind::CheckBox : CellKind::Text;
}

// Centres the box, dropping fractions of the offset: in a cell 75 wide and 40 high it stands 25
// from the left and 7 from the top.
QRectF checkFrame(const QRectF &cell)
{
    return {cell.x() + int((cell.width() - CheckBoxSize) / 2), cell.y() + int((cell.height() - CheckBoxSize) / 2),
            CheckBoxSize, CheckBoxSize};
}

// The strip lies inside the frame, so it does not reach into the next column.
QRectF rightEdge(const QRectF &frame)
{
    return {frame.right() - 1, frame.top(), 1, frame.height()};
}

} // namespace

// The header font falls back on m_font, which therefore has to be declared, and so initialised,
// before it.
UIDBGridExAtom::UIDBGridExAtom(DBGridEx &grid)
    : m_grid(grid),
      m_attrib(*grid.getAttrib<DBGridExAttrib>()),
      m_font(grid.getFont()),
      m_headerFont(m_attrib.headerFont() ? m_attrib.headerFont()->toQFont() : m_font),
      m_pEditor(table()->add<plat::TextBox>())
{
    // A column without a usable width gets one in the grid's own column object. This has to come
    // before the layout below, which reads ColumnWidth() and would otherwise give the column no
    // room.
    for (const auto &column : grid.getColumnList()) {
        if (column->ColumnWidth() < 1)
            column->setColumnWidth(DefaultWidth);
    }
    m_columns = ColumnLayout(grid.getColumnList(),
                             {.fixedColumns = m_attrib.fixedColumn(), .widthOf = &BrowseAtom::ColumnWidth});
    // With a hidden header the height stays 0, which gives the header no room and makes
    // makeHeader() build no rows.
    if (!m_attrib.headerHidden())
        m_nHeaderRowHeight = std::max(0.0, lineHeight(m_headerFont.pixelSize(), m_attrib.rowHeight()));
    setMeasures({.headerHeight = m_nHeaderRowHeight * grid.headerCells().rowCount(),
                 .rowHeight = lineHeight(m_font.pixelSize(), m_attrib.rowHeight()),
                 .contentWidth = m_columns.contentWidth(),
                 .fixedWidth = m_columns.fixedWidth()});
    setBackground(Qt::white);

    m_pEditor->setHidden(true);
    m_pEditor->setDepth(1); // above rows that come later
    m_pEditor->setClearButton(true);
    m_pEditor->setPadding({TextInset, 0, TextInset, 0});
    m_pEditor->onEnd = [this] { onEditingDidEnd(); };
    m_calls.hear("nextKey", [this](const QVariantMap &) { editNext(); });
    auto *tapInText = m_pEditor->addGesture<plat::Tap>(); // the tap also moves the caret
    tapInText->cancelsTouches = false;
    tapInText->onChange = [this](const plat::Gesture &) {
        if (m_edited.row >= 0)
            onTextTap(m_edited);
    };
    for (plat::View *titles : {header(), fixedHeader()}) {
        titles->setBackground(m_attrib.headerBackgroundColor().getColor());
        titles->addGesture<plat::Tap>()->onChange = [=, this](const plat::Gesture &tap) {
            onHeaderTap(tap.at(titles));
        };
    }
    for (plat::Table *rows : {table(), fixedTable()})
        rows->addGesture<plat::Tap>()->onChange = [=, this](const plat::Gesture &tap) {
            onRowTap(*rows, tap.at(rows));
        };
}

void UIDBGridExAtom::draw()
{
    setBorder(m_attrib.getBorderStyle() == 0 ? 0 : 1, Qt::black);
    table()->takesTouches = fixedTable()->takesTouches = !m_attrib.isDisabled();
}

// The higher count tells an onTextTap() that is still running that its spot may now mean another
// cell. The selection goes before the reload so that no new row is painted as selected.
void UIDBGridExAtom::restart()
{
    ++m_nRestarts;
    m_selectedCell = {};
    m_nSelectedColumn = -1;
    table()->setOffset({0, 0});
    refreshHeaderColumn();
    reload();
}

void UIDBGridExAtom::refreshHeaderColumn()
{
    // An empty optional differs from any width, so the next layout() makes the header again even
    // if the content width is the same.
    m_headerWidth.reset();
    relayout();
}

// Refills the visible cells in place, without a reload. Fixed cells are left out because their
// background does not depend on the selection and no text there is edited.
void UIDBGridExAtom::repaintRows()
{
    for (int row : table()->visibleRows())
        fillCell(*static_cast<GridTableViewCell *>(table()->cellAt(row)), row, false);
}

void UIDBGridExAtom::endEdit()
{
    m_pEditor->leave();
}

// The base class lays out first, as the content width compared here may depend on it. On the first
// pass m_headerWidth is empty, so the header is made then too.
void UIDBGridExAtom::layout()
{
    ListFrame::layout();
    if (m_headerWidth != contentWidth()) {
        makeHeader();
        reload(); // the lines of the rows are as long as the header
    }
}

int UIDBGridExAtom::rowCount(plat::Table &)
{
    return m_grid.shownRowCount();
}

// The two tables use separate kinds, so a used cell comes back to the part it was filled for. The
// cast holds because cells of both kinds are created here as GridTableViewCell.
plat::Cell *UIDBGridExAtom::cell(plat::Table &rows, int row)
{
    const bool isFixed = &rows == fixedTable();
    const QString kind = isFixed ? QStringLiteral("UIDBGridExFixedTableCell") : QStringLiteral("GridTableViewCell");
    auto *cell = static_cast<GridTableViewCell *>(rows.used(kind));
    if (!cell)
        cell = new GridTableViewCell(kind);
    fillCell(*cell, row, isFixed);
    return cell;
}

void UIDBGridExAtom::scrolled(plat::ScrollView &view)
{
    ListFrame::scrolled(view);
    // A box scrolled wholly out of sight ends the edit and keeps its text; one that is still
    // partly visible stays open.
    if (m_edited.row >= 0 && !table()->bounds().intersects(m_pEditor->frame()))
        endEdit();
}

// The header

void UIDBGridExAtom::makeHeader()
{
    m_headerWidth = contentWidth();
    clearHeaders();
    for (int row = 0; m_nHeaderRowHeight > 0 && row < m_grid.headerCells().rowCount(); ++row)
        makeHeaderRow(row);
}

void UIDBGridExAtom::makeHeaderRow(int row)
{
    const QColor lineColour = m_attrib.colorGridLine().getColor();
    for (const GridHeader::Title &title : m_grid.headerCells().titles(row, m_grid.getColumnList())) {
        const BrowseAtom &column = *m_grid.findBrowseAtomWithID(title.column);
        if (!column.isShown())
            continue;
        const QRectF frame = spanFrame(title.column, title.lastColumn, row);
        const auto drawInto = [&](plat::View *titles) {
            // The right side of the text gives way to the sort arrow, so that a long title does
            // not run under it.
            const double arrow = m_attrib.sortEnable() ? SortArrowWidth - TextInset : 0;
            auto *label = titles->add<plat::Label>(textFrame(frame.adjusted(0, 0, -arrow, 0)), title.text);
            label->setFont(m_headerFont);
            label->setColour(m_attrib.headerFontColor().getColor());
            label->setAlign(title.alignment | Qt::AlignVCenter);
            if (!title.isMerged)
                titles->add(rightEdge(frame))->setBackground(lineColour);
            if (m_attrib.sortEnable())
                titles->add<plat::ImageView>(frame, headerPicture(column.sortOrder()));
        };
        // An area may begin above the fixed columns and end above the others.
        if (frame.left() < m_columns.fixedWidth())
            drawInto(fixedHeader());
        // With fixed columns 100 wide, a title from 50 to 200 is drawn into both headers, while
        // one that ends at exactly 100 is drawn only into the fixed one.
        if (frame.right() > m_columns.fixedWidth())
            drawInto(header());
    }
    for (plat::View *titles : {header(), fixedHeader()})
        titles->add(QRectF(0, (row + 1) * m_nHeaderRowHeight - 1, contentWidth(), 1))->setBackground(lineColour);
}

// The place of a header cell over those of its columns that are shown.
QRectF UIDBGridExAtom::spanFrame(int column, int lastColumn, int headerRow) const
{
    QRectF frame;
    // Places stand in ascending column order, which the binary search needs. Hidden columns have
    // no place and add nothing: widths of 75 and 50 around a hidden column give a frame 125 wide.
    // If no column of the span is shown, the frame is empty and contains no point.
    auto place = std::ranges::lower_bound(m_columns.places(), column, {}, &ColumnLayout::Place::column);
    for (; place != m_columns.places().end() && place->column <= lastColumn; ++place)
        frame |= place->frame(m_nHeaderRowHeight);
    return frame.translated(0, headerRow * m_nHeaderRowHeight);
}

// The rows

void UIDBGridExAtom::fillCell(GridTableViewCell &cell, int row, bool isFixed)
{
    const double height = measures().rowHeight;
    // A view row may stand for no data row, in which case this is negative and the row gets no
    // check boxes.
    const int dataRow = m_grid.shownRows().dataRow(row);
    const int lineType = m_attrib.cellLine();
    const QColor lineColour = m_attrib.colorGridLine().getColor();
    // One label for each place of this part, counted by the same test as in the loop below, keeps
    // nextLabel from running past the end.
    cell.setLabelCount(std::ranges::count(m_columns.places(), isFixed, &ColumnLayout::Place::isFixed));
    auto nextLabel = cell.labels().begin();
    QList<GridTableViewCell::Patch> patches;
    QList<GridTableViewCell::Image> images;
    for (const ColumnLayout::Place &place : m_columns.places()) {
        if (place.isFixed != isFixed)
            continue;
        const BrowseAtom &column = *m_grid.findBrowseAtomWithID(place.column);
        const Spot spot{row, place.column};
        const QRectF frame = place.frame(height);
        const CellKind kind = kindOf(column);
        const bool hasBox = kind == CellKind::CheckBox && dataRow >= 0;
        plat::Label &label = **nextLabel++;
        label.setFrame(textFrame(frame));
        label.setFont(m_font);
        label.setColour(m_attrib.getColorFore().getColor());
        label.setAlign(column.alignment() | Qt::AlignVCenter);
        // The cell under the text box stays blank, or its stored text would show together with the
        // one being typed.
        label.setText(hasBox || kind == CellKind::Empty || spot == m_edited ? "" : m_grid.shownText(row, place.column));
        if (hasBox)
            images.append({checkFrame(frame), m_grid.isChecked(dataRow, place.column)
                                                  ? GridTableViewCell::Image::Checked
                                                  : GridTableViewCell::Image::Unchecked});
        patches.append({frame, backColour(spot, isFixed)});
        if (isFixed)
            patches.append({rightEdge(frame), lineColour});
        else if (lineType == DBGridExAttrib::VerticalLines || lineType == DBGridExAttrib::BothLines)
            patches.append({rightEdge(frame), LineColour});
    }
    // A single edge picture spans the whole fixed part instead of one for each column.
    if (isFixed)
        images.append({{0, 0, m_columns.fixedWidth(), height}, GridTableViewCell::Image::Edge});
    if (isFixed || lineType == DBGridExAttrib::HorizontalLines || lineType == DBGridExAttrib::BothLines)
        patches.append({{0, height - 1, isFixed ? m_columns.fixedWidth() : contentWidth(), 1}, lineColour});
    cell.setPatches(patches);
    cell.setImages(images);
}

QColor UIDBGridExAtom::backColour(Spot spot, bool isFixed) const
{
    if (isFixed)
        return m_attrib.headerBackgroundColor().getColor();
    // The unset values are -1 and match no real cell or column. Row marks are kept by data row,
    // hence the conversion.
    const bool isSelected = spot == m_selectedCell || spot.column == m_nSelectedColumn ||
                            m_grid.marks().has(RowMarks::Selected, m_grid.shownRows().dataRow(spot.row));
    return isSelected ? SelectedColour : m_attrib.colorCellBgColor().getColor();
}

// Taps

void UIDBGridExAtom::onHeaderTap(QPointF point)
{
    // The spans are worked out again just as makeHeaderRow() does, so a tap anywhere on a merged
    // title counts for its first column. Returning at once means that nothing here is used after
    // the grid's handler has run.
    for (int row = 0; row < m_grid.headerCells().rowCount(); ++row) {
        for (const GridHeader::Title &title : m_grid.headerCells().titles(row, m_grid.getColumnList())) {
            if (spanFrame(title.column, title.lastColumn, row).contains(point))
                return m_grid.onHeaderTap(title.column);
        }
    }
}

// A tap that no text and no check box takes selects the row.
void UIDBGridExAtom::onRowTap(plat::Table &rows, QPointF point)
{
    const int row = rows.rowAt(point);
    const int dataRow = m_grid.shownRows().dataRow(row);
    if (dataRow < 0 || row >= rowCount(rows))
        return;
    const double height = measures().rowHeight;
    // Places are relative to the top of a row, so half the row height serves as y and only x
    // decides the column.
    const int index = m_columns.columnAt({point.x(), height / 2}, height);
    const BrowseAtom *column = m_grid.findBrowseAtomWithID(index);
    // In a read-only grid, or beside the columns, the kind is Empty and the tap selects the row.
    const CellKind kind = column && !m_attrib.readOnly() ? kindOf(*column) : CellKind::Empty;
    // What was typed is stored before the tap changes anything else.
    endEdit();
    if (kind == CellKind::CheckBox) {
        m_grid.toggleCheck(dataRow, index);
        reloadRow(row);
    } else if (kind == CellKind::Text && &rows == table()) {
        onTextTap({row, index});
    } else {
        m_grid.didSelectRow(dataRow);
    }
}

// Selects as the record asks, then edits. Taking the focus and selecting a row can run handlers
// that remove this view or bring other rows, so stillStands() is asked before members are used
// again. It captures the view as a QPointer and compares the restart count, since after a restart
// the same spot may be another cell.
void UIDBGridExAtom::onTextTap(Spot spot)
{
    const auto stillStands = [view = QPointer(this), restarts = m_nRestarts] {
        return view && !plat::isRemoved(*view) && view->m_nRestarts == restarts && !view->m_grid.hasLeft();
    };
    m_grid.takeFocus();
    if (!stillStands())
        return;
    switch (m_attrib.selectType()) {
    case DBGridExAttrib::SelectsCell:
        // A second tap on the selected cell unselects it, whereas a column stays selected.
        m_selectedCell = spot == m_selectedCell ? Spot() : spot;
        break;
    case DBGridExAttrib::SelectsRow:
        m_grid.didSelectRow(m_grid.shownRows().dataRow(spot.row));
        break;
    case DBGridExAttrib::SelectsColumn:
        m_nSelectedColumn = spot.column;
        break;
    }
    if (stillStands())
        m_grid.takeFocus(); // a handler may have given the focus away
    if (!stillStands())
        return;
    // If the cell is already being edited, only the new selection needs painting; beginning again
    // would replace the typed text with the stored one.
    if (spot == m_edited)
        repaintRows();
    else
        beginEdit(spot);
}

// The column must be a shown one, because its place is used without a test for the end. The
// previous edit must have ended, since the one box is moved and its text replaced.
void UIDBGridExAtom::beginEdit(Spot spot)
{
    const double height = measures().rowHeight;
    const auto place = std::ranges::find(m_columns.places(), spot.column, &ColumnLayout::Place::column);
    m_edited = spot;
    // The box lies in the table's content and scrolls with it: for view row 3 at a row height of
    // 40 its top is at 120.
    m_pEditor->setFrame(place->frame(height).translated(0, spot.row * height));
    m_pEditor->setFont(m_font);
    m_pEditor->setColour(m_attrib.getColorFore().getColor());
    m_pEditor->setAlign(m_grid.findBrowseAtomWithID(spot.column)->alignment() | Qt::AlignVCenter);
    m_pEditor->setText(m_grid.editText(m_grid.shownRows().dataRow(spot.row), spot.column));
    m_pEditor->setHidden(false);
    m_pEditor->toFront();
    const QPointer view(this);
    const bool hasBegun = m_pEditor->focus(); // a box that loses the focus may raise events
    if (!view || plat::isRemoved(*this))
        return;
    // The box's bottom edge is converted to this view's coordinates before the grid makes room for
    // the keyboard. If the focus was refused, the spot is cleared so that the cell shows its text
    // again.
    if (hasBegun) {
        m_grid.keepAboveKeyboard(table()->map(m_pEditor->frame().bottomLeft(), this).y());
    } else {
        m_edited = {};
        m_pEditor->setHidden(true);
    }
    repaintRows();
}

void UIDBGridExAtom::editNext()
{
    if (m_edited.row < 0)
        return;
    Spot next = m_edited;
    auto place = std::ranges::find(m_columns.places(), next.column, &ColumnLayout::Place::column);
    // Walks on to the next cell that is a text, is not fixed and has a data row. With column 0
    // fixed, 1 a text and 2 a check box, the step from row 0, column 1 passes 2, then column 0 of
    // row 1, and stops at row 1, column 1. It ends at the row count at the latest.
    do {
        if (++place == m_columns.places().end()) {
            place = m_columns.places().begin();
            ++next.row;
        }
        next.column = place->column;
    } while (next.row < m_grid.shownRowCount() &&
             (place->isFixed || kindOf(*m_grid.findBrowseAtomWithID(next.column)) != CellKind::Text ||
              m_grid.shownRows().dataRow(next.row) < 0));
    // Past the last text the edit still ends and its text is kept, but no other begins.
    endEdit();
    if (next.row >= m_grid.shownRowCount())
        return;
    // Scrolling comes before the new edit, because scrolled() would end an edit whose box is out
    // of sight.
    showCell(place->frame(measures().rowHeight).translated(0, next.row * measures().rowHeight));
    // The handlers run by onTextTap() may delete the view and the box with it.
    const QPointer editor(m_pEditor);
    onTextTap(next);
    if (editor)
        editor->selectLine();
}

void UIDBGridExAtom::onEditingDidEnd()
{
    // The spot is cleared before the text is stored, so whatever the grid does in response finds
    // no edit under way, and the reload below shows the cell's text again.
    const Spot spot = std::exchange(m_edited, {});
    m_pEditor->setHidden(true);
    if (const int dataRow = m_grid.shownRows().dataRow(spot.row); dataRow >= 0)
        m_grid.setTypedText(dataRow, spot.column, m_pEditor->text());
    m_grid.keepAboveKeyboard(std::nullopt);
    reloadRow(spot.row);
}
