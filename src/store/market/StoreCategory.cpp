/*
 * Keeps the label and market value of each category in one row, so one index serves both: 1 gives
 * "Business apps" and "01".
 */
#include "store/market/StoreCategory.h"

#include "platform/io/Bundle.h"

#include <QList>

namespace {

struct Category
{
    QString label, value;
};

const QList<Category> g_categories = {
    {"All apps", "%"}, {"Business apps", "01"}, {"Lifestyle", "02"}, {"Learning", "03"}, {"Entertaining apps", "04"},
};

} // namespace

int StoreCategory::count()
{
    return int(g_categories.size());
}

QString StoreCategory::getCategoryString(int index)
{
    // The table holds untranslated keys; translation happens here.
    return plat::Bundle::text(g_categories.value(index).label);
}

QString StoreCategory::getCategoryValue(int index)
{
    return g_categories.value(index).value;
}
