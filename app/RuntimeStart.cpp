#include "RuntimeStart.h"

#include "engine/data/DataClasses.h"
#include "engine/document/DocumentClasses.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/RuntimeClasses.h"
#include "host/HostStart.h"

void startRuntime()
{
    registerFoundationClasses();
    registerDocumentClasses();
    registerWidgetClasses();
    registerDataClasses();
    startHost();
}
