#include "widgets/web/WebClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/web/editor/WebDHtmlEdit.h"
#include "widgets/web/editor/WebDHtmlEditAttrib.h"
#include "widgets/web/page/ExternDocumentViewerAtom.h"
#include "widgets/web/page/ExternDocumentViewerAttrib.h"
#include "widgets/web/page/WebHtmlTag.h"
#include "widgets/web/page/WebHtmlTagAttrib.h"
#include "widgets/web/page/WebIFrame.h"
#include "widgets/web/page/WebIFrameAttrib.h"

void registerWebClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<WebIFrame>(307);
    RuntimeClasses::add<WebDHtmlEdit>(319);
    RuntimeClasses::add<WebHtmlTag>(327);
    RuntimeClasses::add<WebIFrameAttrib>(337);
    RuntimeClasses::add<WebDHtmlEditAttrib>(349);
    RuntimeClasses::add<WebHtmlTagAttrib>(357);
    RuntimeClasses::add<ExternDocumentViewerAtom>(502);
    RuntimeClasses::add<ExternDocumentViewerAttrib>(503);
}
