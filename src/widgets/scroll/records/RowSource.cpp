#include "widgets/scroll/records/RowSource.h"

#include "engine/app/AppSetting.h"
#include "widgets/scroll/Scrollable.h"

DataSourceInfo *createDataSourceInfo(const Scrollable &scroll)
{
    const AppSetting *setting = scroll.appSetting();
    if (!setting)
        return nullptr;
    int index = scroll.getDBIndex();
    for (const CAtom *widget : scroll.getScrollBindedAtom()) {
        if (!widget->isLoadField())
            continue;
        index = widget->getDBIndex();
        if (DataSourceInfo *source = index >= 0 ? setting->getDataSourceInfoWithDBIndex(index) : nullptr)
            return source;
    }
    return scroll.getRelationFieldsAtoms().isEmpty() ? nullptr : setting->getDataSourceInfoWithDBIndex(index);
}
