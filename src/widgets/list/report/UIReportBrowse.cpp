#include "widgets/list/report/UIReportBrowse.h"

#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Tap.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/report/UIReportBrowseTableCell.h"
#include "widgets/list/rows/CellText.h"

namespace {

QRectF checkFrame(double height)
{
    return {6, height / 2 - 10, 20, 20};
}

plat::Button *addCheckBox(plat::View *parent)
{
    auto *box = parent->add<plat::Button>();
    box->setBack(ListFrame::checkPicture(false));
    box->setBack(ListFrame::checkPicture(true), plat::Button::Selected);
    return box;
}

} // namespace

UIReportBrowse::UIReportBrowse(const Browse &list, UIReportBrowseDelegate &delegate)
    : m_list(list), m_delegate(delegate)
{
    watchPresses([this](int row, Press press) {
        if (const int dataRow = m_list.shownRows().dataRow(row); dataRow >= 0)
            m_delegate.onRowPress(dataRow, press);
    });
    watchHeader(header());
    watchHeader(fixedHeader());
}

void UIReportBrowse::reloadTableView()
{
    m_builtWidth.reset();
    relayout();
    reload();
}

void UIReportBrowse::repaintRows()
{
    if (!m_builtWidth)
        return; // all rows are built anew at the next layout
    m_style = RowStyle(m_list, m_design.rowFont, m_design.hasStripes);
    for (const plat::Table *rows : {table(), fixedTable()}) {
        for (int row : rows->visibleRows())
            fillCell(*static_cast<UIReportBrowseTableCell *>(rows->cellAt(row)), row, rows == fixedTable());
    }
}

void UIReportBrowse::setHeaderChecked(bool isChecked)
{
    if (m_pHeaderBox)
        m_pHeaderBox->setSelected(isChecked);
}

void UIReportBrowse::layout()
{
    if (m_builtWidth != bounds().width())
        rebuild();
    ListFrame::layout();
}

int UIReportBrowse::rowCount(plat::Table &)
{
    return m_delegate.showsRows() ? m_list.shownRows().count() : 0;
}

plat::Cell *UIReportBrowse::cell(plat::Table &rows, int row)
{
    const bool isFixed = &rows == fixedTable();
    const QString kind =
        isFixed ? QStringLiteral("UIReportBrowseFixedTableCell") : QStringLiteral("UIReportBrowseTableCell");
    auto *cell = static_cast<UIReportBrowseTableCell *>(rows.used(kind));
    if (!cell)
        cell = new UIReportBrowseTableCell(kind);
    fillCell(*cell, row, isFixed);
    if (!isFixed && row >= rowCount(rows) - 1)
        m_delegate.onLastRowBuilt();
    return cell;
}

void UIReportBrowse::fillCell(UIReportBrowseTableCell &cell, int row, bool isFixed)
{
    const RowMarks &marks = m_list.marks();
    const int dataRow = m_list.shownRows().dataRow(row);
    const RowStyle::Style style = m_style.getBrowseTableCellStyle(m_list.shownRows(), row);
    cell.setBackground(marks.has(RowMarks::Selected, dataRow) ? SelectedColour : style.back);
    fillCheckBox(cell, isFixed == (m_columns.fixedWidth() > 0) ? dataRow : -1);

    cell.setLabelCount(std::ranges::count(m_columns.places(), isFixed, &ColumnLayout::Place::isFixed));
    auto nextLabel = cell.labels().begin();
    QList<UIReportBrowseTableCell::Patch> backs, lines;
    for (const ColumnLayout::Place &place : m_columns.places()) {
        if (place.isFixed != isFixed)
            continue;
        const auto colour = [&](RowMarks::Part part) {
            return dataRow < 0 ? std::nullopt : marks.colour(dataRow, place.column, part);
        };
        const QRectF frame = place.frame(m_design.itemLine);
        const std::optional<Color> textColour = colour(RowMarks::Text);
        plat::Label &label = **nextLabel++;
        label.setFrame(textFrame(frame));
        label.setFont(style.font);
        label.setColour(textColour ? textColour->getColor() : style.text);
        fillLabel(label, row, place.column);
        if (const std::optional<Color> back = colour(RowMarks::Back))
            backs.append({frame, back->getColor()});
        if (m_design.hasColumnLines) // inside the column, so that the last fixed one has a line too
            lines.append({{frame.right() - 1, frame.top(), 1, frame.height()}, LineColour});
    }
    if (m_design.hasRowLines)
        lines.append({{0, measures().rowHeight - 1, isFixed ? m_columns.fixedWidth() : contentWidth(), 1}, LineColour});
    cell.setPatches(backs + lines);
}

