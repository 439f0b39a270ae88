/*
 * Each of the opening, reading and counting methods passes its own name to notBuilt and then
 * answers an empty value: false or, for the row count, 0. The arguments are not looked at, so the
 * answer does not depend on them.
 */
#include "engine/script/RSetMasterX.h"

#include "foundation/VxDataTable.h"
#include "platform/NotBuilt.h"

RSetMasterX::RSetMasterX() {}

RSetMasterX::~RSetMasterX() {}

bool RSetMasterX::openX(DataSourceInfo *, const QString &, int, AppSetting *)
{
    notBuilt("RSetMasterX::openX");
    return {};
}

bool RSetMasterX::getFieldValueX(VariantX &, int, int) const
{
    notBuilt("RSetMasterX::getFieldValueX");
    return {};
}

int RSetMasterX::getRowCount() const
{
    notBuilt("RSetMasterX::getRowCount");
    return {};
}

bool RSetMasterX::openCursor(DataSourceInfo *, const QString &, int, AppSetting *)
{
    notBuilt("RSetMasterX::openCursor");
    return {};
}

bool RSetMasterX::openScalarX(DataSourceInfo *, const QString &, AppSetting *)
{
    notBuilt("RSetMasterX::openScalarX");
    return {};
}

bool RSetMasterX::procedureX(DataSourceInfo *, const QString &, AppSetting *)
{
    notBuilt("RSetMasterX::procedureX");
    return {};
}
