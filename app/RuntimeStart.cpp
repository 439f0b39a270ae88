#include "RuntimeStart.h"

#include "engine/data/DataClasses.h"
#include "engine/document/DocumentClasses.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/RuntimeClasses.h"
#include "host/HostStart.h"
#include "launcher/LauncherStart.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

void startRuntime()
{
    registerFoundationClasses();
    registerDocumentClasses();
    registerWidgetClasses();
    registerDataClasses();
    registerInputClasses();
    registerShapeClasses();
    startHost();
    startLauncher();
}
