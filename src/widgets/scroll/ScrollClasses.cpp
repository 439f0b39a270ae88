/*
 * Enters three scroll widgets and their three records in the class registries, each under its own
 * number. Widgets go to RuntimeClasses and records to RecordClasses, so a new pair needs a call to
 * each.
 */
#include "widgets/scroll/ScrollClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/scroll/MatrixScroll.h"
#include "widgets/scroll/MatrixScrollAttrib.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"

void registerScrollClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Scrollable>(37);
    RecordClasses::add<ScrollAttrib>(95);
    RuntimeClasses::add<MatrixScroll>(294);
    RecordClasses::add<MatrixScrollAttrib>(295);
    RuntimeClasses::add<ExtensionScroll>(654);
    RecordClasses::add<ExtensionScrollAttrib>(655);
}
