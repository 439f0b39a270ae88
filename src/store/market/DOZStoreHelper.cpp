#include "store/market/DOZStoreHelper.h"

#include "foundation/values/Kiss.h"
#include "platform/io/Bundle.h"

namespace {

struct Category
{
    QString label, code;
};

const QList<Category> g_categories = {
    {"All", "%"},       {"Lifestyle", "101"},   {"Business", "102"}, {"Education", "104"}, {"Entertainment", "105"},
    {"For Edu", "201"}, {"For General", "205"},
};

} // namespace

QString DOZStoreHelper::getCategoryName(int index)
{
    return plat::Bundle::text(g_categories.value(index).label);
}

QString DOZStoreHelper::getCategoryCode(int index)
{
    return g_categories.value(index).code;
}

QString DOZStoreHelper::getCategoryNameWithGroupCode(const QString &code)
{
    const QString number = QString::number(Kiss::toInt32(code));
    for (const Category &category : g_categories) {
        if (category.code == number)
            return plat::Bundle::text(category.label);
    }
    return "";
}
