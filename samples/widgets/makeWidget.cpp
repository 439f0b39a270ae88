/*
 * Finds a sample widget by its class number. The table holds one function for each family, and
 * makeWidget() calls them in turn until a widget matches. A new family has to be entered in the
 * table, or its widgets can't be found here.
 */
#include "samples/widgets/Attachments.h"
#include "samples/widgets/Boards.h"
#include "samples/widgets/Calendars.h"
#include "samples/widgets/Charts.h"
#include "samples/widgets/Chats.h"
#include "samples/widgets/Clocks.h"
#include "samples/widgets/Containers.h"
#include "samples/widgets/Devices.h"
#include "samples/widgets/EBooks.h"
#include "samples/widgets/FileFields.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Lists.h"
#include "samples/widgets/Maps.h"
#include "samples/widgets/Payments.h"
#include "samples/widgets/Pictures.h"
#include "samples/widgets/Scrolls.h"
#include "samples/widgets/Shapes.h"
#include "samples/widgets/Socials.h"
#include "samples/widgets/Speeches.h"
#include "samples/widgets/Values.h"
#include "samples/widgets/WebPages.h"

namespace sample {

namespace {

// A family for the two kinds that are listed by no function in a header of their own.
WidgetList engineWidgets()
{
    using Visual = PlainWidget<Attrib, 32>; // the base of the others, which shows nothing
    return {std::make_shared<Action>(), std::make_shared<Visual>()};
}

// Holds functions and not widgets, so the table itself builds nothing; a family is built when the
// search reaches it.
WidgetList (*const s_families[])() = {
    // clang-format off
    attachmentWidgets,
    boardWidgets,
    calendarWidgets,
    chartWidgets,
    chatWidgets,
    clockWidgets,
    containerWidgets,
    deviceWidgets,
    ebookWidgets,
    engineWidgets,
    fileWidgets,
    inputWidgets,
    listWidgets,
    mapWidgets,
    paymentWidgets,
    pictureWidgets,
    scrollWidgets,
    shapeWidgets,
    socialWidgets,
    speechWidgets,
    valueWidgets,
    webWidgets,
    // clang-format on
};

} // namespace

std::shared_ptr<Widget> makeWidget(int classId)
{
    for (const auto family : s_families) {
        // The list lives until this loop ends, and the returned shared_ptr keeps its widget alive
        // beyond that. If two widgets had the same number, the one from the earlier family would
        // be returned.
        for (const std::shared_ptr<Widget> &widget : family()) {
            if (widget->id == classId)
                return widget;
        }
    }
    // No family has this number, so callers must check for null.
    return nullptr;
}

} // namespace sample
