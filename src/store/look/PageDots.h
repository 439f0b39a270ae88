#pragma once

#include "platform/view/View.h"

// A dot for each page, in the middle of the view. That of the current page is darker.
class PageDots : public plat::View
{
public:
    PageDots(const QRectF &frame, int pageCount);

    int currentPage() const { return m_nCurrentPage; }
    void setCurrentPage(int page);

    void paint(QPainter &painter) override;

private:
    int m_nPageCount;
    int m_nCurrentPage = 0;
};
