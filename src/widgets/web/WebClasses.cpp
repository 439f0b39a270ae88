#include "widgets/web/WebClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/web/editor/WebDHtmlEdit.h"
#include "widgets/web/editor/WebDHtmlEditAttrib.h"
#include "widgets/web/media/WebFlash.h"
#include "widgets/web/media/WebFlashAttrib.h"
#include "widgets/web/menu/WebCoverFlowMenu.h"
#include "widgets/web/menu/WebCoverFlowMenuAttrib.h"
#include "widgets/web/menu/WebSlideMenu.h"
#include "widgets/web/menu/WebSlideMenuAttrib.h"
#include "widgets/web/page/ExternDocumentViewerAtom.h"
#include "widgets/web/page/ExternDocumentViewerAttrib.h"
#include "widgets/web/page/WebHtmlTag.h"
#include "widgets/web/page/WebHtmlTagAttrib.h"
#include "widgets/web/page/WebIFrame.h"
#include "widgets/web/page/WebIFrameAttrib.h"
#include "widgets/web/table/TableCore.h"
#include "widgets/web/table/TableOffice.h"
#include "widgets/web/table/TableOfficeAttrib.h"

void registerWebClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<WebSlideMenu>(301);
    RuntimeClasses::add<WebIFrame>(307);
    RuntimeClasses::add<WebFlash>(308);
    RuntimeClasses::add<WebDHtmlEdit>(319);
    RuntimeClasses::add<WebHtmlTag>(327);
    RecordClasses::add<WebSlideMenuAttrib>(331);
    RecordClasses::add<WebIFrameAttrib>(337);
    RecordClasses::add<WebFlashAttrib>(338);
    RecordClasses::add<WebDHtmlEditAttrib>(349);
    RecordClasses::add<WebHtmlTagAttrib>(357);
    RuntimeClasses::add<MenuParameter>(364);
    RuntimeClasses::add<MenuImageInfo>(371);
    RuntimeClasses::add<TableOffice>(382);
    RecordClasses::add<TableOfficeAttrib>(383);
    RuntimeClasses::add<TableCore>(384);
    RuntimeClasses::add<TableRow>(385);
    RuntimeClasses::add<TableCell>(386);
    RuntimeClasses::add<GridColumn>(387);
    RuntimeClasses::add<FontTable>(388);
    RuntimeClasses::add<TableCellBorders>(389);
    RuntimeClasses::add<TableCellBorder>(390);
    RuntimeClasses::add<TableCellMargin>(391);
    RuntimeClasses::add<ParagraghData>(392);
    RuntimeClasses::add<RunElement>(393);
    RuntimeClasses::add<WebCoverFlowMenu>(399);
    RecordClasses::add<WebCoverFlowMenuAttrib>(400);
    RuntimeClasses::add<ExternDocumentViewerAtom>(502);
    RecordClasses::add<ExternDocumentViewerAttrib>(503);
}
