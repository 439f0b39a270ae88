#pragma once

#include "engine/roles/QueryReceiver.h"
#include "widgets/board/Paging.h"
#include "widgets/board/SearchControl.h"
#include "widgets/list/base/BrowseQuery.h"
#include "widgets/list/report/RowBrowse.h"

class PageControl;

// A bulletin board: one page of the rows of a query at a time, with a pager and a search bar below. A tap on a post
// opens it and counts the view.
//
// WebBoardScript.cpp holds the methods for scripts.
class WebBoard : public RowBrowse, public QueryReceiver, public SearchControlDelegate
{
    STORED_CLASS(WebBoard, RowBrowse)
public:
    WebBoard();
    ~WebBoard() override;

    const Paging &paging() const { return m_page.paging; }

    void serialize(CArchiveX &archive) override;
    void initControl() override;
    void removeControl() override;
    bool resignAtom(CAtom *nextAtom) override;
    void drawItem() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    bool browseStart(int isStartedFromScript) override { return browseStartWithWhere("", isStartedFromScript != 0); }
    bool browseStartWithWhere(const QString &where, bool isStartedFromScript) override;
    void reloadDataTable() override;
    void clear() override;
    void reloadTableView() override;
    void addColumnList(const QStringList &cells, const QString &colName) override;

    Design design() const override;
    void checkButtonTapped(int row) override;
    void checkButtonHeaderTapped() override;
    void getMoreData() override;
    void sortFieldItem(int column) override;

    void onSearchClick(const QString &text, int entry) override;
    void shouldBeginEditing() override;
    void didEndEditing() override;
    FormController *pickerHost() const override { return getUIViewController(); }

protected:
    void makeView() override;
    QRectF viewFrame() const override;
    void doProcessMangerForSelectItemEvent() override;
    void doProcessMangerForClick() override;
    void doProcessMangerForDBLClick() override;
    bool namesDetailFormFirst() const override { return true; } // "POST_NO=NO"

private:
    // A page of the rows of a search.
    struct Page
    {
        QString where = "";
        Paging paging{};
        QString sql = ""; // reads all pages; "": still to be made from what the form shows, and the pages to be counted
    };

    bool load(const Page &wanted, bool isStartedFromScript);
    // The rows in the board's columns. Null: nothing came, and the present page stays.
    std::shared_ptr<VxDataTable> onSearchDBIO(Page wanted, BrowseQuery::Block block, const QString &orderby = "");
    void countPages(Page &page, DataSourceInfo &source) const;
    void sortOnDBIO(int column);
    void onPageClick(const Paging &moved);
    void onBrowseRef();

    QList<const BrowseAtom *> searchColumns() const;
    void placeBars();
    void growForm();
    void resignSearchControl();

    ScriptResult raw_TurnPage(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_CheckedCount(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_RowData(const CVarArrayX &args, VariantX &value);

    static const ScriptAction<WebBoard> s_actions[];
    BrowseQuery m_query{*this};
    Page m_page;          // the page whose rows came last
    double m_dGrowth = 0; // how much longer the form is for this board
    // The pager and the search bar belong to the widget's view.
    QPointer<PageControl> m_pPageControl;
    QPointer<SearchControl> m_pSearchControl;
};
