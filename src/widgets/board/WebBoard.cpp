/*
 * Runs a board that shows a query's rows page by page, with a pager and a search bar below the
 * grid. Searches and page clicks go through load() to onSearchDBIO(), which makes or reuses the
 * statement, counts the pages where needed and fetches the rows. After a successful fetch it keeps
 * what was read in m_page, and later clicks, sorts and further blocks start from there; a failed
 * fetch leaves m_page alone. Drawing places the bars under the grid and may lengthen the form.
 */
#include "widgets/board/WebBoard.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "widgets/board/BoardQuery.h"
#include "widgets/board/PageControl.h"
#include "widgets/board/UIWebBoard.h"
#include "widgets/board/ViewCounter.h"
#include "widgets/board/WebBoardAttrib.h"

#include <cmath>

namespace {

constexpr double BarGap = 5;
const char *const NoStatementLine = "[WebBoard] 작업을 수행할 질의문이 없습니다.";

// The room the bars need below the grid, with a gap above each. A search bar alone takes 30 + 5 =
// 35.
double barsHeight(const WebBoardAttrib &attrib)
{
    return (attrib.showPager() ? PageControl::Height + BarGap : 0) +
           (attrib.showSearch() ? SearchControl::Height + BarGap : 0);
}

} // namespace

WebBoard::WebBoard() = default;

WebBoard::~WebBoard()
{
    // A virtual call in a destructor stays in this class anyway, and the qualified name makes that
    // plain.
    WebBoard::removeControl();
}

void WebBoard::serialize(CArchiveX &archive)
{
    RowBrowse::serialize(archive);
    // The page unit comes from the record, so the paging is made after the base class has read its
    // part.
    if (const auto *attrib = getAttrib<WebBoardAttrib>())
        m_page.paging = Paging(attrib->pageUnit());
}

void WebBoard::initControl()
{
    // Setting up makes a new search bar. What was entered is saved here and put into the new bar
    // at the end.
    const SearchControl::Input typed = m_pSearchControl ? m_pSearchControl->input() : SearchControl::Input();
    resignSearchControl();
    RowBrowse::initControl();
    const auto *attrib = getAttrib<WebBoardAttrib>();
    if (!view() || !attrib)
        return;
    if (attrib->showPager()) {
        m_pPageControl = getAtomView()->add<PageControl>(*attrib);
        m_pPageControl->onPageClick = [this](const Paging &moved) { onPageClick(moved); };
    }
    if (attrib->showSearch()) {
        // The labels follow the order of searchColumns(), because onSearchClick() uses the chosen
        // entry as an index into that same list.
        QStringList labels;
        for (const BrowseAtom *column : searchColumns())
            labels.append(column->label());
        m_pSearchControl = getAtomView()->add<SearchControl>(*attrib, labels, *this);
        m_pSearchControl->setInput(typed);
    }
}

void WebBoard::removeControl()
{
    // The bars go before the base class removes its own control. The pointers are QPointers and
    // may have become null already, when a bar was deleted elsewhere.
    if (m_pPageControl)
        m_pPageControl->remove();
    if (m_pSearchControl)
        m_pSearchControl->remove();
    m_pPageControl = nullptr;
    m_pSearchControl = nullptr;
    RowBrowse::removeControl();
}

bool WebBoard::resignAtom(CAtom *)
{
    // Leaving the board ends the edit in the search bar and is never refused.
    resignSearchControl();
    return true;
}

void WebBoard::drawItem()
{
    RowBrowse::drawItem();
    const auto *attrib = getAttrib<WebBoardAttrib>();
    if (!view() || !attrib)
        return;
    if (attrib->transparent())
        view()->table()->setBackground(Qt::transparent);
    // The layouts of this frame are over, but the grid has only now got its height.
    view()->layout();
    view()->table()->layout();
    // The bars hang on the lower edge of the grid, so they are placed after its layout.
    placeBars();
    if (!m_atomView || isScrollBinded())
        return;
    QRectF frame = m_atomView->frame();
    // A grid 200.6 high with a search bar alone makes the widget 200 + 35 = 235 high.
    frame.setHeight(std::trunc(view()->frame().height()) + barsHeight(*attrib));
    // An unchanged frame ends the work here, so a plain redraw does not touch the form.
    if (frame == m_atomView->frame())
        return;
    m_atomView->setFrame(frame);
    if (attrib->autoSizeble())
        growForm();
}

// Rows

bool WebBoard::browseStartWithWhere(const QString &where, bool isStartedFromScript)
{
    // The page has no sql, which makes onSearchDBIO() build a new statement from this condition.
    return load({where, m_page.paging}, isStartedFromScript);
}

void WebBoard::reloadDataTable()
{
    RowBrowse::reloadDataTable();
    reDBIOWithSelection();
}

