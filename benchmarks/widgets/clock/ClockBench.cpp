#include "Row.h"

#include "platform/screen/Screen.h"
#include "samples/widgets/Clocks.h"
#include "samples/widgets/Shapes.h"
#include "support/TestForm.h"
#include "widgets/clock/ClockClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QApplication>

// A running stopwatch paints nothing but itself.
namespace {

double oneSecond(int otherWidgets)
{
    plat::Screen::open();
    QApplication::processEvents(); // only a window that is shown paints its frames
    registerClockClasses();
    registerShapeClasses();
    sample::Form design;
    auto &watch = design.add<sample::DigitalClock>("WATCH", {20, 10, 230, 50}).attrib;
    watch.functionKind = sample::DigitalClockAttrib::StopWatch;
    watch.autoPlay = true;
    for (int i = 0; i < otherWidgets; ++i)
        design.add<sample::Square>(QString("S%1").arg(i), {i % 10 * 36, 80 + i / 10 * 20, 34, 18}).attrib.title = "a";
    TestForm form(std::move(design));
    form.open();
    form.bench.step();
    return milliseconds([&] {
        for (int frame = 0; frame < 60; ++frame)
            form.bench.step();
    });
}

const Row s_watch(
    "A second of a stopwatch among 300 widgets, against one alone", 2, [] { return oneSecond(300) / oneSecond(0); },
    "x");

} // namespace
