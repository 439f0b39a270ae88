#pragma once

// The page that a board shows, and the group of pages around it whose numbers are offered. Until the rows are counted
// there are no pages, and a move only asks for the first one.
class Paging
{
public:
    explicit Paging(int pageUnit = 0) : m_nPageUnit(pageUnit) {}
    bool operator==(const Paging &) const = default;

    bool isCounted() const { return m_nCurrentPage > 0; }
    int currentPage() const { return m_nCurrentPage; }
    int totalPage() const { return m_nTotalPage; }
    int startPage() const; // of the present group
    int getVisiblePageCount() const;

    void setRowCount(int rows, int rowsOnPage); // sets the count, and goes to page 1
    void forgetCount() { m_nCurrentPage = m_nTotalPage = 0; }

    void goToPage(int page); // for a page that does not exist: to the nearest one
    void goPrevGroup();
    [[nodiscard]] bool goNextGroup(); // false: this is the last one
    void goLastGroup();               // to the first page of the last group

private:
    int groupStart(int page) const;

    int m_nPageUnit; // pages in a group
    int m_nCurrentPage = 0;
    int m_nTotalPage = 0;
};