void WebBoard::clear()
{
    m_query.stopFetching();
    m_page.paging.forgetCount();
    // With the statement gone, the next page click has to build a new one.
    m_page.sql = "";
    if (m_pSearchControl)
        m_pSearchControl->setInput({});
    RowBrowse::clear();
}

void WebBoard::reloadTableView()
{
    RowBrowse::reloadTableView();
    refresh(); // the board may be as high as its rows
}

void WebBoard::addColumnList(const QStringList &cells, const QString &colName)
{
    editTable().setColumn(cells, getColIDFromName(colName));
}

// What the grid asks and tells

WebBoard::Design WebBoard::design() const
{
    const auto *attrib = getAttrib<WebBoardAttrib>();
    if (!attrib)
        return {};
    const QFont rowFont = getFont();
    const QFont headerFont = attrib->headerFont() ? attrib->headerFont()->toQFont() : rowFont;
    // Without a header this is 0, and so is checkWidth below, which takes the same value.
    const double headerLine =
        attrib->showHeader() ? ListFrame::lineHeight(headerFont.pixelSize(), attrib->rowHeight()) : 0;
    const double textLine = std::trunc(ListFrame::lineHeight(rowFont.pixelSize(), attrib->itemHeight()));
    // One picture address is enough to give all rows the picture height. The wrap setting of the
    // record is turned round while isWrapSwitched() is true: the two together mean no wrapping.
    return {.headerLine = headerLine,
            .itemLine = UIWebBoard::hasPictures(*this) ? attrib->pictureHeight() : textLine,
            .checkWidth = headerLine,
            .titlesTakeTouches = !attrib->isGalleryMode(),
            .boxesInFirstLine = true,
            .rowFont = rowFont,
            .headerFont = headerFont,
            .headerBack = attrib->headerBackgroundColor().getColor(),
            .wraps = attrib->autoWrap() != isWrapSwitched(),
            .hasStripes = attrib->showSeparate(),
            .hasRowLines = true};
}

void WebBoard::checkButtonTapped(int row)
{
    resignSearchControl();
    RowBrowse::checkButtonTapped(row);
}

// The box in the header selects no row, while the box of a row selects that row.
void WebBoard::checkButtonHeaderTapped()
{
    resignSearchControl();
    RowBrowse::checkButtonHeaderTapped();
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!isInForm() || !attrib)
        return;
    // Without multiple selection the header box drops the selected row's mark, while a board with
    // it keeps its marks. The current row is dropped in both cases.
    if (!attrib->isMultiSelect())
        marks().clear(RowMarks::Selected);
    marks().setCurrent(-1);
    doProcessMangerForSelectItemEvent();
}

void WebBoard::getMoreData()
{
    if (!m_query.mayHaveMore())
        return;
    // m_page still holds its statement, so this asks for the next block of the same page and
    // builds no new search.
    const std::shared_ptr<VxDataTable> block = onSearchDBIO(m_page, BrowseQuery::NextBlock);
    if (!block || block->getRowCount() == 0)
        return;
    // New rows are added at the end, so the rows already there keep their numbers.
    for (const VxDataTable::Row &row : block->rowList())
        editTable().addRow(row);
    showDataOnControl(dataTable());
}

void WebBoard::sortFieldItem(int column)
{
    if (!m_query.advanceSortOrder(column))
        return;
    // While the cursor has rows left, the board holds just a part of them, and sorting that part
    // would give a wrong order. The database sorts instead, if an order can be made for this
    // column.
    if (m_bCursorRemain && !m_query.getOrderByQuery(listQuery(), column).isEmpty()) {
        sortOnDBIO(column);
        return;
    }
    m_query.sortByComparingString(column);
    reloadDataTable();
}

// What the search bar tells

void WebBoard::onSearchClick(const QString &text, int entry)
{
    // value() gives null for an entry out of range. With no column, no field or no text the
    // condition stays empty, and the search lists the rows without it.
    const BrowseAtom *column = searchColumns().value(entry);
    Page first{.paging = m_page.paging};
    first.paging.forgetCount();
    if (column && !column->field().isEmpty() && !text.isEmpty())
        first.where = BoardQuery::searchCondition(*column, text, m_query.source());
    load(first, false);
}

// The form by itself would keep the top of a high widget in sight, but the bar is at its bottom.
void WebBoard::shouldBeginEditing()
{
    VxLog::debug("shouldBeginEditing");
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
    FormController *controller = isInForm() ? getUIViewController() : nullptr;
    if (!controller || !m_pSearchControl)
        return;
    // The point lies at 30 + 5 = 35 in the bar, its lower edge plus the gap, and is mapped to the
    // form's view because the form is what moves.
    const QPointF bottom = m_pSearchControl->map({0, SearchControl::Height + BarGap}, m_objDoc->getUIView(0));
    controller->moveViewPosition(bottom.y(), m_objDoc->getKeyBoardHeight());
}

