#pragma once

#include "store/screens/StoreDialogBase.h"

// Asks for a search word, a category and an order.
class StoreSearchDialog : public StoreDialogBase
{
public:
    struct Search
    {
        QString name{};
        int category = 0;   // of StoreCategory
        int sortOption = 0; // of StoreSortOption
    };

    StoreSearchDialog(const Search &shown, std::function<void(const Search &)> onSearch);

    // The lists from which the two are chosen, over the view of a screen or a dialog.
    static void askForCategory(plat::View &parent, double height, std::function<void(int row)> onChoice);
    static void askForSortOption(plat::View &parent, std::function<void(int row)> onChoice);

private:
    QRectF addCaption(double y, const QString &caption); // answers the place beside it
    void confirm();

    Search m_search;
    std::function<void(const Search &)> m_onSearch;
    plat::TextBox *m_nameField; // belongs to the body
};
