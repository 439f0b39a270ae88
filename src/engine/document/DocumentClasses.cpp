#include "engine/document/DocumentClasses.h"

#include "engine/document/processing/CCompareExpr.h"
#include "engine/document/processing/PMInfoAtomFunc.h"
#include "engine/document/processing/PMInfoInnerFunc.h"
#include "engine/document/processing/PMInfoScriptFunc.h"
#include "engine/document/processing/PMOpenAPIFunc.h"
#include "engine/document/processing/PMSQLInstance.h"
#include "engine/document/processing/ProcessEventInformation.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/values/VariantX.h"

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