void WebBoard::didEndEditing()
{
    if (isInForm())
        m_objDoc->restoreViewPostion();
}

void WebBoard::makeView()
{
    // Without a record no view is made, since UIWebBoard reads the record without a null test.
    if (getAttrib<WebBoardAttrib>())
        makeControl<UIWebBoard>(*this, *this);
}

QRectF WebBoard::viewFrame() const
{
    const WebBoardAttrib &attrib = *getAttrib<WebBoardAttrib>();
    QRectF frame = RowBrowse::viewFrame();
    // A board that fits its rows takes the height of its content, and the bars come on top of that
    // in drawItem(). Otherwise the bars are cut from the given height: 300 with a search bar alone
    // leaves 265 for the grid.
    frame.setHeight(attrib.autoSizeble() ? control<UIWebBoard>()->contentHeight()
                                         : qMax(0.0, frame.height() - barsHeight(attrib)));
    return frame;
}

void WebBoard::doProcessMangerForSelectItemEvent()
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this); // a tap on a check box selects the board, too
    if (isInForm())
        raiseEvent(WidgetEvent::SelectionChanged);
    // The state is asked anew after the event, so that a change made by its handler counts.
    if (!isInForm())
        return;
    // With no current row and no selected one there is nothing to pass on, so the empty form of
    // the call is used.
    if (getLastSelectedRow() < 0 && marks().rows(RowMarks::Selected).empty())
        reDBIO({});
    else
        reDBIOWithSelection();
    resignSearchControl();
    if (isInForm())
        raiseEvent(WidgetEvent::SelectionEnded);
}

void WebBoard::doProcessMangerForClick()
{
    // The event is raised in either case, as it stands first. Opening then needs its consent and
    // the oneClick setting; the double click tests the opposite setting, so one gesture opens a
    // post, not both.
    if (raiseBeforeForm(WidgetEvent::Click, {}) && getAttrib<WebBoardAttrib>()->oneClick())
        onBrowseRef();
}

void WebBoard::doProcessMangerForDBLClick()
{
    if (raiseBeforeForm(WidgetEvent::DoubleClick, {}) && !getAttrib<WebBoardAttrib>()->oneClick())
        onBrowseRef();
}

// Reading

bool WebBoard::load(const Page &wanted, bool isStartedFromScript)
{
    if (!listQuery())
        return false;
    // Null rows are passed on as well. takeRows() learns from the second value whether there was a
    // statement at all.
    const std::shared_ptr<VxDataTable> rows = onSearchDBIO(wanted, BrowseQuery::FirstBlock);
    takeRows(rows, m_query.hasStatement());
    // A load started by a script does not show its rows here, but the event below is raised for it
    // too.
    if (isInForm() && !isStartedFromScript) {
        showDataOnControl(dataTable());
        showChart();
    }
    if (isInForm())
        raiseEvent(WidgetEvent::ListLoaded);
    return true;
}

std::shared_ptr<VxDataTable> WebBoard::onSearchDBIO(Page wanted, BrowseQuery::Block block, const QString &orderby)
{
    const auto *attrib = getAttrib<WebBoardAttrib>();
    DataSourceInfo *source = m_query.source();
    // This must be noted before the next step fills in the statement, because the counting below
    // depends on it.
    const bool isNewSearch = wanted.sql.isEmpty();
    if (isNewSearch)
        wanted.sql = m_query.statement(listQuery(), wanted.where, orderby);
    if (wanted.sql.isEmpty() || !attrib || !source) {
        VxLog::info(NoStatementLine);
        // The condition is kept without a statement, so a later page click tries to build one
        // again.
        m_page = {wanted.where, wanted.paging};
        return nullptr;
    }
    // A page click brings its statement and a counted paging, and so skips the counting.
    if (attrib->showPager() && (isNewSearch || !wanted.paging.isCounted()))
        countPages(wanted, *source);
    const QString pageSql = BoardQuery::getRecordPageSQL(wanted.sql, BoardQuery::orderOf(*this), attrib->visibleRow(),
                                                         wanted.paging.currentPage(), *source);
    if (pageSql.isEmpty())
        return nullptr;
    const RequestInfo info = m_query.requestInfo(BrowseQuery::Plain);
    // The sums use the statement for all pages, not the one for this page. If they fail, no rows
    // are fetched.
    const auto reply = m_query.runSums(wanted.sql, info) ? m_query.fetch(pageSql, block, info) : nullptr;
    if (!reply)
        return nullptr;
    // Storing comes after the last failure exit, so m_page keeps matching the rows on show.
    m_page = std::move(wanted);
    m_bCursorRemain = reply->cursorRemain();
    return m_query.modifyDataTableByQueryBindIndex(*reply);
}

