/*
 * Keeps caption key, sort field and direction of an order together in one table, from which three
 * getters read by index.
 */
#include "store/market/StoreSortOption.h"

#include "platform/io/Bundle.h"

namespace {

struct Option
{
    QString label, field, order;
};

// The rows stand in the order of StoreSortOption::Index, so Newest is the row with the key
// "Order". Captions are keys, translated at each call.
const QList<Option> g_options = {
    {"Popular", "TOTSALES_NUM", "DESC"},
    {"Name", "Item_Name", "ASC"},
    {"Order", "LastUpdate_day", "DESC"},
    {"Score", "User_Score", "DESC"},
};

} // namespace

QString StoreSortOption::getSortOptionString(int index)
{
    return plat::Bundle::text(g_options.value(index).label);
}

QString StoreSortOption::getSortOptionField(int index)
{
    return g_options.value(index).field;
}

QString StoreSortOption::getSortOptionOrder(int index)
{
    return g_options.value(index).order;
}
