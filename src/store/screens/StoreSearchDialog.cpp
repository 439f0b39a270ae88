/*
 * Lets the user change a copy of a search and hands it to a callback on confirmation. The two list
 * buttons write the chosen row into m_search at once, while the keyword is read from its field in
 * confirm(). The static functions that open the lists also serve StoreViewController without this
 * dialog.
 */
#include "store/screens/StoreSearchDialog.h"

#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "store/market/StoreCategory.h"
#include "store/market/StoreSortOption.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreComboDialog.h"

StoreSearchDialog::StoreSearchDialog(const Search &shown, std::function<void(const Search &)> onSearch)
    : StoreDialogBase({250, 225}, plat::Bundle::text("Keyword search")),
      m_search(shown),
      m_onSearch(std::move(onSearch))
{
    m_nameField = addTextField(addCaption(10, plat::Bundle::text("Keyword")));
    m_nameField->setText(shown.name);

    const auto doCategoryCombo = [this](plat::Button &combo) {
        askForCategory(*this, 245, [this, &combo](int row) {
            m_search.category = row;
            ScreenLook::showChoice(combo, StoreCategory::getCategoryString(row));
        });
    };
    ScreenLook::addListButton(*m_dialogBody, addCaption(50, plat::Bundle::text("Category")),
                              StoreCategory::getCategoryString(shown.category), doCategoryCombo);

    const auto doSortOptionCombo = [this](plat::Button &combo) {
        askForSortOption(*this, [this, &combo](int row) {
            m_search.sortOption = row;
            ScreenLook::showChoice(combo, StoreSortOption::getSortOptionString(row));
        });
    };
    ScreenLook::addListButton(*m_dialogBody, addCaption(90, plat::Bundle::text("Sort by")),
                              StoreSortOption::getSortOptionString(shown.sortOption), doSortOptionCombo);
    addButtons(140, [this] { confirm(); });
}

void StoreSearchDialog::askForCategory(plat::View &parent, double height, std::function<void(int row)> onChoice)
{
    QStringList labels;
    // Rows are added in the order of the category numbers, so the row given to onChoice is the
    // category itself.
    for (int row = 0; row < StoreCategory::count(); ++row)
        labels << StoreCategory::getCategoryString(row);
    parent.add<StoreComboDialog>(QSizeF(250, height), plat::Bundle::text("Category"), labels, std::move(onChoice));
}

void StoreSearchDialog::askForSortOption(plat::View &parent, std::function<void(int row)> onChoice)
{
    QStringList labels;
    for (int row = 0; row < StoreSortOption::Count; ++row)
        labels << StoreSortOption::getSortOptionString(row);
    parent.add<StoreComboDialog>(QSizeF(250, 210), plat::Bundle::text("Sort"), labels, std::move(onChoice));
}

QRectF StoreSearchDialog::addCaption(double y, const QString &caption)
{
    ScreenLook::addCaption(*m_dialogBody, {15, y, 70, 30}, caption, 14);
    // A body 250 wide gives a field from 90 to 235, with the same margin of 15 as at the left.
    return {90, y, m_dialogBody->bounds().width() - 105, 30};
}

void StoreSearchDialog::confirm()
{
    m_search.name = m_nameField->text();
    // Without a keyword the dialog stays open, and the category and order chosen so far are kept
    // for another try.
    if (m_search.name.isEmpty()) {
        StoreLook::showNotice(plat::Bundle::text("No keyword"));
        return;
    }
    // Called before close(), because the callback gets a reference to a member of this dialog.
    m_onSearch(m_search);
    close();
}