// The same rows again, perhaps in another order, keep their page. Posts may have come or gone.
void WebBoard::countPages(Page &page, DataSourceInfo &source) const
{
    const QString sql = BoardQuery::getRecordCountSQL(page.sql, source);
    const bool isSameSearch = sql == BoardQuery::getRecordCountSQL(m_page.sql, source);
    // Sorting on page 3 stays on page 3, while a new search text starts at page 1.
    const int number = isSameSearch ? page.paging.currentPage() : 1;
    const int rows = Kiss::toInt32(BoardQuery::executeQuery(*this, sql, source));
    // The new count is set first, so that the page is chosen against it.
    page.paging.setRowCount(rows, getAttrib<WebBoardAttrib>()->visibleRow());
    page.paging.goToPage(number);
}

void WebBoard::sortOnDBIO(int column)
{
    const QString order = m_query.getOrderByQuery(listQuery(), column);
    // Leaving out the statement forces a new one, which takes in the order.
    const Page anew{m_page.where, m_page.paging};
    if (const std::shared_ptr<VxDataTable> rows = onSearchDBIO(anew, BrowseQuery::FirstBlock, order)) {
        marks() = {}; // the old marks belong to other rows
        setDataTable(rows);
        reloadDataTable();
    }
    if (isInForm())
        raiseEvent(WidgetEvent::ListLoaded);
}

void WebBoard::onPageClick(const Paging &moved)
{
    resignSearchControl();
    // The old statement goes along, so turning a page stays in the same search even if the values
    // on the form have changed since.
    load({m_page.where, moved, m_page.sql}, false);
}

void WebBoard::onBrowseRef()
{
    // The view counts only if the detail form did open.
    if (!openDetailForm("") || !isInForm() || !m_query.source())
        return;
    const std::optional<qint64> count = ViewCounter::updateReferenceCount(*this, *m_query.source());
    // The row may lie beyond the data by now, and then there is no cell to update.
    if (!count || getLastSelectedRow() >= dataRowCount())
        return;
    // The new count goes straight into the cell, without reading the page again.
    setData(QString::number(*count), getLastSelectedRow(), getAttrib<WebBoardAttrib>()->referenceItem());
    reloadTableView();
}

// The bars

QList<const BrowseAtom *> WebBoard::searchColumns() const
{
    const CUIntArray &ids = getAttrib<WebBoardAttrib>()->pBoardSearchInfo().iaSearchItem;
    QList<const BrowseAtom *> columns;
    // An id without a column is left out, so an index into this list can differ from the position
    // in the record.
    for (int i = 0; i < ids.getSize(); ++i) {
        if (const BrowseAtom *column = findBrowseAtomWithID(ids.getAt(i)))
            columns.append(column);
    }
    return columns;
}

void WebBoard::placeBars()
{
    const QRectF grid = view()->frame();
    const auto place = [&](plat::View &bar, double gap, double height) {
        bar.setFrame({grid.left(), grid.bottom() + gap, grid.width(), height});
        bar.layout();
        bar.setHidden(isControlHidden());
        // The opacity is a percentage: 40 becomes 0.4.
        bar.setAlpha(m_pAttrib->getOpacity() / 100.0);
        bar.takesTouches = !m_pAttrib->isDisabled();
    };
    if (m_pPageControl) {
        place(*m_pPageControl, BarGap, PageControl::Height);
        // The pager is refreshed at each placing, so it shows the page kept in m_page.
        m_pPageControl->refreshPager(m_page.paging);
    }
    if (m_pSearchControl)
        place(*m_pSearchControl, 2 * BarGap + (m_pPageControl ? PageControl::Height : 0), SearchControl::Height);
}

// No other widget makes way for the rows, but the form can be scrolled to the last one and to the bars.
void WebBoard::growForm()
{
    const FormController *form = getUIViewController();
    if (!form)
        return;
    // The form's height already includes the earlier growth, which is taken off first. Say the
    // board ends at 900 in a form of 800: missing and diff are 100. At the next call the form is
    // 900, missing is still 100 and diff is 0. If the board then ends at 850, diff is -50. The
    // growth never falls below 0, so the form does not get shorter than it was without the board.
    const double missing = m_atomView->frame().bottom() - (form->contentHeight() - m_dGrowth);
    const double diff = qMax(0.0, missing) - m_dGrowth;
    m_dGrowth += diff;
    growRoom(*this, diff);
}

void WebBoard::resignSearchControl()
{
    if (m_pSearchControl)
        m_pSearchControl->resignView();
}
