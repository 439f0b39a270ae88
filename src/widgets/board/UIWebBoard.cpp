/*
 * Shows the rows of a board as a report table, with pictures and indented replies in its cells, or
 * as a gallery below the header. The constructor settles which: once m_pGallery is set, the table
 * reports no rows and the content height comes from the gallery. layout() renews m_bHasPictures
 * before the base class lays out, and pictureColumn() rests on that flag, so the cell methods
 * agree on the picture column until the next layout.
 */
#include "widgets/board/UIWebBoard.h"

#include "foundation/text/StringLib.h"
#include "platform/controls/Label.h"
#include "widgets/board/BoardPicture.h"
#include "widgets/board/GalleryControl.h"
#include "widgets/board/WebBoardAttrib.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/report/UIReportBrowseTableCell.h"

namespace {

constexpr int PictureTag = 1;
constexpr QStringView ReplyMark = u"  ┗ ";

} // namespace

UIWebBoard::UIWebBoard(const Browse &board, UIReportBrowseDelegate &delegate) : UIReportBrowse(board, delegate)
{
    table()->alwaysVertical = !attrib().autoSizeble(); // with all rows in sight a drag scrolls the form
    if (!attrib().isGalleryMode())
        return;
    m_pGallery = add<GalleryControl>(QSize(attrib().pictureWidth(), attrib().pictureHeight()));
    m_pGallery->onLastRow = [&delegate] { delegate.onLastRowBuilt(); };
}

bool UIWebBoard::hasPictures(const Browse &board)
{
    const auto *attrib = board.getAttrib<WebBoardAttrib>();
    const int column = attrib ? board.getColIDFromName(attrib->pictureItem()) : -1;
    // One address among the rows is enough. The column index is tested before it is used to read
    // the table.
    return column >= 0 && board.getTotalCount() > 0 &&
           std::ranges::any_of(board.dataTable()->getColumn(column), StringLib::isUrlString);
}

double UIWebBoard::contentHeight()
{
    // Laying out first refreshes the picture flag and, in gallery mode, the entries, on which the
    // heights below rest.
    layout();
    if (m_pGallery)
        return measures().headerHeight + m_pGallery->contentHeight();
    // With a header of 20 and 5 rows of 30 this gives 170.
    return measures().headerHeight + measures().rowHeight * rowCount(*table());
}

void UIWebBoard::layout()
{
    m_bHasPictures = hasPictures(m_list);
    UIReportBrowse::layout();
    if (m_pGallery)
        fillGallery();
}

int UIWebBoard::rowCount(plat::Table &rows)
{
    return m_pGallery ? 0 : UIReportBrowse::rowCount(rows);
}

void UIWebBoard::fillCell(UIReportBrowseTableCell &cell, int row, bool isFixed)
{
    UIReportBrowse::fillCell(cell, row, isFixed);
    // The cast holds because this method gives PictureTag to nothing but a BoardPicture. A cell
    // that was filled before may still have one.
    auto *picture = static_cast<BoardPicture *>(cell.content->tagged(PictureTag));
    const auto &places = columnLayout().places();
    const auto place = std::ranges::find(places, pictureColumn(), &ColumnLayout::Place::column);
    // The picture column has no place in the layout, so a picture left from an earlier fill must
    // go.
    if (place == places.end()) {
        if (picture)
            picture->remove();
        return;
    }
    if (!picture) {
        picture = cell.content->add<BoardPicture>();
        picture->tag = PictureTag;
        picture->setMode(plat::ImageView::Fit);
    }
    const QRectF room = place->frame(design().itemLine);
    const double width = attrib().pictureWidth();
    const int alignment = m_list.findBrowseAtomWithID(place->column)->alignType();
    const double left = alignment == 1 ? (room.width() - width) / 2 : alignment == 2 ? room.width() / 2 : 0;
    picture->setFrame({room.left() + left, room.top(), width, room.height()});
    // The table counts shown rows while getRowData() wants a row of the data, hence the
    // translation.
    const QStringList cells = m_list.getRowData(m_list.shownRows().dataRow(row));
    picture->showAddress(cells.value(m_list.getColIDFromName(attrib().pictureItem())));
}

void UIWebBoard::fillLabel(plat::Label &label, int row, int column)
{
    // The cell would otherwise show the address as text behind the picture.
    if (column == pictureColumn()) {
        label.setText("");
        return;
    }
    UIReportBrowse::fillLabel(label, row, column);
    if (column != columnOfField(attrib().replyContent()))
        return;
    // The indent is made of leading spaces, which show the depth only in text that starts at the
    // left.
    label.setAlign(Qt::AlignLeft | Qt::AlignVCenter);
    // The length of the filter text is the depth. Length 0 or 1 is a post without a mark, 2 gets
    // the mark alone, and 4 gets 2 * (4 - 2) = 4 spaces before it.
    const qsizetype depth = m_list.shownRows().value(row, columnOfField(attrib().replyFilter())).size();
    if (depth >= 2)
        label.setText(QString(2 * (depth - 2), u' ').append(ReplyMark) + label.text());
}

const WebBoardAttrib &UIWebBoard::attrib() const
{
    return *m_list.getAttrib<WebBoardAttrib>();
}

int UIWebBoard::columnOfField(const QString &field) const
{
    const BrowseColumns &columns = m_list.getColumnList();
    const auto found = std::ranges::find(columns, field, &BrowseAtom::field);
    // An empty setting must not match a column whose own field is empty.
    return field.isEmpty() || found == columns.end() ? -1 : int(found - columns.begin());
}

int UIWebBoard::pictureColumn() const
{
    return m_bHasPictures ? m_list.getColIDFromName(attrib().pictureItem()) : -1;
}

void UIWebBoard::fillGallery()
{
    const int addressColumn = m_list.getColIDFromName(attrib().pictureItem());
    const int captionColumn = m_list.getColIDFromName(attrib().pictureText());
    QList<GalleryControl::Entry> entries;
    // Without an address column the list stays empty, which also clears entries set earlier. A
    // missing caption column gives empty captions.
    for (int row = 0; addressColumn >= 0 && row < m_list.getTotalCount(); ++row) {
        const QStringList cells = m_list.getRowData(row);
        entries.append({cells.value(addressColumn), cells.value(captionColumn)});
    }
    m_pGallery->setEntries(entries);
    const double top = measures().headerHeight;
    // A view lower than its header gets a gallery of height 0, not a negative one.
    m_pGallery->setFrame({0, top, bounds().width(), qMax(0.0, bounds().height() - top)});
    m_pGallery->layout();
}