void UIReportBrowse::fillLabel(plat::Label &label, int row, int column)
{
    const BrowseAtom &atom = *m_list.findBrowseAtomWithID(column);
    label.setAlign(atom.alignment() | Qt::AlignVCenter);
    label.setText(CellText::getTextBydataType(m_list.shownRows().unrepeatedValue(row, column), atom));
}

void UIReportBrowse::rebuild()
{
    m_builtWidth = bounds().width();
    const auto *attrib = m_list.getAttrib<BrowseAttrib>();
    if (!attrib)
        return;
    m_design = m_delegate.design();
    m_style = RowStyle(m_list, m_design.rowFont, m_design.hasStripes);
    m_columns = ColumnLayout(m_list.getColumnList(), {.width = bounds().width(),
                                                      .indent = attrib->isCheckBoxes() ? m_design.checkWidth : 0,
                                                      .indentsAllLines = !m_design.boxesInFirstLine,
                                                      .fixedColumns = m_design.fixedColumns,
                                                      .wraps = m_design.wraps});
    setMeasures({.headerHeight = m_design.headerLine * m_columns.lineCount(),
                 .rowHeight = m_design.itemLine * m_columns.lineCount(),
                 .contentWidth = m_columns.contentWidth(),
                 .fixedWidth = m_columns.fixedWidth()});
    clearHeaders();
    if (measures().headerHeight > 0)
        makeHeader();
}

void UIReportBrowse::makeHeader()
{
    const BrowseAttrib &attrib = *m_list.getAttrib<BrowseAttrib>();
    header()->setBackground(m_design.headerBack);
    fixedHeader()->setBackground(attrib.headerBackgroundColor().getColor());
    if (attrib.isCheckBoxes() && m_design.hasHeaderBox) {
        m_pHeaderBox = addCheckBox(m_columns.fixedWidth() > 0 ? fixedHeader() : header());
        m_pHeaderBox->setFrame(checkFrame(m_design.boxesInFirstLine ? m_design.headerLine : measures().headerHeight));
        m_pHeaderBox->setSelected(m_list.marks().isHeaderChecked());
        m_pHeaderBox->onTap = [this](plat::Button &) { m_delegate.checkButtonHeaderTapped(); };
    }
    for (const ColumnLayout::Place &place : m_columns.places()) {
        const BrowseAtom &column = *m_list.findBrowseAtomWithID(place.column);
        const QRectF frame = place.frame(m_design.headerLine);
        plat::View *titles = place.isFixed ? fixedHeader() : header();
        titles->add<plat::ImageView>(frame, headerPicture(column.sortOrder()));
        auto *title = titles->add<plat::Label>(textFrame(frame), column.label());
        title->setFont(m_design.headerFont);
        title->setColour(attrib.headerFontColor().getColor());
        title->setAlign(column.alignment() | Qt::AlignVCenter);
    }
}

void UIReportBrowse::watchHeader(plat::View *titles)
{
    titles->addGesture<plat::Tap>()->onChange = [this, titles](const plat::Gesture &tap) {
        const int column = m_columns.columnAt(tap.at(titles), m_design.headerLine);
        if (m_design.titlesTakeTouches && column >= 0)
            m_delegate.onHeaderTap(column);
    };
    titles->addGesture<plat::LongPress>()->onChange = [this](const plat::Gesture &press) {
        if (m_design.titlesTakeTouches && press.phase == plat::Gesture::Began)
            onHeaderLongPress();
    };
}

void UIReportBrowse::onHeaderLongPress()
{
    const auto answered = [view = QPointer(this)](int button, const QString &) {
        const bool isWordWrap = button == 0;
        VxLog::debug(QStringLiteral("buttonIndex : %1").arg(isWordWrap ? 0 : -1));
        if (isWordWrap && view && !plat::isRemoved(*view))
            view->m_delegate.doLineBreak();
    };
    plat::show({.title = plat::Bundle::text("Search Report"),
                .buttons = {plat::Bundle::text("Word Wrap"), plat::Bundle::text("Cancel")},
                .sheet = true,
                .anchor = this,
                .answered = answered});
}

// A data row of -1 gets no box.
void UIReportBrowse::fillCheckBox(UIReportBrowseTableCell &cell, int dataRow)
{
    const auto *attrib = m_list.getAttrib<BrowseAttrib>();
    const bool isShown = dataRow >= 0 && attrib && attrib->isCheckBoxes();
    if (isShown && !cell.checkBox)
        cell.checkBox = addCheckBox(cell.content);
    if (!cell.checkBox)
        return;
    cell.checkBox->setHidden(!isShown);
    cell.checkBox->setFrame(checkFrame(m_design.boxesInFirstLine ? m_design.itemLine : measures().rowHeight));
    cell.checkBox->setSelected(m_list.marks().has(RowMarks::Checked, dataRow));
    cell.checkBox->onTap = [this, dataRow](plat::Button &) { m_delegate.checkButtonTapped(dataRow); };
}
