#include "store/market/StoreCategory.h"

#include <QList>

namespace {

struct Category
{
    QString label, value;
};

const QList<Category> g_categories = {
    {"전체목록", "%"},      // all
    {"비지니스", "01"},     // business
    {"라이프스타일", "02"}, // lifestyle
    {"교육학습", "03"},     // education
    {"연예오락", "04"},     // entertainment
};

} // namespace

int StoreCategory::count()
{
    return int(g_categories.size());
}

QString StoreCategory::getCategoryString(int index)
{
    return g_categories.value(index).label;
}

QString StoreCategory::getCategoryValue(int index)
{
    return g_categories.value(index).value;
}
