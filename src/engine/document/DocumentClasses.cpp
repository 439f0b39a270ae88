#include "engine/document/DocumentClasses.h"

#include "engine/document/CCompareExpr.h"
#include "engine/document/PMInfoAtomFunc.h"
#include "engine/document/PMInfoInnerFunc.h"
#include "engine/document/PMInfoScriptFunc.h"
#include "engine/document/PMOpenAPIFunc.h"
#include "engine/document/PMSQLInstance.h"
#include "engine/document/ProcessEventInformation.h"
#include "foundation/RuntimeClasses.h"
#include "foundation/VariantX.h"

void registerDocumentClasses()
{
    RuntimeClasses::add<PMInfoScriptFunc>(189);
    RuntimeClasses::add<PMInfoInnerFunc>(190);
    RuntimeClasses::add<PMInfoAtomFunc>(191);
    RuntimeClasses::add<PMSQLInstance>(192);
    RuntimeClasses::add<PMOpenAPIFunc>(195);
    RuntimeClasses::add<CCompareExpr>(256);
    RuntimeClasses::add<ProcessEventInformation>(286);
    RuntimeClasses::add<PMOutFuncConnInstance>(289);
}
