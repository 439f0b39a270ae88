#include "store/market/MarketCategory.h"

#include "platform/io/Bundle.h"

namespace {

QStringList localised(QStringList keys)
{
    for (QString &key : keys)
        key = plat::Bundle::text(key);
    return keys;
}

} // namespace

QStringList MarketCategory::getMarketCategoryItem()
{
    return localised({"General", "Corporation", "Government", "Laboratory", "School", "Hospital", "Church",
                      "Organization", "Private Business", "Professional", "Others"});
}

QStringList MarketCategory::getMarketPartItem()
{
    return localised({
        // clang-format off
        "Common Part", "Common tasks", "Other tasks",
        "Sales Part", "Sales", "Export",
        "Purchase Part", "Purchase, Subcontract", "Import", "Material, Commodity",
        "Production Part", "Construction", "Prime Cost Management", "Facility, Equipment", "Quality Control", "R&D",
        "Service Part", "Post Service", "Technical Support", "Customer Service", "Civil Affairs",
        "Academic Affairs Part", "Admissions", "Academic Affars", "Student Affairs",
        "Aid Part", "Human Resources, Service", "Salary, Wage", "Accounting, Finance", "Budget Management",
        "Contract, Legal Affairs", "General Affairs", "Administration, Planning", "Office Management",
        // clang-format on
    });
}
