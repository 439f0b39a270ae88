#include "widgets/list/ListClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/list/base/BrowseAtom.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/DBGridExAttrib.h"
#include "widgets/list/report/ReportBrowse.h"
#include "widgets/list/report/ReportBrowseAttrib.h"

void registerListClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<BrowseAtom>(118);
    RuntimeClasses::add<DBGridEx>(179);
    RuntimeClasses::add<DBGridExAttrib>(180);
    RuntimeClasses::add<ReportBrowse>(324);
    RuntimeClasses::add<ReportBrowseAttrib>(354);
}
