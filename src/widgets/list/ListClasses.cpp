#include "widgets/list/ListClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/list/base/BrowseAtom.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/DBGridExAttrib.h"
#include "widgets/list/report/ReportBrowse.h"
#include "widgets/list/report/ReportBrowseAttrib.h"
#include "widgets/list/search/Search.h"
#include "widgets/list/search/SearchAttrib.h"
#include "widgets/list/tree/Tree.h"
#include "widgets/list/tree/TreeAttrib.h"
#include "widgets/list/unseen/Schedule.h"
#include "widgets/list/unseen/ScheduleAttrib.h"
#include "widgets/list/unseen/StructureGrid.h"
#include "widgets/list/unseen/StructureGridAttrib.h"

void registerListClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Tree>(44);
    RuntimeClasses::add<Search>(49);
    RuntimeClasses::add<Schedule>(61);
    RecordClasses::add<SearchAttrib>(82);
    RecordClasses::add<TreeAttrib>(83);
    RecordClasses::add<ScheduleAttrib>(102);
    RuntimeClasses::add<BrowseAtom>(118);
    RuntimeClasses::add<DBGridEx>(179);
    RecordClasses::add<DBGridExAttrib>(180);
    RuntimeClasses::add<StructureGrid>(296);
    RecordClasses::add<StructureGridAttrib>(297);
    RuntimeClasses::add<StructureGridItem>(298);
    RuntimeClasses::add<ReportBrowse>(324);
    RecordClasses::add<ReportBrowseAttrib>(354);
}
