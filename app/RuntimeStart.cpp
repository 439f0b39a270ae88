#include "RuntimeStart.h"

#include "engine/data/DataClasses.h"
#include "engine/document/DocumentClasses.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "host/HostStart.h"
#include "launcher/LauncherStart.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

void startRuntime()
{
    registerFoundationClasses();
    registerDocumentClasses();
    registerWidgetClasses();
    registerDataClasses();
    registerContainerClasses();
    registerInputClasses();
    registerShapeClasses();
    startHost();
    startLauncher();
}
