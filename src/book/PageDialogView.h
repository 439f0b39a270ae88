#pragma once

#include "foundation/dialogs/SimplePopupView.h"

// The list of a book's pages. It closes when one is chosen, or with a touch beside the list.
class PageDialogView : public SimplePopupView
{
public:
    explicit PageDialogView(int totalPages);

    std::function<void(int page)> onChoice;

private:
    int rowCount(plat::Table &) override { return m_nTotalPages; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    int m_nTotalPages;
};
