/*
 * Enters the board's widget and its record in two separate registries, each under a number of its
 * own.
 */
#include "widgets/board/BoardClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/board/WebBoard.h"
#include "widgets/board/WebBoardAttrib.h"

void registerBoardClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<WebBoard>(313);
    RecordClasses::add<WebBoardAttrib>(343);
}
